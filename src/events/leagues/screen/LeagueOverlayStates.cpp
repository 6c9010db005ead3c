/*
 * Runs what lies over the league's popup: resting, starting a level, showing the lucky wheel and
 * leaving. The resting state turns events from the popup into moves to other states, and locks the
 * popup's clicks whenever it stops. Two wheel states work as a pair, one animating the progress
 * and one opening the wheel, and share a visit object that limits the openings. The exit states
 * only pass control on to the map or the playfield.
 */
#include "events/leagues/screen/LeagueOverlayStates.h"

#include "common/player/queries/LevelNumbers.h"
#include "engine/graphics/Camera.h"
#include "events/leagues/prizes/LeagueRewardStates.h"
#include "events/leagues/service/LeagueRecords.h"

namespace Features::MasterLeagues {

using Common::MainMapLevelNumber;

// ---- the ways out

Task<> MasterLeagueExitToMapState::OnInitialize(CancellationToken) {
  // Completes while still initialising, as this state has nothing to show or wait for.
  Complete(ExitTo(_map).WithPayload(EnteringMap(Common::GoToMapFlowType::GoToMap)));
  return {};
}

Task<> MasterLeagueExitToPlayfieldState::OnInitialize(Playfield::RequestPlayfieldStatePayload level,
                                                      CancellationToken) {
  Complete(ExitTo(_level).WithPayload(std::move(level)));
  return {};
}

// ---- the start of a level

Task<> MasterLeagueSelectLevelState::OnInitialize(MainMapLevelNumber level, CancellationToken token) {
  token = GetCancellationToken(token);
  if (!co_await _use.Maps->IsConfigLoaded(Common::GetMapIndex(level), token)) {
    Logger().Information("Config for " + std::to_string(level.Number()) +
                         " level not preloaded, select level from available maps");
    // From here on the replaced level counts: its map, its crop index and its number go into the
    // request below.
    level = _use.Levels->GetRandomLevelFromLoadedMaps(Common::kLastMapIndex);
  }
  token.ThrowIfCancelled();
  // The controller is asked with the map index plus one, so index 0 asks for 1.
  auto levels = co_await Children().RunForQuickResult(_use.Config, Common::GetMapIndex(level) + 1, token);
  token.ThrowIfCancelled();

  Logger().Information("Selected " + std::to_string(level.Number()) + " Master league level");
  auto request = std::make_shared<LevelProposal::MasterLeagueLevelProposalStateEvent>(
      0, Engine::vec2(0), _use.Canvas->OwnerLink(), _use.Canvas->UICamera(), Common::GetCropLevelIndex(level), levels);
  // The request still goes through the proposal state when the popup isn't required; the flag only
  // tells it to skip the popup.
  request->NeedSkipProposalPopup = !_use.Leagues->IsLevelStartPopupRequired();
  Complete(GoTo(_use.Proposal).WithPayload(request));
}

// ---- at rest

Task<> MasterLeagueCoreOverlayState::OnInitialize(CancellationToken) {
  Listen(_use.Popup->OkButtonClicked, &MasterLeagueCoreOverlayState::Leave);
  _use.Popup->ResumeRewardsParticles();
  // Without the wheel feature no wheel state is in the chain to clear this flag, so resting clears
  // it too.
  _use.Levels->ResetHasLevelWon();
  return {};
}

Task<StackInstruction> MasterLeagueCoreOverlayState::RunningForResult(CancellationToken token) {
  // Must come before the event: the popup's state answers it with UpdateTabLock, which keeps the
  // tabs locked as long as clicks are.
  _use.Popup->UnlockClicks();
  BubbleEvent(MasterLeagueIdleStateRunningEvent());
  return State::RunningForResult(std::move(token));
}

// Undone by the next rest: OnInitialize resumes the particles, RunningForResult unlocks the
// clicks, and the idle event lets the popup decide about the tabs.
Task<> MasterLeagueCoreOverlayState::OnStop(bool) {
  _use.Popup->LockClicks();
  _use.Popup->LockTabSwitch();
  _use.Popup->PauseRewardsParticles();
  return {};
}

void MasterLeagueCoreOverlayState::Leave() { Complete(ExitTo(_use.ExitToMap).WithoutPayload()); }

void MasterLeagueCoreOverlayState::OnBackKeyPressed() {
  if (!_use.Popup->AreClicksLocked()) Leave();
}

bool MasterLeagueCoreOverlayState::HandleEvent(const ControllerEvent& event) {
  if (auto* play = event.As<MasterLeaguePlayLevelEvent>()) {
    // Kept out of the history because it is only a passage: going back from the level's start
    // shouldn't select a level again.
    Complete(GoTo(_use.SelectLevel).IgnoreInHistory().WithPayload(play->RandomLeagueLevel));
    return true;
  }
  if (auto* open = event.As<MasterLeagueOpenRewardsPopupEvent>()) {
    open->League == ContestTag::MonthlyLeague ? Complete(GoTo(_use.MonthlyReward).WithoutPayload())
                                              : Complete(GoTo(_use.MastersReward).WithoutPayload());
    return true;
  }
  if (auto* open = event.As<MasterLeagueOpenMissionsPopupEvent>()) {
    Complete(GoTo(_use.Missions).WithPayload(open->Source));
    return true;
  }
  return State::HandleEvent(event);
}

// ---- the wheel

int MasterLeagueWheelNeeds::Progress() const {
  // A player without wheel data counts as having no progress.
  auto& info = Player->Get()->MasterLeagueLuckyWheelInfo;
  return info ? info->Progress : 0;
}

Task<> UpdateMasterLeagueWheelState::OnInitialize(Ref<MasterLeagueWheelVisit> visit, CancellationToken) {
  _visit = std::move(visit);
  if (auto* wheel = _use.Wheel.Popup->Wheel()) {
    // The stored progress already includes the level just won, so the wheel first shows one less.
    // With progress 3 and a fresh win it starts at 2, and RunningForResult then animates it to 3.
    wheel->UpdateWheelUI(_use.Wheel.Progress() - int(_use.Levels->HasLevelWon()), MaxMasterLeagueWheelProgress);
  }
  return {};
}

Task<StackInstruction> UpdateMasterLeagueWheelState::RunningForResult(CancellationToken token) {
  token = GetCancellationToken(token);
  int progress = _use.Wheel.Progress();
  auto* wheel = _use.Wheel.Popup->Wheel();
  if (_use.Levels->HasLevelWon()) {
    _use.Levels->ResetHasLevelWon();  // this state comes again after the wheel
    // The animation goes on after this state.
    if (wheel) wheel->ShowWheelIncreaseAnimation(progress, MaxMasterLeagueWheelProgress, wheel->Destroyed()).Forget();
  }
  // Goes on to the wheel only with full progress and an opening left in this visit.
  if (progress < MaxMasterLeagueWheelProgress || !_visit->MayOpen()) co_return GoBack();
  // The increase was started without waiting; the intro mustn't begin before it has ended.
  if (wheel) co_await wheel->WaitForWheelIncreaseAnimationFinished(token);
  _use.Wheel.Popup->PauseRewardsParticles();
  co_return GoTo(_use.Show).WithPayload(_visit);
}

// Runs on both sides of the wheel. With full progress it opens the wheel; once the collected
// reward has reset the progress, it plays the outro and goes back.
Task<StackInstruction> ShowMasterLeagueWheelState::RunningForResult(CancellationToken token) {
  token = GetCancellationToken(token);
  auto* wheel = _use.Popup->Wheel();
  if (_use.Progress() < MaxMasterLeagueWheelProgress) {
    if (wheel) co_await wheel->ShowWheelOutroAnimation(MaxMasterLeagueWheelProgress, token);
    co_return GoBack();
  }
  if (!Payload()->MayOpen()) co_return GoBack();
  // Counted before the wheel opens, so a failed opening counts too. With a limit of 2, the count
  // goes from 0 to 1 to 2, and the third attempt goes back. The update state holds the same visit
  // and sees the count.
  ++Payload()->Openings;
  if (wheel) co_await wheel->ShowWheelIntroAnimation(token);
  co_return GoTo(_wheel).WithPayload({_canvas->OwnerLink(), LuckyWheel::LuckyWheelRequestSource::MasterLeague});
}

}  // namespace Features::MasterLeagues
