/*
 * Runs the league popup: it opens the view, starts one state machine for the board and one for the
 * overlays, and keeps status, cost, icons and locks in step with the league data. Clicks either
 * change the tab, collect a prize or send events down to the overlay machine. Data updates redraw
 * what is shown, and the first machine to end decides where the player goes next. Clicks and tabs
 * are locked separately, and tabs may be free only while clicks are.
 */
#include "events/leagues/screen/MasterLeaguePopupState.h"

#include "events/leagues/api/MasterLeagueFlags.h"
#include "events/leagues/service/LeagueRecords.h"
#include "events/pass/api/FarmerPassFlags.h"

namespace Features::MasterLeagues {

using Common::SkuId;

std::vector<StackEntry> MasterLeagueStateMachineStackBuilder::GetChainOfStates() const {
  using StateMachineTools::GoTo;
  // The chain is a stack with rest at its bottom. With both features on, the missions come first,
  // then the wheel, then the popup at rest.
  std::vector<StackEntry> chain{GoTo(_use.Idle).WithoutPayload()};
  // Going back must not pass over the wheel, which shows that the level counts.
  if (_use.Flags->IsActiveFeature(Common::FeaturesID::LuckyWheelInMasterLeague)) {
    // A new visit for each chain, so the count of wheel openings begins at 0 whenever the popup is
    // opened.
    chain.push_back(GoTo(_use.Wheel).WithPayload(std::make_shared<MasterLeagueWheelVisit>()));
  }
  if (_use.Flags->IsActiveFeature(Common::FeaturesID::FarmerPass)) {
    chain.push_back(GoTo(_use.Missions).IgnoreInHistory().WithoutPayload());
  }
  return chain;
}

Map::Data::LevelCost::LevelCostByMode GetLeagueLevelCost(const Modes::IModesFacade& modes,
                                                         const PlayerProgressNeeds& progress) {
  // The league's own level doesn't matter for the price, so the popup's button and the level-start
  // popup agree.
  auto level = Common::GetLatestCompletedLevel(*progress.Crops->Get(), *progress.Player->Get());
  return modes.GetLevelModeCost(Common::GetCropLevelIndex(level));
}

// ---- opening

Task<> MasterLeaguePopupState::OnInitialize(CancellationToken token) {
  token = GetCancellationToken(token);
  auto view = co_await OpenView<MasterLeagueStateView>("MasterLeagueState", _use.Canvas->MainPopupContainer, token);
  // Must be set before StartMachines, which takes the board's parent from it.
  _view = view;
  Resources().Attach(_use.Popup->SetView(*view));
  Listen(_use.Popup->TabClicked, &MasterLeaguePopupState::OnTabClicked);
  Listen(_use.Popup->PlayButtonClicked, &MasterLeaguePopupState::OnPlayButtonClicked);
  Listen(_use.Popup->CollectButtonClicked, &MasterLeaguePopupState::OnCollectButtonClicked);
  view->LeagueStatusArea().SetupLastLevelNumber(
      Common::GetMaxNumberOfProgressLevels(*_use.Progress.Player->Get()).Number());
  view->UpdateTabsIsActive(_currentTab);

  co_await StartMachines(token);
  co_await Children().InitAndRun(_use.Timer, &view->Timer(), token);
  co_await Children().InitAndRun(_use.Safe, &view->RewardsArea(), token);
  // Safe and chest are initialised before the first update below, since that may make either of
  // them active at once.
  co_await Children().InitAndRun(_use.Chest, &view->RewardsArea(), token);
  token.ThrowIfCancelled();
  Listen(_use.Leagues->LeagueDataUpdated, &MasterLeaguePopupState::OnLeagueDataUpdated);
  // Not waited for: the badge mustn't hold up the opening of the popup.
  Children().InitAndRun(_use.Missions, view, token).Forget();
  // The event reports only later changes, so data that is already there is shown by this call.
  OnLeagueDataUpdated(ContestTag::MastersLeague);
}

Task<> MasterLeaguePopupState::StartMachines(CancellationToken token) {
  _boardMachine = Children().Create(_use.BoardMachine, "Board");
  co_await _boardMachine->Initialize(
      {_use.Boards->GetBoard({_view->StatesHolder, ContestTag::MastersLeague, _currentTab},
                             *_use.Leagues->GetLeagueData(ContestTag::MastersLeague))},
      token);
  token.ThrowIfCancelled();
  _overlayMachine = Children().Create(_use.OverlayMachine, "Overlay");
  co_await _overlayMachine->Initialize(_use.Chain->GetChainOfStates(), token);
  token.ThrowIfCancelled();
}

Task<StackInstruction> MasterLeaguePopupState::RunningForResult(CancellationToken token) {
  auto stopped = GetCancellationToken(token);
  // The machines run only after the popup has appeared, so no overlay starts before it.
  co_await _view->Show();
  stopped.ThrowIfCancelled();
  RunMachine(_boardMachine, stopped).Forget();
  RunMachine(_overlayMachine, stopped).Forget();
  co_return co_await State::RunningForResult(token);
}

/// The first machine to end decides. Whatever fails, the player comes to the map.
Task<> MasterLeaguePopupState::RunMachine(Ref<StateMachine> machine, CancellationToken token) {
  try {
    co_await machine->Execute(token);
  } catch (const std::exception&) {  // logged by the machine
  }
  // When the popup itself was stopped, its way out is already settled and mustn't be set again.
  if (token.IsCancelled()) co_return;
  StackEntry next = machine->Result().Value ? machine->Result().Value->Entry : nullptr;
  // Only an entry that names a new state leads on. No result, a step back or a plain exit means
  // there is nothing left above the popup, so the map comes next.
  bool leadsOn = next && !next->IsGoBack && !next->IsExitControllerInfo();
  Complete(leadsOn ? next : GoTo(_use.ExitToMap).WithoutPayload());
}

bool MasterLeaguePopupState::HandleEvent(const ControllerEvent& event) {
  if (event.As<LuckyWheel::LuckyWheelRewardCollectedEvent>()) {
    // Resetting the progress is what makes the wheel's state, when it runs again, play the outro
    // instead of opening the wheel once more.
    Update(*_use.Progress.Player,
           [](Common::IUnmappedPlayerDataPart& player) { Ensure(player.MasterLeagueLuckyWheelInfo).ResetProgress(); });
    _use.Save->RequestSave();
    return true;
  }
  if (event.As<MasterLeagueIdleStateRunningEvent>()) {
    // The overlay has unlocked the clicks just before this event, so the tabs can become free here
    // unless an error holds them.
    UpdateTabLock();
    UpdateRewardsParticles();
    return true;
  }
  return State::HandleEvent(event);
}

// ---- what is shown

void MasterLeaguePopupState::UpdateTabLock() const {
  if (_isTabLockedByError || _use.Popup->AreClicksLocked()) return _use.Popup->LockTabSwitch();
  _use.Popup->UnlockTabSwitch();
}

void MasterLeaguePopupState::UpdateRewardsParticles() const {
  auto data = ShownData();
  // In the masters league any rank with a reward gets the particles; in the monthly one the rank
  // must also be good enough.
  bool isShown = data->ContainsReward() &&
                 (ShownLeague() == ContestTag::MastersLeague || !data->IsRankLowerThanRequiredForReward());
  isShown ? _use.Popup->StartRewardsParticles() : _use.Popup->StopRewardsParticles();
}

void MasterLeaguePopupState::OnLeagueDataUpdated(ContestTag league) {
  if (!_view) return;
  // News of the other league leaves the error flag alone, but still refreshes icons and cost
  // below.
  if (league == ShownLeague()) {
    _isTabLockedByError = ShownData()->State == MasterLeaguesDataState::Error;
    UpdateTabLock();
  }
  UpdateTabsCommonViews(league == ShownLeague());
}

void MasterLeaguePopupState::UpdateTabsCommonViews(bool isShownDataUpdated) {
  if (!_view) return;
  // A prize that is shown already doesn't begin anew when the other league has news.
  if (isShownDataUpdated || !ShownData()->IsReward()) UpdateLeagueStatusArea();
  UpdateLevelCost();
  _view->UpdateNotificationIcons(_currentTab, _use.Leagues->GetLeagueData(ContestTag::MastersLeague)->IsReward(),
                                 _use.Leagues->GetLeagueData(ContestTag::MonthlyLeague)->IsReward());
}

void MasterLeaguePopupState::UpdateLeagueStatusArea() {
  auto data = ShownData();
  auto& status = _view->LeagueStatusArea();
  status.UpdateLeagueState(ShownLeague(), _use.Leagues->GetLeagueData(ContestTag::MastersLeague)->IsActive(),
                           data->State, data->ContainsReward());
  UpdateRewardsParticles();
  // The order matters: a prize with content is shown as such, and only a finished league without
  // one falls through to the plain rank.
  if (data->ContainsReward()) {
    ShowReward(*data->Bonus);
  } else if (data->IsReward()) {
    status.SetFinalResultRankText(data->Bonus->Rank);
  } else if (data->IsActive()) {
    // Rounds count from zero here too.
    status.SetRoundText(data->Round + 1);
  }
}

void MasterLeaguePopupState::ShowReward(const MasterLeaguesBonus& bonus) {
  auto& rewards = _view->RewardsArea();
  _view->PlayRewardSound();
  if (ShownLeague() == ContestTag::MastersLeague) {
    rewards.SetChestActive(true);
  } else if (bonus.Rank > MasterLeaguesData::kMaxRankWithReward) {
    rewards.ConfigureCoinsReward(bonus.GetRewardBySku(SkuId::Credits).WinRewardAmount);
  } else {
    rewards.SetSafeActive(true);
  }
}

bool MasterLeaguePopupState::IsPlayLevelAllowed() const {
  // Levels are those of the masters league, so it must be active even when the monthly tab is
  // shown; the shown league must be active as well.
  return _use.Leagues->GetLeagueData(ContestTag::MastersLeague)->IsActive() && ShownData()->IsActive();
}

void MasterLeaguePopupState::UpdateLevelCost() {
  auto& cost = _view->PlayButtonLevelCost();
  // The price stands on the button only when pressing it starts the level without the popup in
  // between.
  bool isShown = IsPlayLevelAllowed() && !_use.Leagues->IsLevelStartPopupRequired();
  cost.Owner().SetActive(isShown);
  if (isShown)
    cost.SetLevelCost(GetLeagueLevelCost(*_use.Modes, _use.Progress).LevelStartCost, _use.Modes->GetFreeRounds())
        .Forget();
}

// ---- what is pressed

void MasterLeaguePopupState::OnTabClicked(Tab tab) {
  if (tab == _currentTab) return;
  _previousTab = std::exchange(_currentTab, tab);
  // Sent after _currentTab has changed, so whoever asks for the shown league while handling it
  // gets the new one.
  DivingEvent(MasterLeagueTabClickedEvent(tab));
  UpdateTabsCommonViews(true);
  UpdateTabLock();
}

void MasterLeaguePopupState::OnPlayButtonClicked() {
  // With a finished league the same button collects the bonus without any show and fetches the
  // next data.
  if (ShownData()->IsReward()) {
    CollectBonus(ShownLeague());
  } else if (IsPlayLevelAllowed()) {
    DivingEvent(MasterLeaguePlayLevelEvent(_use.Levels->GetLevelOfRound()));
  }
}

void MasterLeaguePopupState::CollectBonus(ContestTag league) {
  auto& service = _use.Leagues->GetLeagueServiceByTag(league);
  service.CollectBonus();
  // The played levels belong to the masters league's rounds; a monthly prize leaves them.
  if (league == ContestTag::MastersLeague) _use.Levels->ResetPlayedLevels();
  // Comes after the collecting, so the fetch doesn't start while the bonus is still waiting.
  service.StartFetchLeagueData();
}

void MasterLeaguePopupState::OnCollectButtonClicked() {
  auto data = ShownData();
  if (!data->IsReward()) return;
  // Such a rank has no chest or safe to open, so no overlay state is needed.
  if (data->IsRankLowerThanRequiredForReward()) return CollectOnTheSpot().Forget();
  _view->RewardsArea().HideCollectButton();
  DivingEvent(MasterLeagueOpenRewardsPopupEvent(ShownLeague()));
}

/// The prize is the player's before the coins fly: leaving meanwhile takes nothing away.
Task<> MasterLeaguePopupState::CollectOnTheSpot() {
  auto league = ShownLeague();
  auto& service = _use.Leagues->GetLeagueServiceByTag(league);
  // League and amount are read before CollectBonus and the waiting, as the shown data may be
  // different afterwards.
  auto won = ShownData()->Bonus->GetRewardBySku(SkuId::Credits).WinRewardAmount;
  _use.Popup->LockClicks();
  _use.Popup->LockTabSwitch();
  _view->LeagueStatusArea().HideCollectButton();
  service.CollectBonus();
  if (league == ContestTag::MastersLeague) _use.Levels->ResetPlayedLevels();

  // Without coins there is nothing to fly, and the meter stays hidden.
  if (won > 0) co_await FlyCoins(won);
  // The popup may have closed during the flight. The prize is collected by then, so only the
  // display is left out.
  if (!_view || GetCancellationToken().IsCancelled()) co_return;
  DivingEvent(MasterLeagueCloseRewardsPopupEvent(league));
  // Clicks are unlocked before UpdateTabLock, which would otherwise lock the tabs again.
  _use.Popup->UnlockClicks();
  service.StartFetchLeagueData();
  UpdateTabLock();
}

/// Never fails: the popup is locked meanwhile.
Task<> MasterLeaguePopupState::FlyCoins(int won) {
  _use.CreditsMeter->SetVisibility(true);
  try {
    auto credits = std::make_shared<Common::RewardWithAmount>(Common::RewardSkuId::Credits, won);
    co_await _use.Particles->AnimateParticles(
        {{credits}, Common::RewardSkuId::Credits, _view->RewardsArea().CoinsFlyoutPosition}, _use.Canvas->OwnerLink());
    // The view can disappear while the coins fly, so it is checked anew.
    if (_view) co_await _view->RewardsArea().HideCoins();
  } catch (...) {
    Logger().Error("The coins of a league's prize could not fly", std::current_exception());
  }
  // Reached after success and failure alike, so the meter never stays visible.
  _use.CreditsMeter->SetVisibility(false);
}

}  // namespace Features::MasterLeagues
