#include "store/piggy/lessons/TutorialPiggyOnMapController.h"

#include "framework/states/StateMirrorEvent.h"

namespace Features::Piggy {

bool TutorialPiggyOnMapController::IsEnabledTutorial() {
  return _use.Lesson.IsToCome(&Common::TutorialFlags::TutorialMainPiggyShown) && _use.Lesson.Facade->IsPiggyActive() &&
         _use.Figure->HasView();
}

auto TutorialPiggyOnMapController::GetTargetScrollSetup(float piggyX, float screenWidth) -> ScrollSetup {
  constexpr float kScrollDistanceMultiplier = 0.17f, kReferenceWidth = 2048;
  float distance = screenWidth * kScrollDistanceMultiplier, bound = (kReferenceWidth - screenWidth) / 2;
  bool isLeftSided = piggyX - distance > bound;
  return {std::max(isLeftSided ? piggyX - distance : piggyX + distance, bound), isLeftSided};
}

Task<bool> TutorialPiggyOnMapController::OnRunningTutorial(CancellationToken token) {
  using namespace Common::Tutorial;
  constexpr float kScrollDuration = 0.4f;
  auto& prompts = _use.Lesson.Prompts;
  auto& actions = prompts.Actions;
  TutorialPrompt shield(*this);  // a tap on a stone would be answered in place of the lesson's
  shield.AddButton(actions.ScreenButton, {prompts.Overlay->Owner()});
  co_await shield.Initialize(token);
  auto scroll = GetTargetScrollSetup(_use.Figure->HolderTransform().WorldPosition().x, _use.Canvas->ScreenWidth());
  if (scroll.X > 0) co_await Children().Run(_use.Scroll, {{scroll.X, 0}, kScrollDuration}, {.Token = token});
  token.ThrowIfCancelled();

  auto& spot = _use.Figure->HolderTransform();
  TargetedPrompt mask(*this, prompts, spot, &*_use.Camera), words(*this, prompts, spot, &*_use.Camera);
  if (!mask.IsTargetOnScreen()) co_return false;
  _use.Lesson.Analytics->SendPiggyOnMapTutorialEvent();
  mask.AddHighlighter({{0, 60}, {700, 700}, {300, 300}, 0.8f});
  words.Add(actions.PlayAudio, {"SFX_Unique_PiggyOnMapTutorialIntro_AudioConfig"});
  words.Add(actions.Hand, {.TargetTransform = prompts.Overlay->ForegroundLocation(),
                           .TargetPosition = words.Project({190, 0}),
                           .TargetRotation = {0, 0, 65},
                           .HandAnimationType = TutorialHandAnimationType::Fade,
                           .DelayBeforeShow = 0.5f});
  words.Add(_use.Panel, {prompts.Overlay->Owner(), scroll.IsLeftSided});
  words.AddCloneButton({400, 400}, nullptr, {0, 60});
  co_await mask.Initialize(token);
  co_await words.Initialize(token);
  co_await shield.Kill();
  co_await mask.Show(token);
  auto tap = words.WaitForTap(token);
  co_await words.Show(token);
  co_await std::move(tap);

  Children().Run(actions.PlayAudio, {"SFX_Unique_PiggyTutorialClick_AudioConfig"}, {.Token = token}).Forget();
  BubbleEvent(StateMirrorEvent(*this, RequestPiggyState(PiggyPopupRequestSource::ClickTutorial)));
  _use.Lesson.FinishTutorial(&Common::TutorialFlags::TutorialMainPiggyShown);
  co_await WhenAll(TaskList(mask.Kill(), words.Kill()));
  co_return true;
}

}  // namespace Features::Piggy
