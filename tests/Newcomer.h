#pragma once
#include "engine/ui/InputField.h"
#include "map/harvest/api/Harvest.h"
#include "map/harvest/api/HarvestButtonView.h"
#include "map/level-start/api/IModesFacade.h"
#include "map/scene/canvas/MapCanvas.h"
#include "map/scene/marker/MapOutOfScreenPlayerMarkerViews.h"
#include "playfield/flow/CorePlayfieldState.h"
#include "tests/Sight.h"

/// What a Newcomer has met, over all starts of the game.
struct Diary {
  int Started = 0, Won = 0, Harvests = 0;
  int Steps = 0;               ///< touches outside the moves of a level that led to another screen, lesson or window
  int Waits = 0;               ///< for a harvest, without the credits for the next level
  int WaitsInARow = 0;         ///< since the last level
  std::map<int, int> Touches;  ///< between "Next" and the first move of a level
  std::set<std::string> Screens;
};

/// Plays the whole game by touches and knows no popup or lesson: follows the hand, presses what leads on or closes,
/// collects harvests, takes any card that fits, and buys nothing. Fails when no level comes.
///
/// STORY_LOG=1 prints every touch outside the levels; STORY_SCREEN=2340x1080 plays on such a screen and draws
/// everything that it meets for the first time into build/pictures.
class Newcomer : public LevelPlayer {
 public:
  Newcomer(Diary& diary, const std::filesystem::path& folder, const LocalServices::Options& options = {},
           Form form = Form::AsPlayersGetIt)
      : LevelPlayer(folder, options, form), _diary(diary) {
    Engine::vec2 size(1280, 720);
    if (auto* asked = std::getenv("STORY_SCREEN")) std::sscanf(asked, "%fx%f", &size.x, &size.y);
    Screen.Resize(size);
    FrameSeconds = 1 / 20.;
    while (NameOfScreen(*this) == "SplashScreen") Wait();
  }

  bool UsesWilds = false;  ///< wherever no card fits, as long as there are any
  bool RetriesLevels = true;
  bool StaysInLeagues = true;  ///< for one round after the other

  CropLevelIndex Latest() const { return GetLatestLevelIndex(Player(), Player()); }
  int LevelNumber() const { return GetLevelNumber(Player(), Latest()).Number(); }
  /// No window lies in front of the level.
  bool IsInLevel() const { return FindRunning<Features::Playfield::CorePlayfieldState>(Root()) && LevelRunner(); }
  bool IsPlaying() const { return IsInLevel() && IsReady(); }

  template <class F>
  void GoOnUntil(F condition) {
    while (!condition()) GoOn();
  }
  /// Plays until one more level has been won or lost.
  void PlayRound() {
    GoOnUntil([this] { return IsPlaying(); });
    GoOnUntil([this] { return !LevelRunner() || World().isRequestFinish(); });
    FollowLevel();
  }

  /// After a test has done something else: the time without a level counts from now.
  void BeginAnew() {
    _lastProgress = _lastTouch = Now();
    _tries.clear();
  }

  /// One look at the screen, and at most one touch.
  void GoOn() {
    if (!RootController::Instance()) return Wait();  // the game starts anew by itself
    Look();
    FollowLevel();
    if (LessonTarget() && ++_lessonTaps % kLessonTapsInARow) return Follow();
    if (IsInLevel() && !IsPrompting(*this)) return IsReady() ? MakeMove() : Wait();
    if (IsOnMap() && UseMap()) return;
    FindWayOn();
  }

 protected:
  /// One touch in a level.
  virtual void MakeMove() {
    auto& world = World();
    auto* card = world.GetGroup(M::AvailableToPlay).First();
    if (world.isDisallowPlayerInput() || world.isScrollInProgress()) return Wait();
    if (auto* mirror = FindMirror()) card = mirror;
    if (card) {
      TapAt(card->cardView().View->RootXY());
    } else if (UsesWilds && Player().FreeWild > 0 && Find("_extraWildCardHolderView")) {
      TapAt(*Find("_extraWildCardHolderView"));
      Wait(0.5);
    } else if (!world.isProposeLoose()) {
      Draw();
    } else if (auto* end = FindButton("End level")) {
      Wait(0.5);
      if (FindButton("End level") == end) TapPixel(PixelOf(end->Owner()), "gives up");
    }
    Wait(0);
  }

 private:
  static constexpr double kLongestWithoutLevel = 600, kLongestLevel = 600, kPatience = 6;  // seconds
  static constexpr int kLessonTapsInARow = 4;  // then it looks for a window above the lesson

  static ControllerBase& Root() { return *RootController::Instance(); }
  static double Now() { return FrameLoop::Main().Now(Clock::Unscaled); }

  void Wait(double seconds = 0.25) {
    Play(seconds);
    if (Now() - _lastProgress < (_isInLevel ? kLongestLevel : kLongestWithoutLevel)) return;
    WritePictures("story_stuck");
    FAIL("There is no way on from ", NameOfScreen(*this), "; PICTURES=1 draws build/pictures/story_stuck_*\n",
         OutlineOf(Root()));
  }

  void FollowLevel() {
    bool isInLevel = LevelRunner() && (_isInLevel || IsReady()) && !World().isRequestFinish();
    if (isInLevel == std::exchange(_isInLevel, isInLevel)) return;
    _lastProgress = Now();
    _tries.clear();
    _diary.WaitsInARow = 0;
    _diary.Started += isInLevel;
    if (isInLevel && _hasWon) _diary.Touches[LevelNumber()] = _touches;
    _hasWon = !isInLevel && LevelRunner() && World().isPlayfieldCleared();
    _diary.Won += _hasWon;
    _touches = -1;  // "Next" itself
    if (isInLevel) Note("plays with " + std::to_string(Player().Credits) + " credits");
  }

  void Look() {
    auto name = NameOfScreen(*this);
    auto* screen = std::getenv("STORY_SCREEN");
    if (!_diary.Screens.insert(name).second) return;
    if (ShownByLesson<Common::Tutorial::TutorialLabelView>(*this)) {
      Play(1.2);
      CheckWords(*this);
    }
    if (!screen) return;
    Play(name.contains("Win") ? 4 : 1.2);  // the windows of a win and of a streak take long to fill
    std::filesystem::create_directories("build/pictures");
    if (NameOfScreen(*this) != name) return;
    Screen.Take().SavePng("build/pictures/story_" + name.substr(0, 120) + "_" + screen + ".png");
  }
  void Note(const std::string& deed) const { Tell(*this, deed + ", level " + std::to_string(LevelNumber())); }
  void TapPixel(Engine::vec2 pixel, const std::string& target) {
    Note(target);
    auto former = NameOfScreen(*this);
    Input.Tap(pixel);
    ++_touches;
    _lastTouch = Now();
    Wait(1);
    _diary.Steps += NameOfScreen(*this) != former;
  }

  // ---- lessons

  std::optional<Engine::vec2> LessonTarget() const {
    auto* area = ShownByLesson<Common::Tutorial::TutorialCloneButtonView>(*this);
    auto* hand = ShownByLesson<Common::Tutorial::TutorialHandView>(*this);
    if (hand && (area || IsPrompting(*this))) return PixelOf(*hand->Owner().Find("Ripple"));
    if (area) return PixelOf(area->Owner());
    return {};
  }
  void Follow() {
    Wait(1.2);  // the hand arrives
    CheckWords(*this);
    if (auto pixel = LessonTarget()) TapPixel(*pixel, "follows the lesson");
  }

  // ---- the idle map

  /// False when something lies in front of the map.
  bool UseMap() {
    Wait(1);  // the hub may open something by itself
    if (!IsOnMap()) return true;
    auto buttons = ReachableButtons(*this);
    auto press = [&](const Engine::Node& within, const char* target) {
      auto found = std::ranges::find_if(buttons, [&](auto& b) { return PathOf(*b.Node).starts_with(PathOf(within)); });
      if (found != buttons.end()) TapPixel(found->Pixel, target);
      return found != buttons.end();
    };
    auto harvest = Resolve<Features::Harvest::IHarvestTimerController>();
    auto basket = Resolve<Features::Harvest::HarvestAreaViewModel>()->Button;
    if (harvest->IsHarvestReady() && basket && press(basket->Owner(), "harvests")) return ++_diary.Harvests, true;
    if (!CanPay() && !harvest->IsHarvestReady()) return WaitForHarvest(harvest->GetHarvestTimeLeft()), true;
    bool hasWonAll = IsLastLevelFinished(Player(), Player());
    if (auto* leagues = Find("MasterLeaguesBadge"); leagues && leagues->IsActiveInTree() && hasWonAll) {
      auto pixel = PixelOnMap(*leagues);
      return IsOnScreen(pixel) ? TapPixel(pixel, "opens the leagues") : DragMap(pixel), true;
    }
    if (auto pixel = StoneInReach()) return TapPixel(*pixel, "taps the stone"), true;
    auto stone = PixelOfStone();
    if (stone && Player().LevelIndex != Latest()) return DragMap(*stone), true;  // the marker stands on a former level
    int shown = Player().MapIndex, wanted = GetMapIndexByCropIndex(Latest().CropIndex);
    if (shown != wanted && GetMapIndexByCropIndex(Player().LevelIndex.CropIndex) != wanted) {
      return press(*Find(shown < wanted ? "_rightMapArrowView" : "_leftMapArrowView"), "goes to the map beside");
    }
    return press(Resolve<Features::Map::Views::MapCanvas>()->OutOfScreenMarkers->Owner(), "returns to the marker");
  }

  bool CanPay() const {
    auto modes = Resolve<Features::Modes::IModesFacade>();
    return modes->GetFreeRounds() > 0 || Player().Credits >= modes->GetLevelModeCost(Latest()).LevelStartCost;
  }
  void WaitForHarvest(double seconds) {
    Note("waits for the harvest");
    ++_diary.Waits;
    REQUIRE_MESSAGE(++_diary.WaitsInARow == 1, "One harvest doesn't pay for level ", LevelNumber());
    Services.Skip(seconds / 86'400);
    Wait(2);
  }
  Engine::vec2 PixelOnMap(const Engine::Node& node) const {
    return Find("Cameras/Map")->Get<Engine::Camera>()->WorldToScreen(node.WorldPosition());
  }
  std::optional<Engine::vec2> PixelOfStone() const {
    auto* stone = Stone(Latest());
    return stone ? std::optional(PixelOnMap(stone->levelView().View->Owner())) : std::nullopt;
  }
  std::optional<Engine::vec2> StoneInReach() const {
    auto pixel = PixelOfStone();
    if (!pixel || !IsOnScreen(*pixel)) return {};
    auto* hit = Engine::TouchFirst(*pixel).Met.Get();
    bool isCovered = hit && Engine::HandlerOf<Engine::IPointerClick>(hit) && hit->GetAbove<Engine::Button>();
    return isCovered ? std::nullopt : pixel;
  }
  /// Scrolls until this place of the map lies in the middle, or as far as one finger can draw it.
  void DragMap(Engine::vec2 place) {
    Note("drags the map");
    auto size = Engine::Screen::Size();
    float way = std::clamp(size.x / 2 - place.x, -0.4f * size.x, 0.4f * size.x);
    Engine::vec2 finger(size.x / 2 - way / 2, 0.6f * size.y);
    Input.PointerDown(finger);
    for (int step = 0; step < 10; ++step) {
      finger.x += way / 10;
      Input.PointerMove(finger);
      Play(FrameSeconds);
    }
    Play(0.3);  // without a throw
    Input.PointerUp(finger);
    Wait(1);
  }

  // ---- any other screen

  /// Lower ranks are pressed first; none: never.
  std::optional<int> RankOf(const Reachable& button) const {
    static const std::set<std::string, std::less<>> kLeadOn = {
        "I accept", "Play",     "Next",    "Retry", "Collect", "COLLECT", "Claim",     "OK",   "Continue",
        "Got it",   "Let’s go", "Harvest", "Great", "Keep",    "Spin",    "End level", "Pick", "Save"};
    static const std::set<std::string, std::less<>> kNever = {"Buy", "Delete", "Leave game", "Connect", "Get help"};
    auto path = PathOf(*button.Node);
    std::ranges::transform(path, path.begin(), [](unsigned char letter) { return char(std::tolower(letter)); });
    if (kNever.contains(button.Label) || button.Label.contains('$') || path.contains("buy")) return {};
    if (LeavesGame(*this, button)) return {};
    auto name = path.substr(path.rfind('/') + 1);
    bool isOfMap = name == "_normalharvestbutton";     // seen behind what plays there, and pressed when that has ended
    if (name.starts_with("set") || isOfMap) return 2;  // the album has a set called "Harvest"
    if (path.ends_with("/_playbtn")) return CanPay() ? std::optional(0) : std::nullopt;
    if (button.Label == "Retry" && !RetriesLevels) return 2;
    if (path.ends_with("/_playbutton") && !StaysInLeagues) return 3;
    if (kLeadOn.contains(button.Label) || (_isInLevel && button.Label == "Leave" && World().isProposeLoose())) return 0;
    bool closes =
        std::ranges::any_of(std::array{"close", "exit", "cross"}, [&](auto* word) { return name.contains(word); });
    if (closes || button.Label == "Cancel") return 1;
    return 2;
  }

  /// Presses the button that it has tried least. Screens without one get a tap in the middle and the back key in turn.
  void FindWayOn() {
    auto screen = NameOfScreen(*this);
    if (std::exchange(_lastScreen, screen) != screen) return _lastTouch = Now(), Wait(1);
    for (auto* field : Screen.Scene.Root().AllBelow<Engine::InputField>(Engine::Search::ActiveOnly)) {
      if (field->IsFocused() && field->Content().empty()) Input.TextTyped("Ann");
    }
    bool isPatient = Now() - _lastTouch < kPatience;
    std::optional<std::pair<int, int>> least;
    Reachable choice;
    for (auto& button : ReachableButtons(*this)) {
      auto rank = RankOf(button);
      if (!rank) continue;
      int tries = _tries[screen + PathOf(*button.Node)];
      // The buttons of the map and of a level stay in reach while something plays by itself in front of them.
      if (*rank >= 2 && isPatient && !IsPrompting(*this)) continue;
      if (!least || std::pair(tries / 2, *rank) < *least) least = {tries / 2, *rank}, choice = button;
    }
    int& blind = _tries[screen];
    if (least && least->first <= blind / 2) {
      ++_tries[screen + PathOf(*choice.Node)];
      return TapPixel(choice.Pixel, "presses " + choice.Node->Name() + " " + choice.Label);
    }
    if (isPatient) return Wait();
    if (++blind % 2) {
      auto* hand = ShownByLesson<Common::Tutorial::TutorialHandView>(*this);
      if (hand) return TapPixel(PixelOf(*hand->Owner().Find("Ripple")), "taps where the hand points");
      return TapPixel(Engine::Screen::Size() / 2.f, "taps the middle");
    }
    Note("presses the back key");
    PressBack();
    _lastTouch = Now();
  }

  Diary& _diary;
  bool _isInLevel = false, _hasWon = false;
  int _touches = 0;
  double _lastProgress = Now(), _lastTouch = Now();
  int _lessonTaps = 0;
  std::string _lastScreen;
  std::map<std::string, int> _tries;  // by screen and button, since the last level began or ended
};
