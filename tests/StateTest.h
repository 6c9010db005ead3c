#pragma once
#include "app/splash/SplashScreenView.h"
#include "app/steps/InitializeLoadingStepsController.h"
#include "engine/templates/Template.h"
#include "framework/controllers/ControllerSystem.h"
#include "framework/controllers/RunController.h"
#include "framework/states/ControllerTools.h"
#include "presentation/flows/CoreStateMachine.h"
#include "presentation/windows/background/BackgroundCanvas.h"
#include "tests/GameTest.h"

/// Runs one state over a plain field, with the game's bindings, templates, texts and a new player's record, but without
/// session, map or services. States that it goes to run too.
///
///   StateTest test;
///   test.Open<ShopState>({test.Canvas()});
///   test.WritePictures("shop");
///   test.Press("_closeButton");
///   CHECK(test.HasGoneBack());
class StateTest : public GameTest {
 public:
  /// The function may change bindings before the player's record is loaded.
  explicit StateTest(const std::function<void(Container&)>& install = {}) : GameTest(NotStarted()) {
    RunToEnd(Runner->Prepare());
    Screen.Scene.Root().GetBelow<Common::SplashScreenView>()->Owner().SetActive(false);
    if (install) install(*Runner->Game());
    _root = std::make_shared<Root>(Resolve<IControllerSystem>());
    RunToEnd(_root->Initialize());
    RunToEnd(_root->Execute());
    RunToEnd(_root->Children().RunToDispose(Factory<Common::InitializeLoadingStepsController>(Runner->Game())));

    Screen.View->SetBackground({0.53f, 0.72f, 0.35f, 1});
    auto canvas = RunToEnd(Resolve<Engine::Templates>()->LoadAsync("PlayfieldBackgroundCanvas"));
    _canvas = canvas->MakeUnder(Screen.Scene.Root()).Get<Common::BackgroundCanvas>();
    _root->Resources().Attach(Resolve<Common::IBackgroundCanvasViewModel>()->SetBackgroundCanvasView(*_canvas));
  }
  ~StateTest() { RunToEnd(Kill(_root, true)); }

  /// The parent for the state's window.
  Engine::Link<Engine::Node> Canvas() const { return _canvas->OwnerLink(); }

  /// Runs and holds what the state's screen otherwise would.
  ControllerBase& Top() const { return *_root; }

  /// Starts the state in place of what ran before, and plays until its window has come.
  template <class TState>
  void Open(typename TState::ArgsType payload = NoArgs<typename TState::ArgsType>(), double seconds = 1) {
    if (_machine) RunToEnd(Kill(_machine, true));
    _machine = _root->Children().Create([this] { return Runner->Game()->Make<Common::CoreStateMachine>(); });
    RunToEnd(_machine->Initialize({StateMachineTools::GoTo([] { return std::make_shared<Below>(); }).WithoutPayload(),
                                   StateMachineTools::GoTo(Factory<TState>(Runner->Game())).WithPayload(payload)}));
    _machine->Execute().Forget();
    Play(seconds);
  }
  /// Clicks a node and plays until a window that closes has gone and the next one has come.
  void Press(std::string_view path) {
    Tap(path);
    Play(0.9);
  }

  template <class TState>
  bool IsIn() const {
    return InternalControllerTools::TryGetController<TState>() != nullptr;
  }
  bool HasGoneBack() const { return IsIn<Below>(); }
  /// Where the machine was left to with ExitTo; none while it runs.
  StackEntry ExitedTo() const { return _machine->Result().Value ? _machine->Result().Value->Entry : nullptr; }

 private:
  struct Root : RootController {
    explicit Root(Ref<IControllerSystem> system) : RootController(std::move(system)) {}
    void UnhandledEvent(const ControllerEvent&) override {}
  };
  /// Stands for the screen that opened the state.
  struct Below : State<> {
    Task<> OnInitialize(CancellationToken) override { return {}; }
  };

  Ref<Root> _root;
  Ref<StateMachine> _machine;
  Engine::Link<Common::BackgroundCanvas> _canvas;
};
