#pragma once
#include "TestServices.h"
#include "app/ProjectRunner.h"
#include "base/Random.h"
#include "base/RunToEnd.h"
#include "base/TestFolder.h"
#include "common/player/records/PlayerData.h"
#include "common/player/repositories/IRepository.h"
#include "engine/app/Lifecycle.h"
#include "engine/device/Folders.h"
#include "engine/graphics/PictureTest.h"
#include "engine/input/Input.h"
#include "engine/text/Text.h"
#include "engine/ui/Canvas.h"
#include "presentation/graphics/ScreenComponents.h"

/// The whole game as main starts it, without a display and with a folder of its own. Time goes on only in Play, so a
/// minute takes a moment. An error in the log fails the test. One at a time.
///
///   GameTest game;
///   game.Play(3);
///   game.Tap("Shop/_close");
class GameTest {
  TestFolder _ownFolder;  // first: the services keep their store in it

 public:
  GameTest() : GameTest(std::filesystem::path()) {}
  /// The game with a tester's options: GameTest game({.Level = 12, .Flags = {{"MyFarm", true}}}).
  explicit GameTest(const LocalServices::Options& options) : GameTest(std::filesystem::path(), options) {}
  /// Quiet: without the privacy popup, the map's lessons and events, unless the test asks for them.
  enum class Form { Quiet, AsPlayersGetIt };
  /// The game with what former ones have left in the folder.
  explicit GameTest(const std::filesystem::path& folder, const LocalServices::Options& options = {},
                    Form form = Form::Quiet)
      : GameTest(NotStarted(), folder, options, form) {
    if (form == Form::AsPlayersGetIt) Runner->Services = Services.Launch();
    Runner->Start().Forget();
  }
  ~GameTest() {  // as a player who closes the game
    Engine::Lifecycle::Current().Quit();
    Runner->End().Forget();
    auto isIdle = [] {
      Workers::WaitUntilIdle();
      return FrameLoop::Main().IsIdle();
    };
    for (int frames = 600; frames && !isIdle(); --frames) Play(1 / 60.);
    CHECK(isIdle());
  }

  /// Before the first Play: a new player meets the privacy popup, which tests skip otherwise.
  void AskForPrivacyPolicy() { Runner->Services.SkipsPrivacyPopup = false; }
  /// Before the first Play: the lessons of the map and of its popups come, which tests skip otherwise.
  void AskForMapLessons() { Runner->Services.SkipsMapLessons = false; }
  /// Before the first Play: the map's wheels and the daily goodies open when they are due.
  void AskForGifts() { Runner->Services.SkipsGifts = false; }

  void Play(double seconds) {
    for (double time = 0; time < seconds; time += FrameSeconds) {
      Workers::WaitUntilIdle();
      StepFrame();
      if (OnFrame) OnFrame(*this);
    }
  }
  static inline std::function<void(GameTest&)> OnFrame;  ///< sees all that any test plays
  /// A node by the end of its path, anywhere in the scene; none when there is none. An active node comes before one
  /// that is switched off, such as a copy in a pool.
  Engine::Node* Find(std::string_view path) const {
    auto first = path.substr(0, path.find('/'));
    auto* top = FindActive(Screen.Scene.Root(), first);
    if (!top) top = Screen.Scene.Root().FindBelow(first);
    return !top || first == path ? top : top->Find(path.substr(first.size() + 1));
  }
  static Engine::Node* FindActive(const Engine::Node& parent, std::string_view name) {
    if (!parent.FindBelow(name)) return nullptr;  // stories ask in every frame, and the engine is optimised
    auto active = parent.Children() | std::views::filter(&Engine::Node::IsActive);
    for (auto& child : active) {
      if (child->Name() == name) return child.get();
    }
    for (auto& child : active) {
      if (auto* found = FindActive(*child, name)) return found;
    }
    return nullptr;
  }
  void Tap(std::string_view path) {
    auto* node = Find(path);
    REQUIRE_MESSAGE(node, "There is no ", std::string(path));
    Engine::Click(*node);
    Play(0.1);
  }
  /// Where a point in the space of a node on a canvas lies on the screen.
  static Engine::vec2 PixelOf(const Engine::Node& node, Engine::vec2 local = {}) {
    auto* camera = Engine::Canvas::Around(node)->Root().ViewCamera();
    auto world = node.ToWorld({local, 0});
    return camera ? camera->WorldToScreen(world) : world;
  }
  /// Taps it with a finger, so that whatever lies above takes the touch.
  void Touch(const Engine::Node& node) {
    Input.Tap(PixelOf(node));
    Play(0.1);
  }
  void PressBack() {
    Input.KeyDown(Engine::Key::Back);
    Play(1);
  }
  bool Shows(std::string_view name) const { return FindActive(Screen.Scene.Root(), name); }
  bool Reads(std::string_view words) const {
    return std::ranges::any_of(Screen.Scene.Root().AllBelow<Engine::Text>(Engine::Search::ActiveOnly),
                               [&](auto* text) { return text->Get().contains(words); });
  }

  template <class T>
  Ref<T> Resolve() const {
    return Runner->Game()->Resolve<T>();
  }
  Common::PlayerData& Player() const { return *Resolve<Common::IRepository<Common::PlayerData>>()->Get(); }
  /// Calls this with the screen as a phone, a tablet and a small display have it. No time passes.
  void AtEachSize(const std::function<void(const std::string& device)>& look) {
    const std::pair<const char*, Engine::vec2> sizes[] = {
        {"phone", {2340, 1080}}, {"tablet", {2048, 1536}}, {"small", {1280, 720}}};
    auto former = Engine::Screen::Size();
    auto resize = [this](Engine::vec2 size) {
      Screen.Resize(size);
      for (int frames = 0; frames < 3; ++frames) FrameLoop::Main().Step(0);  // scalers, layouts and cameras follow
    };
    for (auto& [device, size] : sizes) {
      resize(size);
      look(device);
    }
    resize(former);
  }
  /// The screen at each size, if pictures are wanted: NAME_phone.png, NAME_tablet.png and NAME_small.png.
  void WritePictures(const std::string& name) {
    AtEachSize([&](const std::string& device) { Screen.Write(name + "_" + device); });
  }

  double FrameSeconds = 1 / 60.;  ///< long stories take coarser frames
  std::function<void()> StepFrame = [this] { FrameLoop::Main().Step(FrameSeconds); };  ///< measurements wrap it
  TestServices Services;
  PictureTest Screen;
  Engine::Input Input;
  Ref<Common::ProjectRunner> Runner = std::make_shared<Common::ProjectRunner>();

 protected:
  /// Events, with their downloads, lessons and popups, are off, unless the options name them.
  static LocalServices::Options WithoutEvents(LocalServices::Options options) {
    options.Flags.emplace("DiceQuest", false);
    for (auto* flag : {"FarmerPass", "MyFarm", "GoldenGladeFeature", "Narrative", "Piggy", "Tournaments", "CropMaster"})
      options.Flags.emplace(flag, false);
    for (auto* flag : {"VideoAd", "SuperLuckyWheel", "RateUs", "RecognitionEnabled"})
      options.Flags.emplace(flag, false);
    for (auto* flag : {"InApps", "PersonalOffers", "HallOfFarms", "CollectiblesAlbum", "CollectiblesAlbumLevelPacks"})
      options.Flags.emplace(flag, false);
    return options;
  }

  struct NotStarted {};
  explicit GameTest(NotStarted, const std::filesystem::path& folder = {}, const LocalServices::Options& options = {},
                    Form form = Form::Quiet)
      : Services(folder.empty() ? _ownFolder.Path : folder, form == Form::Quiet ? WithoutEvents(options) : options) {
    Runner->Services = Services.Launch();
    Runner->Services.SkipsPrivacyPopup = Runner->Services.SkipsMapLessons = true;
    Runner->Services.SkipsGifts = true;
    auto* seed = std::getenv("TEST_SEED");  // the deals are the same in every run, unless others are asked for
    Runner->Game()->Bind(std::make_shared<Random>(seed ? std::atoi(seed) : 1)).As<IRandom>();
    Engine::Folders::SetData(folder.empty() ? _ownFolder.Path : folder);
    Engine::Lifecycle::Current().Reset();
  }
};
