#include "farm/season/states/FarmTutorialStates.h"

#include "base/FrameLoop.h"
#include "farm/season/api/FarmAddressablesNames.h"
#include "tutorials/core/RunLesson.h"

namespace Features::Farm {

/// False when the lesson is broken. It is left out, and doesn't come again.
static Task<bool> Teach(ControllerBase& state, const FarmLessonNeeds& use, FarmLessonRequest request,
                        CancellationToken token) {
  token.ThrowIfCancelled();
  auto lesson = state.Children().RunToDispose(use.Prompt, request, {.Token = token});
  bool isShown = co_await Common::Tutorial::HoweverItEnds(std::move(lesson), token);
  use.Flags->Finish(request.Lesson);
  co_return isShown;
}

void FarmTutorialIntroPopupState::NextState() {
  _flags->Finish(FarmLesson::IntroPopup);
  FarmIntroPopupState::NextState();
}

Task<> FarmTutorialTaskState::OnInitialize(FarmLesson lesson, CancellationToken) {
  _lesson = lesson;
  (lesson == FarmLesson::FirstTask ? _use.Canvas->Hide() : _use.Canvas->Show()).Forget();
  return {};
}

Task<StackInstruction> FarmTutorialTaskState::RunningForResult(CancellationToken token) {
  constexpr double kZoomSettles = 0.3;  // seconds; the prompt keeps the size that it begins with
  token = GetCancellationToken(token);
  co_await _use.ProgressBar->Update(token);
  co_await _nextTask->Show(token);
  co_await Delay(kZoomSettles, token);
  bool isTapped = co_await Teach(*this, _use, {_lesson, _indicator->GetRectTransform()}, token);
  co_return isTapped && _nextTask->HasTask() ? _nextTask->Build() : BackToDistribution();
}

Task<> FarmTutorialTaskState::OnStop(bool) {
  _nextTask->Hide();
  return {};
}

Task<StackInstruction> FarmTutorialProgressBarState::RunningForResult(CancellationToken token) {
  co_await Teach(*this, _use, {FarmLesson::ProgressBar, _use.ProgressBar->GetViewRectTransform()},
                 GetCancellationToken(token));
  co_return BackToDistribution();
}

Task<StackInstruction> FarmTutorialFinalPrizeState::RunningForResult(CancellationToken token) {
  auto badges = _use.Canvas->BigPrizeBadgePlaceholder->Children();  // the badge is inactive after the last chapter
  co_await Teach(*this, _use, {FarmLesson::FinalPrize, badges.empty() ? nullptr : badges.front()},
                 GetCancellationToken(token));
  co_return GoBack();
}

Task<> FarmTutorialIntroduceGemsPopupState::OnOpen(CancellationToken token) {
  co_await OpenWindow(FarmAddressablesNames::IntroduceGemsPopupAssetsKey, _use.Canvas->OwnerLink(), token);
  if (auto progress = _use.Stored->Get(); progress && progress->StarterKitGems > 0) {
    View().SetGemsAmount(_gemsAmount = progress->StarterKitGems);
  } else {
    Logger().Warning("Failed to get reward for gems starter pack");
  }
  _use.Canvas->Hide().Forget();
  _use.Analytics->SendFirstGemsFreeImpression();
}

// Gems and flag are saved together. A player who leaves before this meets the popup again.
Task<> FarmTutorialIntroduceGemsPopupState::OnClose() {
  constexpr double kOutDelay = 0.5;
  using Common::RewardSkuId;
  _use.Flags->Finish(FarmLesson::MeetTheGems);
  if (_gemsAmount > 0) {
    Ref<Common::IReward> gems = std::make_shared<Common::RewardWithAmount>(RewardSkuId::Gems, _gemsAmount);
    _use.Finance->Process(gems, Common::SkuChangeSource::Tutorial, false);
    _use.Particles->AnimateParticles({{gems}, RewardSkuId::Gems, View().GemsAnchor()}).Forget();
  }
  _use.Save->RequestSave(true);
  _use.Analytics->SendFirstGemsFreeClickImpression();
  co_await Delay(kOutDelay, GetCancellationToken());
  _use.Canvas->Show().Forget();
  co_await CompleteWhenHidden(BackToDistribution());
}

StackEntry FarmTutorialStateStackBuilder::GetNextState(const Common::FarmChapterData& chapter) {
  constexpr int kFinishChapterId = 1;
  if (chapter.ChapterId != kFinishChapterId) return nullptr;
  using StateMachineTools::GoTo;
  using enum FarmLesson;
  const std::pair<FarmLesson, StackEntry> steps[] = {{IntroPopup, GoTo(_use.Intro).WithoutPayload()},
                                                     {FirstTask, GoTo(_use.Task).WithPayload(FirstTask)},
                                                     {ProgressBar, GoTo(_use.ProgressBar).WithoutPayload()},
                                                     {MeetTheGems, GoTo(_use.Gems).WithoutPayload()},
                                                     {SecondTask, GoTo(_use.Task).WithPayload(SecondTask)}};
  for (int stepIndex = 0; auto& [lesson, state] : steps) {
    ++stepIndex;
    if (!_use.Flags->IsDue(lesson)) continue;
    if (_use.Conditions->IsStepWasAlreadyPassed(stepIndex)) {
      _use.Flags->Finish(lesson);
    } else if (_use.Conditions->IsStepCanBeExecuted(stepIndex)) {
      return state;
    }
  }
  return nullptr;
}

}  // namespace Features::Farm
