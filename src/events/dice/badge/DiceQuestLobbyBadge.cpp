#include "events/dice/badge/DiceQuestLobbyBadge.h"

#include "base/WhenAll.h"
#include "engine/ui/Canvas.h"
#include "framework/states/StateMirrorEvent.h"
#include "tutorials/core/LaidOutPrompt.h"
#include "tutorials/core/TutorialTerms.h"

namespace Features::DiceQuest {

using Common::BadgeType;

Task<> DiceQuestLobbyBadgeController::OnInitialize(CancellationToken) {
  Subscriptions().Attach([this] {
    _stopped.Cancel();
    RemoveBadge();
  });
  auto update = [this] { UpdateBadge().Forget(); };
  Listen(_use.Service->StateChanged, update);
  Listen(_use.Data->StateChanged, update);
  Listen(_use.Ticker->TickElapsed, update);  // runs begin and end, and the player is let in
  Listen(_use.Monitor->DiceBalanceUpdated, &DiceQuestLobbyBadgeController::UpdateDiceCount);
  return UpdateBadge();
}

bool DiceQuestLobbyBadgeController::ShouldBeShown() {
  bool isReady = _use.Service->State() == DiceQuestService::DiceQuestServiceState::Active && _use.Data->IsConfigReady();
  if (!isReady) return false;
  if (_use.Data->IsFeatureActive()) {
    _isLastShow = false;
    return true;
  }
  return _isLastShow || (!_view && IsLastShowAvailable()) || (_view && _use.Data->IsTimeUp());
}

bool DiceQuestLobbyBadgeController::IsLastShowAvailable() {
  bool isOver = _use.Data->AreAllTasksCompleted() || (_use.Data->IsActivated() && _use.Data->IsTimeUp());
  if (!isOver || _use.Data->EventTimeLeftInMs() <= -MaxLastShowTime || DicePlayerOf(*_use.Player).IsLastShowUsed) {
    return false;
  }
  UpdateDicePlayer(*_use.Player, [](auto& player) { player.IsLastShowUsed = true; });
  return _isLastShow = true;
}

Task<> DiceQuestLobbyBadgeController::UpdateOnce() {
  if (!ShouldBeShown()) co_return RemoveBadge();
  if (_view) co_return UpdateTimer();
  if (_hasFoundNoRoom) co_return;
  if (!_template) {
    _template = co_await Assets().LoadAsync<DiceQuestBadgeView>("DiceQuestBadge", _stopped.Token());
    Logger().Information("Dice quest badge loaded");
  }
  _view = _use.Aligner->AddBadge(_template, BadgeType::DiceQuest);
  _hasFoundNoRoom = !_view;  // asked once, as each refusal is logged
  if (!_view) co_return;
  Listen(_view->OnBadgeClick, &DiceQuestLobbyBadgeController::OnBadgeClicked);
  UpdateDiceCount();
  co_await _view->TimerView().LoadTimerTextsTranslation();
  if (!_view) co_return;
  UpdateTimer();
  BubbleEvent(StateMirrorEvent(*this, DiceQuestBadgeAppearedEvent()));
}

void DiceQuestLobbyBadgeController::RemoveBadge() {
  _hasFoundNoRoom = false;
  if (auto view = std::exchange(_view, nullptr)) _use.Aligner->RemoveBadge(view->OwnerLink(), BadgeType::DiceQuest);
}

void DiceQuestLobbyBadgeController::UpdateTimer() {
  _view->TimerView().UpdateTimer(_isLastShow ? 0 : double(_use.Data->EventTimeLeftInMs()) / 1000);
}

void DiceQuestLobbyBadgeController::UpdateDiceCount() {
  if (_view) _view->SetDiceCount(ShownDice(*_use.Data, DicePlayerOf(*_use.Player)));
}

void DiceQuestLobbyBadgeController::OnBadgeClicked() {
  if (_use.Online->IsOnline()) return BubbleEvent(StateMirrorEvent(*this, RequestDiceQuestStateEvent()));
  Children()
      .RunToDispose(_use.Alert, Common::NativeAlertConfig::NoInternet(), {.Token = GetCancellationToken()})
      .Forget();
}

Task<BadgeLessonEnd> TutorialDiceQuestLobbyBadgeController::OnRunningTutorial(CancellationToken token) {
  using namespace Common::Tutorial;
  auto words = co_await Common::GetTranslation(Common::Localization::Tutorial::DiceQuestLobbyBadgeTutorialText);
  Engine::Link<Engine::Node> badge = _aligner->GetAlignedBadge(BadgeType::DiceQuest);
  if (!badge) co_return BadgeLessonEnd::NotShown;
  auto* camera = Engine::Canvas::Around(*badge)->ViewCamera();
  TargetedPrompt mask(*this, _prompts, *badge, camera), hints(*this, _prompts, *badge, camera);
  if (!mask.IsTargetOnScreen()) co_return BadgeLessonEnd::NotShown;
  mask.AddHighlighter({.Alpha = 0.62f});
  hints.AddText(words);
  hints.AddHand({.Offset = {-80, -190}, .Angle = -40, .Delay = 0.5f});
  hints.AddScreenButton();
  hints.AddCloneButton(badge->Size());
  co_await WhenAll(TaskList(mask.Initialize(token), hints.Initialize(token)));
  auto following = CancellationSource::Linked({token});
  FollowTarget(*_prompts.Overlay, badge, mask.Project(), following.Token()).Forget();
  co_await WhenAll(TaskList(mask.Show(token), hints.Show(token)));
  auto tapped = co_await hints.WaitForTap(token);
  following.Cancel();
  co_await WhenAll(TaskList(mask.Kill(), hints.Kill()));
  co_return tapped == 1 ? BadgeLessonEnd::BadgeTapped : BadgeLessonEnd::Dismissed;
}

Task<StackInstruction> DiceQuestBadgeTutorialState::RunningForResult(CancellationToken token) {
  bool isDue = (!_use.Lessons || _use.Lessons->IsOn) && _use.Tutorials->IsLobbyBadgeTutorialRequired() &&
               _use.Feature->IsFeatureAvailable() && _use.Aligner->GetAlignedBadge(BadgeType::DiceQuest);
  if (!isDue) co_return GoBack();
  auto end = co_await Children().RunToDisposeForResult(_use.Lesson, {}, {.Token = GetCancellationToken(token)});
  token.ThrowIfCancelled();
  if (end == BadgeLessonEnd::NotShown) co_return GoBack();  // it comes another time
  _use.Analytics->UpdateAppearanceId();
  _use.Analytics->SendImpressionLobbyTutorial();
  _use.Tutorials->MarkLobbyBadgeTutorialShown();
  if (end == BadgeLessonEnd::Dismissed) co_return GoBack();
  co_return StateMachineTools::Exit(_use.Board).WithoutPayload();
}

bool DiceQuestHubPart::HandleEvent(const ControllerEvent& event) {
  if (event.As<RequestDiceQuestStateEvent>()) {
    Complete(StateMachineTools::Exit(_board).WithoutPayload());
  } else if (!event.As<DiceQuestBadgeAppearedEvent>()) {
    return false;
  } else if (_tutorials->IsLobbyBadgeTutorialRequired()) {
    Complete(StateMachineTools::GoTo(_lesson).WithoutPayload());
  }
  return true;
}

}  // namespace Features::DiceQuest
