#include "events/tournaments/popup/TournamentStateImplementation.h"

#include "base/RaisedFlag.h"
#include "events/tournaments/service/TournamentAssetsHandler.h"
#include "tutorials/core/RunLesson.h"

namespace Features::Tournaments {

using namespace Common;
using enum TournamentDataState;

TournamentDataState TournamentStateImplementation::DataState() const {
  auto data = _use.Service->CurrentTournamentData();
  return data ? data->State : Absent;
}

Task<> TournamentStateImplementation::OnOpen(CancellationToken token) {
  if (Payload().IsAutomaticShow && !IsRequireAutomaticShowTournamentPopup(*_use.Service, *_use.Player->Get())) {
    co_return GoToPreviousState();
  }
  co_await OpenWindow(TournamentAddressablesNames::TournamentPopupPrefabName, _use.Canvas->OwnerLink(), token);
  co_await ShowLuckyCard(token);
  _currentTournamentState = DataState();
  _machine = Children().Create(_use.Machine);
  co_await _machine->Initialize({GetCurrentTournamentState()}, token);
  _updates =
      _use.Service->TournamentDataUpdated.Subscribe(this, &TournamentStateImplementation::OnTournamentDataUpdated);
  Subscriptions().Attach([this] { _updates.Dispose(); });
  OnTap(View().OkClicked, &TournamentStateImplementation::OnClose);
  OnTap(View().InfoClicked, &TournamentStateImplementation::OnInfoClicked);
  if (_use.Lessons)
    co_await Common::Tutorial::HoweverItEnds(Children().InitAndRun(*_use.Lessons, View(), token), token);
}

Task<> TournamentStateImplementation::ShowLuckyCard(CancellationToken token) {
  auto card = StoredLuckyCard(*_use.Player->Get());
  int points = LuckyCardPoints(*_use.Player->Get());
  if (card.CardFace == CardFaceType::NONE || points == 0) co_return;
  auto sprites = co_await GetLuckyCardFaceSprites(card.CardFace, Assets(), token);
  View().SetLuckyCard(sprites, points);
}

Task<> TournamentStateImplementation::OnShow(CancellationToken token) {
  auto background = Children().Create(_use.Background);
  co_await background->Initialize({}, token);
  background->Execute().Forget();
  UpdateTournamentViewState();
  RunScreens(token).Forget();
  OnTournamentDataUpdated();  // it may have changed while the popup opened
  co_await WindowBehind::OnShow(token);
  _isShown = true;
}

/// They end by themselves only when one has failed.
Task<> TournamentStateImplementation::RunScreens(CancellationToken token) {
  co_await _machine->Execute(token);
  if (!token.IsCancelled()) GoToPreviousState();
}

// ---- screens

template <class F>
StackEntry TournamentStateImplementation::ToScreen(const F& screen) {
  return StateMachineTools::GoTo(screen).IgnoreInHistory().WithPayload(
      {View().StatesHolder(), [weak = Weak<TournamentStateImplementation>(Self(this))] {
         if (auto popup = weak.lock()) popup->WindowBehind::OnBackKeyPressed();
       }});
}

StackEntry TournamentStateImplementation::GetCurrentTournamentState() {
  auto data = _use.Service->CurrentTournamentData();
  bool hasBoard = data && data->TournamentCompetitors;
  switch (DataState()) {
    case Loading: return StateMachineTools::GoTo(_use.Loading).IgnoreInHistory().WithoutPayload();
    case Threshold: return ToScreen(_use.Threshold);
    case Leaderboard: return ToScreen(_use.Leaderboard);
    case Reward: return hasBoard ? ToScreen(_use.Leaderboard) : ToScreen(_use.Reward);
    case Lose: return hasBoard ? ToScreen(_use.Leaderboard) : ToScreen(_use.Lose);
    case Offline: return ToScreen(_use.Offline);
    default: return ToScreen(_use.Error);
  }
}

void TournamentStateImplementation::OnTournamentDataUpdated() {
  UpdateTournamentViewState();
  ShowLuckyCard(GetCancellationToken()).Forget();  // each run has its own
  if (_machine->CurrentState() != ControllerState::Running) return;
  if (std::exchange(_currentTournamentState, DataState()) == DataState()) return;
  _machine->ShowNow(GetCurrentTournamentState());
}

void TournamentStateImplementation::UpdateTournamentViewState() {
  auto state = DataState();
  bool isFinal = state == Reward || state == Lose;
  bool hasTimer = state == Leaderboard || state == Offline || state == Loading || _use.Service->IsJoinTimeReached();
  View().SetTimerActive(hasTimer);
  View().SetInfoButtonActive(!isFinal && state != Loading && state != Offline);
  if (state != Loading) View().SetCloseButtonActive(!isFinal);
  if (!hasTimer || std::exchange(_isTimerRunning, true)) return;
  Children().Run(_use.Timer, View().Timer(), {.Token = GetCancellationToken()}).Forget();
}

// ---- buttons

void TournamentStateImplementation::OnBackKeyPressed() {
  if (_isInfoPopupRunning) return DivingEvent(TournamentInfoBackKeyEvent());
  if (DataState() == Loading) WindowBehind::OnBackKeyPressed();
}

Task<> TournamentStateImplementation::OnClose() {
  if (_isShown && DataState() != Reward && DataState() != Lose) GoToPreviousState();
  return {};
}

Task<> TournamentStateImplementation::OnInfoClicked() {
  {
    RaisedFlag running(_isInfoPopupRunning);
    co_await Children().RunToDispose(_use.Info, {}, {.Token = GetCancellationToken()});
  }
  co_await ShowLuckyCard(GetCancellationToken());  // the player may have changed it
}

// ---- the end of a run

bool TournamentStateImplementation::HandleEvent(const ControllerEvent& event) {
  if (event.As<TournamentOpenFinalRewardScreenEvent>()) {
    OpenFinalScreen();
    return true;
  }
  if (auto* ended = event.As<TournamentEndedEvent>()) {
    EndTournament(ended->HasReward);
    return true;
  }
  return WindowBehind::HandleEvent(event);
}

void TournamentStateImplementation::OpenFinalScreen() {
  UpdateTournamentViewState();
  if (DataState() == Lose) _machine->ShowNow(ToScreen(_use.Lose));
  if (DataState() != Reward) return;
  _machine->ShowNow(ToScreen(_use.Reward));
  View().EnableRewardsGlitterObject();
}

void TournamentStateImplementation::EndTournament(bool hasReward) {
  auto data = _use.Service->CurrentTournamentData();
  if (auto* player = data ? data->SelfCompetitor() : nullptr) {
    _use.Analytics->SendTournamentEndedEvent(player->Rank.value_or(0), player->Score);
  }
  _updates.Dispose();
  _use.Service->OnTournamentEnded(hasReward);
  GoToPreviousState();
}

}  // namespace Features::Tournaments
