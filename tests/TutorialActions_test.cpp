#include "tests/StateTest.h"
#include "tutorials/core/TutorialActionNeeds.h"
#include "tutorials/core/TutorialGemsFinishLevelWithWinHook.h"
#include "tutorials/core/TutorialPrompt.h"
#include "tutorials/core/TutorialStep.h"
#include "tutorials/core/actions/InfoActions.h"
#include "tutorials/core/actions/TutorialRewardMovingAction.h"

using namespace Common;
using namespace Common::Tutorial;

namespace {
struct Host : State<> {
  Task<> OnInitialize(CancellationToken) override { return {}; }
};

/// Runs actions as the children of a state that does nothing itself.
struct Stage : StateTest {
  Stage() : StateTest([](Container& container) { container.Bind<Host>(); }) {
    Screen.Resize({1280, 720});
    Open<Host>({}, 0.1);
  }
  ControllerBase& Step() const { return *InternalControllerTools::TryGetController<Host>(); }
  template <class TAction>
  Factory<TAction> Kind() const {
    return Factory<TAction>(Runner->Game());
  }
  template <class TAction>
  Ref<TAction> Make(typename TAction::ArgsType config) {
    auto action = Step().Children().Create(Kind<TAction>());
    RunToEnd(action->Initialize(std::move(config)));
    return action;
  }
  void TapPixel(Engine::vec2 pixel) {
    Input.Tap(pixel);
    Play(0.5);
  }
  Ref<TutorialCanvas> Overlay = Resolve<TutorialCanvas>();
};
}  // namespace

TEST_CASE("a lesson shows something only when it is enabled both times that it is asked") {
  struct Lesson : TutorialStepControllerWithResult<bool> {
    bool IsEnabled = false;
    bool IsEnabledTutorial() override { return IsEnabled; }
    Task<bool> OnRunningTutorial(CancellationToken) override { co_return true; }
  };
  Stage stage;
  for (auto [atFirst, later] : {std::pair(true, true), {true, false}, {false, true}}) {
    auto lesson = stage.Step().Children().Create([] { return std::make_shared<Lesson>(); });
    lesson->IsEnabled = atFirst;
    RunToEnd(lesson->Initialize());
    lesson->IsEnabled = later;
    CHECK(RunToEnd(ExecuteForQuickResult(lesson)) == (atFirst && later));
  }
}

TEST_CASE("a clone passes one tap on to its button, through a mask that keeps all others away") {
  Stage stage;
  auto& real = stage.Canvas()->Add("Real");
  real.SetSize({3000, 3000});
  real.Add<Engine::Image>();
  auto& button = real.Add<Engine::Button>();
  int clicks = 0;
  auto counting = button.Clicked.Subscribe([&] { ++clicks; });
  stage.Make<TutorialHighlighterAction>({.TargetTransform = stage.Overlay->HighlighterLocation()})->Execute().Forget();
  auto tapped =
      stage.Make<TutorialCloneButtonAction>({stage.Overlay->Owner(), {300, 300}, {200, 200}, button})->Execute();
  stage.Play(0.1);
  stage.TapPixel({900, 300});
  CHECK(!tapped.IsDone());
  stage.TapPixel({300, 300});
  stage.TapPixel({300, 300});
  CHECK(tapped.IsDone());
  CHECK(clicks == 1);
}

TEST_CASE("the screen button lifts the lock of the screen only while it waits") {
  Stage stage;
  auto locker = stage.Resolve<CanvasLocker>();
  locker->Lock();
  auto button = stage.Make<TutorialScreenButtonAction>({stage.Overlay->Owner()});
  button->Execute().Forget();
  stage.Play(0.1);
  CHECK(!locker->IsLocked());
  bool isTapped = false;
  SUBCASE("until the tap") { stage.TapPixel({900, 300}), isTapped = true; }
  SUBCASE("and leaves none behind when it is killed") { RunToEnd(Kill(button, true)); }
  CHECK(locker->IsLocked() == isTapped);
}

TEST_CASE("time goes on when a time stop is disposed without a stop") {
  Stage stage;
  auto stop = stage.Make<TutorialTimeStopAction>({});
  RunToEnd(stop->Execute());
  CHECK(FrameLoop::Main().TimeScale == 0);
  stop->Dispose();
  CHECK(FrameLoop::Main().TimeScale == 1);
}

TEST_CASE("the hook at the end of a level runs its routine once, and not after its step has gone") {
  auto hook = std::make_shared<TutorialGemsFinishLevelWithWinHook>();
  int runs = 0;
  auto count = [&](CancellationToken) {
    ++runs;
    return Task<>();
  };
  hook->SetTask(count)->Dispose();
  RunToEnd(hook->TryExecute({}));
  CHECK(runs == 0);
  auto set = hook->SetTask(count);
  RunToEnd(hook->TryExecute({}));
  RunToEnd(hook->TryExecute({}));
  CHECK(runs == 1);
}

TEST_CASE("holes in the dark sheet come and go without taking the sheet with them") {
  Stage stage;
  stage.Screen.Drawing().DrawsEachFrame = true;
  auto& front = stage.Overlay->ForegroundLocation();
  TutorialPrompt sheet(stage.Step()), holes(stage.Step());
  sheet.Add(stage.Kind<TutorialGPURendererAction>(), {stage.Overlay->HighlighterLocation()});
  sheet.Add(stage.Kind<TutorialAnimatedArrowAction>(), {front, {620, 200}});
  sheet.Add(stage.Kind<TutorialThreeArrowsAction>(), {front, {900, 200}});
  sheet.Add(stage.Kind<TutorialRewardMovingAction>(),
            {SkuId::FreeRound, front, {1150, 200, 0}, "FreeRound", "FreeRoundFly"});
  sheet.Add(stage.Kind<TutorialTextWithImageAction>(),
            {front, {640, 560}, "Collect", "to fill the bar", "and win.", 76, {}});
  for (float x : {200, 420})
    holes.Add(stage.Kind<TutorialGPUHighlighterAction>(), {{x, 200}, {}, {900, 900}, {240, 340}});
  RunToEnd(sheet.Initialize({}));
  RunToEnd(holes.Initialize({}));
  RunToEnd(WhenAll(TaskList(sheet.Show({}), holes.Show({}))));
  stage.Play(0.1);
  stage.Screen.Write("lesson_sheet");
  RunToEnd(holes.Kill());
  REQUIRE(stage.Overlay->GPURenderView);
  CHECK(stage.Overlay->GPURenderView->CanvasGroup().Alpha() == 0.5f);
  RunToEnd(sheet.Kill());
  CHECK(!stage.Overlay->GPURenderView);
}

TEST_CASE("panels end by themselves or by their buttons, and go with their actions") {
  Stage stage;
  auto show = [&](Ref<ControllerBase> action, std::string key, std::string_view button) {
    INFO(key);
    auto running = action->Execute();
    stage.Play(1.2);
    stage.WritePictures("lesson_" + key);
    CHECK(running.IsDone() == button.empty());
    if (!button.empty()) stage.Press(button);
    CHECK(running.IsDone());
    RunToEnd(Kill(action, true));
    stage.Play(0.1);
    CHECK(!stage.Find(key));
  };
  auto& front = stage.Overlay->ForegroundLocation();
  show(stage.Make<TutorialWelcomePopupAction>(front), "WelcomePopup", "_backgroundButton");
  show(stage.Make<TutorialWinStreakInfoAction>({front}), "WinStreakInfoTutorialContainer", "_closeButton");
  show(stage.Make<TutorialPiggyInfoAction>({front, true}), "PiggyInfoTutorialContainer", "");
  show(stage.Make<TutorialPiggyNotAGoodDealAction>(front), "PiggyNotAGoodDealTutorialContainer", "");
}
