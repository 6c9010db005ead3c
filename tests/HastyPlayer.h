// Plays any level in the whole game by touches, and doesn't wait for anything to come to rest.
#pragma once
#include "app/steps/StartAtLevel.h"
#include "common/player/records/GoldBlastRecords.h"
#include "ecs/components/LevelViews.h"
#include "events/gold-blast/RootMineState.h"
#include "framework/states/StateMachineTools.h"
#include "playfield/flow/ExitStates.h"
#include "tests/Newcomer.h"
#include "tests/Sweep.h"

struct HastyDiary {
  Diary Pages;
};

class HastyPlayer final : private HastyDiary, public Newcomer {
 public:
  explicit HastyPlayer(const LocalServices::Options& options) : Newcomer(Pages, {}, options, Form::Quiet) {
    SkipLessonsOfSpecialCards(Player(), std::numeric_limits<int>::max());
    FrameSeconds = 1 / 30.;
  }

  /// Plays the deal from the map until the map is there again, and answers with the level's ending. The windows at the
  /// end are those of the map or of the glade.
  std::string PlayDeal(Features::Playfield::Data::LevelPropertyBase deal, const Features::Playfield::Luggage& luggage,
                       int seed) {
    using namespace Features::Playfield;
    _dice = Random(seed);
    GoToMap();
    Player().Credits = 1'000'000'000;
    RequestPlayfieldStatePayload request;
    luggage.Pack(deal, request.StartLevelConfig);
    request.LevelCostByMode = {
        .LevelStartCost = 1000, .LevelWonReward = 2000, .WildCost = 10, .UndoCost = 1, .Plus5Cost = 10};
    if (Data::Extensions::HasGoldenGlade(deal)) {
      request.StartLevelConfig.LevelType = GameLevelType::Glade;
      request.LevelIndex = std::make_shared<CropGladeIndex>(1, 0);
      ExpandCropsPlayed(Player(), CropGladeIndex(1, 0));
      request.PlayfieldExitStates = Resolve<GoldenGladePlayfieldExitStates>();
    } else {
      request.LevelIndex = std::make_shared<CropLevelIndex>(CurrentLevel());
      request.PlayfieldExitStates = Resolve<MainMapPlayfieldExitStates>();
    }
    request.LevelProperty = std::make_shared<Data::LevelPropertyBase>(std::move(deal));
    FindRunning<CoreMapState>(*RootController::Instance())
        ->DispatchEvent(ChangeStateEvent(
            StateMachineTools::Exit(Factory<RootPlayFieldState>(Runner->Game())).WithPayload(std::move(request))));
    return PlayNextLevel();
  }

  /// Whatever it is, and back to where that level was started from.
  std::string PlayNextLevel() {
    GoOnUntil([this] { return IsPlaying(); });
    _whims = kWhims;
    _lastChange = Now();
    GoOnUntil([this] { return !LevelRunner() || World().isRequestFinish(); });
    auto ending = LevelRunner() ? Features::Playfield::EndingOf(World()) : "lost by leaving it";
    GoOnUntil([this] { return !LevelRunner(); });
    return ending;
  }

  /// The mole game, started from the map and touched anywhere at any time, until the map is there again.
  std::string PlayMine(int seed) {
    using namespace Features::GoldBlast;
    _dice = Random(seed);
    GoToMap();
    auto map = FindRunning<RootMapState>(*RootController::Instance());
    map->Children().Create(Factory<GoldBlastLaunchState>(Runner->Game()))->Initialize().Forget();
    PlayUntil("the mine", [this] { return Find("MineCanvas"); });
    for (int touches = 0; touches < 300 && Find("MineCanvas"); ++touches) {
      auto buttons = ReachableButtons(*this);
      int whim = _dice.Next(0, 40);
      if (whim == 0) {
        Input.KeyDown(Engine::Key::Back);
      } else if (whim < 4 && !buttons.empty()) {
        Input.Tap(buttons[size_t(_dice.Next(0, int(buttons.size())))].Pixel);
      } else {
        Input.Tap(Engine::Screen::Size() * Engine::vec2(_dice.NextDouble(), _dice.NextDouble()));
      }
      Play(FrameSeconds * _dice.Next(0, 30));
      auto& data = Player().GoldBlastData;
      if (!data || !data->CurrentGameData) continue;
      int time = data->CurrentGameData->CurrentGameTimeInMilliseconds;
      if (time < 0 || time > 40'000) return fmt::format("error: the mine's clock shows {} ms", time);
    }
    GoToMap();
    return "won";
  }

 private:
  static constexpr int kWhims = 60;
  static constexpr double kLongestRest = 60;  // seconds in which no card leaves, though all is done for it

  /// Leads to the map without taking the level that it proposes next.
  void GoToMap() {
    while (!IsOnMap() || Find("MineCanvas")) Shows("_playBtn") ? PressBack() : GoOn();
  }

  static double Now() { return FrameLoop::Main().Now(Clock::Unscaled); }

  void MakeMove() override {
    BeginAnew();  // lessons that come again and again are no sign that there is no way on
    if (_whims > 0 && _dice.Next(0, 10) < 6) return ActOnWhim();
    int left = World().GetGroup(M::AllOf(M::PlayfieldCard).NoneOf(M::PlayedCard, M::HiddenCard)).Count();
    if (std::exchange(_left, left) != left) _lastChange = Now();
    if (Now() - _lastChange > kLongestRest) throw InvalidOperation("stuck: " + DescribeBoard());
    Strive();
  }

  /// A few touches within some frames, wherever one may do something.
  void ActOnWhim() {
    --_whims;
    for (int touches = _dice.Next(1, 4); touches > 0 && LevelRunner() && !World().isRequestFinish(); --touches) {
      int whim = _dice.Next(0, 10);
      if (whim < 5) {
        TouchCard(whim < 4 ? M::AllOf(M::AvailableToPlay, M::CardView) : M::AllOf(M::PlayfieldCard, M::CardView));
      } else if (auto* button = Find(whim < 7   ? "_stackClickArea"
                                     : whim < 9 ? "_undoPriceView"
                                                : "_extraWildCardHolderView")) {
        TouchInLevel(*button);
      }
      Play(FrameSeconds * _dice.Next(0, 8));
    }
    Play(FrameSeconds * _dice.Next(1, 15));
  }
  void TouchCard(const Common::Ecs::Matcher& matcher) {
    auto cards = World().GetGroup(matcher);
    int pick = cards.IsEmpty() ? -1 : _dice.Next(0, cards.Count());
    for (auto& card : cards) {
      if (pick-- == 0) return TouchInLevel(card.cardView().View->RootXY());
    }
  }
  void TouchInLevel(const Engine::Node& node) {
    auto& camera = *Find("Cameras/Playfield")->Get<Engine::Camera>();
    Input.Tap(Engine::vec2(camera.WorldToScreen(node.WorldPosition())));
  }

  /// With wild cards enough every board can be cleared.
  void Strive() {
    auto available = World().GetGroup(M::AvailableToPlay);
    if (World().isDisallowPlayerInput() || World().isScrollInProgress()) return Play(0.2);
    if (auto* mirror = FindMirror()) return TapAt(mirror->cardView().View->RootXY());
    if (!available.IsEmpty()) return TapAt(available.First()->cardView().View->RootXY());
    Player().FreeWild = 9;
    TapAt(*Find("_extraWildCardHolderView"));
  }

  std::string DescribeBoard() {
    std::string text = NameOfScreen(*this);
    for (auto& card : World().GetGroup(M::AllOf(M::PlayfieldCard).NoneOf(M::PlayedCard, M::HiddenCard))) {
      text += fmt::format(" {}", card.CreationIndex());
      for (auto kind : {M::Opened, M::CardFrontShowed, M::AvailableToPlay, M::UnplayableCard, M::CardAnimationType,
                        M::RequestAutoplayCard}) {
        if (card.Has(kind)) text += fmt::format("/{}", World().Kinds()[kind].Name);
      }
    }
    return text;
  }

  Random _dice{1};
  int _whims = 0, _left = 0;
  double _lastChange = 0;
};
