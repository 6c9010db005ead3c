// A level by its rules alone, and a player who tries everything in it: power-ups, bought cards, second fingers, and
// taking all of it back.
#pragma once
#include <set>

#include "base/LogCapture.h"
#include "ecs/components/LevelViews.h"
#include "ecs/components/MetaFeatures.h"
#include "framework/systems/EcsInstaller.h"
#include "playfield/animals/AnimalFixture.h"
#include "playfield/boosters/WildCardSystems.h"
#include "playfield/boosters/presentation/UndoViewSystems.h"
#include "playfield/boosters/undo/PlayfieldUndoExtension.h"
#include "playfield/core/PlayfieldFeaturesByLevelProperty.h"
#include "playfield/data/LevelEndRecords.h"
#include "playfield/finish/LevelEndSystems.h"
#include "playfield/helping-hand/HelpingHandInstaller.h"
#include "playfield/hooks/glade/GladeHook.h"
#include "playfield/obstacles/ObstacleSystems.h"
#include "playfield/obstacles/ReflectionSystems.h"
#include "playfield/power-ups/PowerUpSystems.h"
#include "tests/Sweep.h"
#include "tools/levels/SimulatedLevel.h"

namespace Features::Playfield {

/// What the rules hear of the views, without the time that those take.
class ViewsInNoTimeSystem : public EcsSystemController, public Common::Ecs::IExecuteSystem {
  using M = PlayFieldMatcher;

 public:
  ViewsInNoTimeSystem(Ref<PlayFieldContext> playField, Ref<IRandom> random)
      : _playField(std::move(playField)), _random(std::move(random)) {}
  void Execute() override {
    auto& world = *_playField;
    for (auto* card : Members(M::AllOf(M::PlayedCard).NoneOf(M::HiddenCard, M::PlacedOnCurrentTrayPos)))
      card->isPlacedOnCurrentTrayPos(true);
    for (auto* card : Members(M::AllOf(M::PresentVisuallyOnPlayfield).AnyOf(M::PlayedCard, M::HiddenCard)))
      card->isPresentVisuallyOnPlayfield(false);
    if (world.hasScrollPlayfieldEndPosition())
      world.ReplaceScrollPlayfieldPosition(glm::vec2(world.scrollPlayfieldEndPosition().Value));
    TurnMirrors();
  }

 private:
  std::vector<PlayFieldEntity*> Members(const Common::Ecs::Matcher& matcher) const {
    std::vector<PlayFieldEntity*> members;
    for (auto& card : _playField->GetGroup(matcher)) members.push_back(&card);
    return members;
  }
  /// Under a wild card that finds nothing else they take any value.
  void TurnMirrors() {
    auto* tray = _playField->trayCardEntity();
    if (!tray || !tray->isWildCard() || !tray->isPlacedOnCurrentTrayPos()) return;
    auto free = Members(
        M::AllOf(M::PlayfieldCard, M::Opened).NoneOf(M::PlayedCard, M::HiddenCard, M::UnplayableCard, M::BlockCard));
    if (!std::ranges::all_of(free, &PlayFieldEntity::hasReflectionCard)) return;
    for (auto* card : free) {
      Extensions::PlayfieldUndoExtension::CreateUndoStep(*_playField, *card);
      card->AddClassicCard(Data::Cards::CardFaceType(_random->Next(0, 13)), Data::Cards::CardSuitType::CLUBS);
      card->RemoveReflectionCard();
    }
  }
  Ref<PlayFieldContext> _playField;
  Ref<IRandom> _random;
};

class RestlessLevel : public AnimalFixture {
  using M = PlayFieldMatcher;

 public:
  RestlessLevel(Data::LevelPropertyBase deal, const Luggage& luggage, int seed)
      : AnimalFixture(std::move(deal)), _dice(seed) {
    luggage.Pack(*Deal, *Config);
    Services->Unbind<IRandom>();
    Services->Bind(std::make_shared<Random>(seed)).As<IRandom>();
    Services->Bind<HeldRecord<Common::PlayerData>>(std::make_shared<HeldRecord<Common::PlayerData>>())
        .As<Common::IRepository<Common::PlayerData>>();
    Installers::InstallObstacleSystems(*Services);
    Installers::InstallLevelEndSystems(*Services);
    Installers::InstallPowerUpSystems(*Services);
    Installers::InstallHelpingHand(*Services);
    GoldenGlade::InstallGladeHook(*Services);
    Common::Ecs::Installer::BindEcsSystems<ViewsInNoTimeSystem, Undo::Views::SetUndoStepToReflectionViewSystem>(
        *Services);
    using enum EcsFeatures::PlayfieldFeature;
    auto features = PlayfieldFeaturesByLevelProperty::GetByUsed(*Deal);
    for (auto* always : EcsFeatures::GetFeatures(
             {CoreFeature, StarsFeature, StreakFeature, RewardFeature, WildCardFeature, HelpingHandFeature,
              FinishFeature, ProposeFinishLevelFeature, WindmillFeature, SliceCardFeature, WildDropFeature,
              RemoveBombsFeature, RemoveCodeBreakersFeature, RemoveValueChangerFeature}))
      features.push_back(always);
    auto systems = OnlyFeatures(PlayfieldSystemsOrder::Logical(), features);
    using Common::Ecs::GetSystemType;
    for (auto view : {GetSystemType<Undo::Views::SetUndoStepToReflectionViewSystem>(),
                      GetSystemType<Cards::WildCard::ProcessAddingFreeWildCardRewardSystem>(),
                      GetSystemType<ViewsInNoTimeSystem>()})
      systems.push_back(view);
    Start({std::make_shared<Common::Ecs::CustomEcsFeatureSetup>(std::move(systems))});
    Unfold();
  }

  /// Plays to the end. Answers with how the level ended, or with what keeps it from that: an error, stuck or
  /// impossible.
  std::string Play() {
    constexpr int kWhims = 150, kMost = 900;
    for (int move = 0; _fault.empty() && !World().isRequestFinish(); ++move) {
      if (move == kMost) return "stuck: no end comes:" + DescribeBoard();
      move < kWhims ? Fancy() : Strive();
    }
    if (_fault.empty()) CheckEnd();
    return _fault.empty() ? EndingOf(World()) : _fault;
  }

 private:
  void Unfold() {
    using enum Data::PlayFieldUnfoldState;
    auto& world = World();
    for (auto step :
         {FinalizeStackUnfold, Windmill, WinStreak, SliceCard, WildDrop, RemoveObstacle, FirstStackCardToTray}) {
      world.ReplacePlayFieldUnfold(step);
      if (step == WinStreak && Deal->StreakCarrotsAmount)
        world.ReplaceEnableStreakCarrotViews(Deal->StreakCarrotsAmount);
      for (auto* windmill : Members(M::AllOf(M::WindmillCard))) windmill->isVisibleCardView(true);
      if (step == RemoveObstacle) {
        for (auto held : {M::BlockVisualApplyingPowerUpRemoveBomb, M::BlockVisualApplyingPowerUpRemoveCodeBreaker,
                          M::BlockVisualApplyingPowerUpRemoveValueChanger}) {
          if (auto* hold = world.Single(held)) hold->SetFlag(held, false);
        }
      }
      Rest();
    }
    world.RemovePlayFieldUnfold();
    world.isRequiredNextUnfoldState(false);
    Rest();
  }

  void Rest() {
    Tick();
    Settle();
    Tick();
    if (World().isDisallowPlayerStepByLogic()) Blame("stuck: a card never plays itself:" + DescribeBoard());
  }
  void Blame(std::string fault) {
    if (_fault.empty()) _fault = std::move(fault);
  }

  // ---- moves

  std::vector<PlayFieldEntity*> Members(const Common::Ecs::Matcher& matcher) {
    std::vector<PlayFieldEntity*> members;
    for (auto& card : World().GetGroup(matcher)) members.push_back(&card);
    return members;
  }
  /// What a touch would play or turn.
  std::vector<PlayFieldEntity*> Playable() {
    auto cards = Members(M::AllOf(M::AvailableToPlay));
    for (auto* mirror : Members(M::AllOf(M::ReflectionCard, M::Opened).NoneOf(M::UnplayableCard, M::HiddenCard))) {
      if (mirror->reflectionCard().CardFace != Data::Cards::CardFaceType::NONE) cards.push_back(mirror);
    }
    return cards;
  }
  PlayFieldEntity& AnyOf(const std::vector<PlayFieldEntity*>& cards) {
    return *cards[size_t(_dice.Next(0, int(cards.size())))];
  }
  template <class F>
  void Make(F move) {
    auto before = Describe();
    int step = World().nextUndoStepIndex().Index;
    move();
    Rest();
    if (World().nextUndoStepIndex().Index != step) _before.push_back(std::move(before));
    CheckCounts();
  }

  /// Anything that a player could do, wise or not.
  void Fancy() {
    auto playable = Playable();
    int whim = _dice.Next(0, 20);
    if (whim < 3) return TakeBack();
    if (whim == 3) return Make([&] { BuyWild(); });
    if (whim == 4) return Make([&] { Tap(AnyOf(Members(M::AllOf(M::PlayfieldCard)))); });
    if (playable.empty() || whim == 5) return DrawOrBuy();
    Make([&] {
      if (whim == 6) World().isRequiredNextStackCard(true);  // another finger
      Tap(AnyOf(playable));
    });
  }
  /// With as many wild cards as it takes, every board can be cleared.
  void Strive() {
    auto playable = Playable();
    if (!playable.empty()) return Make([&] { Tap(*Urgent(playable)); });
    if (World().trayCardEntity()->isWildCard()) return Blame("impossible:" + DescribeBoard());
    Make([&] { BuyWild(); });
    if (_fault.empty() && !World().isRequestFinish() && Playable().empty() && !World().trayCardEntity()->isWildCard())
      Blame("stuck: a bought wild card doesn't come");
  }
  /// The bomb that goes off first, else the card that lies highest.
  static PlayFieldEntity* Urgent(const std::vector<PlayFieldEntity*>& cards) {
    return *std::ranges::max_element(cards, {}, [](auto* card) {
      return card->hasBomb()        ? 1000 - card->bomb().LeftMovesToExplode
             : card->hasTreeDepth() ? card->treeDepth().Value
                                    : 0;
    });
  }
  void DrawOrBuy() {
    auto* tray = World().trayCardEntity();
    if (tray->isWildCard()) return Strive();
    if (!Members(M::AllOf(M::StackCard).NoneOf(M::PlayedCard, M::HiddenCard)).empty()) {
      auto windmills = World().GetGroup(M::AllOf(M::WindmillCard).NoneOf(M::HiddenCard));
      int before = windmills.Count();
      Make([&] { Draw(); });
      if (World().trayCardEntity() == tray && windmills.Count() == before) Blame("stuck: a draw brings no card");
    } else if (_fives++ < 2) {
      BuyFive();
    } else {
      Strive();
    }
  }
  void BuyFive() {
    auto& world = World();
    world.isRequestPlus5(true);
    Tick();
    if (!world.hasUnfoldStatesQueue()) return;
    for (auto* card : Members(M::AllOf(M::RequireCardUnfoldAnimation))) card->isRequireCardUnfoldAnimation(false);
    world.RemoveUnfoldStatesQueue();
    world.isRequiredNextUnfoldState(false);
    Rest();
    _before.clear();  // they stay, whatever is undone
  }
  void TakeBack() {
    if (World().GetGroup(M::UndoStep).IsEmpty()) return;
    Undo();
    Rest();
    if (_before.empty()) return;
    // What a remover has taken off stays off, and a scrolling board makes room for a dropped card with the first move.
    bool isRemoving =
        Config->PowerUpRemoveSuicide || Config->PowerUpRemoveCodeBreaker || Config->PowerUpRemoveValueChanger;
    if (isRemoving || (_before.size() == 1 && Config->PowerUpWildDrop && World().isScrollLevel())) return;
    auto now = Describe(), &before = _before.back();
    auto [was, is] = std::ranges::mismatch(before, now);
    if (was != before.end() || is != now.end())
      Blame(fmt::format("error: undone {}, now {}", was == before.end() ? "nothing" : *was,
                        is == now.end() ? "nothing" : *is));
    _before.pop_back();
  }

  // ---- checks

  /// The helping hand may still change the face of a card in the stack.
  std::vector<std::string> Describe() {
    auto lines = DescribeForUndo(World());
    for (auto& line : lines) {
      auto face = line.find(", face");
      if (face == std::string::npos || !line.contains(" StackCard") || line.contains(", at ")) continue;
      line.erase(face, line.find(',', face + 1) - face);
    }
    return lines;
  }
  void CheckCounts() {
    auto& world = World();
    std::set<int> places;
    auto stack = Members(M::AllOf(M::StackCard).NoneOf(M::HiddenCard));
    for (auto* card : stack) places.insert(card->stackCard().Order);
    if (!places.empty() &&
        (places.size() != stack.size() || *places.rbegin() - *places.begin() + 1 != std::ssize(stack)))
      Blame("error: two stack cards share a place, or one is missing");
    if (Extensions::StarPoints(world) < 0) Blame("error: star points below 0");
    for (auto* card : Members(M::AllOf(M::Bomb)))
      if (card->bomb().LeftMovesToExplode < 0) Blame("error: a bomb counts below 0");
  }
  void CheckEnd() {
    for (int ticks = 0; ticks < 3; ++ticks) Tick();
    int stars = World().hasStarsGained() ? World().starsGained().Value : -1;
    if (stars < (Extensions::IsWon(World()) ? 1 : 0) || stars > 3)
      Blame(fmt::format("error: {} stars at the end", stars));
  }
  std::string DescribeBoard() {
    std::string text;
    for (auto* card : Members(M::AllOf(M::PlayfieldCard).NoneOf(M::PlayedCard, M::HiddenCard))) {
      text += fmt::format(" {}", card->CreationIndex());
      for (auto kind : {M::Opened, M::WildDropCard, M::Squirrel, M::Mouse, M::Cheese, M::Nut, M::Lily,
                        M::FrogSittingOnCard, M::ConnectedCardId, M::UnplayableCardByRopes, M::UnplayableCardByScroll,
                        M::UnplayableCardByHunter, M::UnplayableCardByCodeBreaker, M::RequestAutoplayCard}) {
        if (card->Has(kind)) text += fmt::format("/{}", World().Kinds()[kind].Name);
      }
    }
    return text;
  }

  Random _dice;
  std::vector<std::vector<std::string>> _before;  ///< the board before each move that can be taken back
  int _fives = 0;
  std::string _fault;
};

/// Answers as RestlessLevel::Play does.
inline std::string PlayByRules(SimulatedLevel& dealer, Data::LevelPropertyBase stored, const Luggage& luggage,
                               int seed) {
  LogCapture log;
  std::string ending;
  try {
    Data::StartLevelConfig start;
    luggage.Pack(stored, start);
    Data::Extensions::AddNewStackCards(stored);
    stored.SimulateBoundStack = stored.SimulateBoundPlayfield = -1;  // any deal that wild cards can win will do
    dealer.SetSeed(seed);
    ending = RestlessLevel(dealer.ChooseDeal(stored), luggage, seed).Play();
  } catch (const std::exception& e) {
    ending = fmt::format("error: {}", e.what());
  }
  auto errors = log.Lines(LogLevel::Error);
  return errors.empty() || ending.starts_with("error") ? ending : "error: logged " + errors.front();
}

}  // namespace Features::Playfield
