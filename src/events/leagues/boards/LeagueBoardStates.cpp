/*
 * Chooses and runs the boards inside the leagues' popup: loading, error, leaderboard and profile.
 * LeagueBoardChoice picks a board from the selected tab and the league's data. The shared base
 * state opens it and then listens for data and tab clicks. As long as CanShow accepts the data the
 * board refreshes itself; otherwise it completes with the stack entry of the next board. The popup
 * holds the selected tab, and the leagues' service holds the data.
 */
#include "events/leagues/boards/LeagueBoardStates.h"

#include "events/contests/api/CompetitorNames.h"
#include "events/leagues/LeagueTerms.h"
#include "presentation/localization/Terms.h"

namespace Features::MasterLeagues {

using enum MasterLeaguesDataState;

// The order matters: the profile shows whatever state the league is in, and a league that is
// fetching or finished shows the loader even if it still has an error.
StackEntry LeagueBoardChoice::GetBoard(MasterLeaguesBoardStateRequest request, const MasterLeaguesData& data) const {
  auto show = [&](auto& board) { return StateMachineTools::GoTo(board).WithPayload(std::move(request)); };
  if (request.SelectedTab == MasterLeaguesTabType::Statistic) return show(_use.Profile);
  if (data.State == Fetching || data.State == Finished) return show(_use.Loading);
  return data.Error ? show(_use.Error) : show(_use.Leaderboard);
}

// ---- what all share

Task<> MasterLeagueBaseBoardState::OnInitialize(MasterLeaguesBoardStateRequest request, CancellationToken token) {
  _request = request;
  co_await OnOpen(GetCancellationToken(token));
  // Listening starts only after OnOpen, so Refresh never meets a half-loaded view. An update
  // missed meanwhile is made up for in RunningForResult.
  Listen(_use.Leagues->LeagueDataUpdated, &MasterLeagueBaseBoardState::OnLeagueDataUpdated);
  _isInitialized = true;
}

Task<StackInstruction> MasterLeagueBaseBoardState::RunningForResult(CancellationToken token) {
  auto tab = _use.Popup->CurrentSelectedTab();  // it may have changed while the view was loaded
  if (tab == _request.SelectedTab) {
    // Shows the current data for the first time, or leaves at once if the data has outgrown this
    // board during loading.
    OnLeagueDataUpdated(_request.League);
  } else {
    HandleLeagueTabSwitch(tab);
  }
  return State::RunningForResult(std::move(token));
}

void MasterLeagueBaseBoardState::OnLeagueDataUpdated(ContestTag league) {
  if (league != _request.League) return;
  auto data = Data();
  CanShow(*data) ? Refresh(*data) : GoToBoardOf(league);
}

bool MasterLeagueBaseBoardState::HandleEvent(const ControllerEvent& event) {
  auto* clicked = event.As<MasterLeagueTabClickedEvent>();
  // A click during loading isn't handled here; RunningForResult compares the tabs afterwards and
  // catches up.
  if (!clicked || !_isInitialized) return State::HandleEvent(event);
  HandleLeagueTabSwitch(clicked->SelectedTab);
  return true;
}

void MasterLeagueBaseBoardState::HandleLeagueTabSwitch(MasterLeaguesTabType tab) {
  if (tab == MasterLeaguesTabType::Statistic) return GoToBoardOf(_request.League);
  auto league = GetTabLeagueTag(tab);
  // The board remains only if the tab leads to another league for which it would look the same.
  // Then just the request changes, and later updates are followed for the new league.
  if (league == _request.League || !ShowsTheSameFor(*_use.Leagues->GetLeagueData(league))) return GoToBoardOf(league);
  _request.League = league;
  _request.SelectedTab = tab;
}

void MasterLeagueBaseBoardState::GoToBoardOf(ContestTag league) {
  // Reads the tab from the popup and not from the clicked event, so the popup has to have switched
  // before the event arrives.
  Complete(_use.Boards->GetBoard({_request.Parent, league, _use.Popup->CurrentSelectedTab()},
                                 *_use.Leagues->GetLeagueData(league)));
}

// ---- loading

Task<> MasterLeagueLoadingInnerState::OnOpen(CancellationToken token) {
  auto text = co_await Common::GetTranslation(Common::Localization::MasterLeagues::LoadingText);
  // The translation is awaited without the token, so cancellation is checked before a child is
  // created.
  token.ThrowIfCancelled();
  _loader = Children().Create(_loaderFactory);
  co_await _loader->Initialize({"MasterLeaguesLoaderView", Request().Parent, text}, token);
}

bool MasterLeagueLoadingInnerState::CanShow(const MasterLeaguesData& data) const {
  // Has to match the condition in GetBoard; otherwise this board would be chosen and left again in
  // turns.
  return data.State == Fetching || data.State == Finished;
}

void MasterLeagueLoadingInnerState::Refresh(const MasterLeaguesData&) {
  // Refresh runs on each update, but the loader may be started only once.
  if (!std::exchange(_isShown, true)) _loader->Execute().Forget();
}

// ---- errors

Task<> MasterLeagueErrorInnerState::OnOpen(CancellationToken token) {
  auto view = co_await OpenView<MasterLeagueErrorStateView>("MasterLeaguesErrorState", Request().Parent, token);
  // Hidden until its texts are set, and left hidden if the state is cancelled meanwhile.
  view->Owner().SetActive(false);
  // The error may have vanished since this board was chosen, hence the fallback.
  co_await view->InitError(Data()->Error.value_or(MasterLeaguesErrorType::ContactSupportError));
  token.ThrowIfCancelled();
  view->Owner().SetActive(true);
}

// ---- the board

Task<> MasterLeagueLeaderboardState::OnOpen(CancellationToken token) {
  _row = co_await Assets().LoadAsync<RowView>("MasterLeaguesUserRow", token);
  _selfRow = co_await Assets().LoadAsync<RowView>("MasterLeaguesSelfUserRow", token);
  _defaultName = co_await Common::GetTranslation(Common::Localization::CommonTerms::Contests_DefaultPlayerName);
  // Opened last, so that a view that exists implies that both row templates and the default name
  // are ready.
  _view = co_await OpenView<MasterLeaguesLeaderboardView>("MasterLeaguesLeaderboardState", Request().Parent, token);
}

bool MasterLeagueLeaderboardState::CanShow(const MasterLeaguesData& data) const {
  return !data.Error && data.State != Fetching && data.State != Finished && data.State != Error;
}

std::string MasterLeagueLeaderboardState::NameOf(const MasterLeaguesCompetitor& competitor, bool isSelf) const {
  auto name = Common::Contests::ExtractCompetitorProfileName(competitor, _profile->CurrentProfile(), isSelf);
  return Common::Contests::ToDisplayedName(name.empty() ? _defaultName : name);
}

void MasterLeagueLeaderboardState::Refresh(const MasterLeaguesData& data) {
  if (!_view) return;
  auto rows = Common::Contests::InRankOrder(data.Competitors);
  int count = int(rows.CompetitorsHolder.size());
  auto make = [](const Common::ViewTemplate<RowView>& row) {
    return [row](Engine::Node& holder) -> RowView& { return row.MakeUnder(holder); };
  };
  // Rows may be filled after this call, so the lambda owns a copy of the ranking and holds the
  // board only weakly.
  auto fill = [self = Weak<MasterLeagueLeaderboardState>(Self(this)), rows, state = data.State,
               league = Request().League](RowView& row, int index) {
    auto board = self.lock();
    if (!board) return;
    auto& competitor = rows.CompetitorsHolder[size_t(index)];
    row.SetRowIndex(index);
    row.Init(competitor, board->NameOf(competitor, index == rows.SelfIndex), state, league);
  };
  _view->Rows().Show<RowView>({count, rows.SelfIndex, make(_row), make(_selfRow), fill});
  // The label needs both an active league and a board below the size that counts as partially
  // filled.
  _view->UpdateSearchingForPlayersLabel(data.IsActive() &&
                                        count < Common::Contests::BoardRowsView::kPartiallyFilledBoardSize);
}

// ---- the player's record

ProfileViewData GetProfileData(const Common::IUnmappedPlayerDataPart& player) {
  ProfileViewData data;
  data.LeaguesCount = std::int32_t(player.LeagueHistory.size());
  for (auto& league : player.LeagueHistory) {
    // A lower rank is better, and -1 has to be replaced by the first rank whatever it is.
    if (data.BestRank == -1 || league.Rank < data.BestRank) data.BestRank = league.Rank;
    data.GoldRanksCount += league.Rank == 1;
    data.SilverRanksCount += league.Rank == 2;
    data.BronzeRanksCount += league.Rank == 3;
  }
  data.StarsCount = player.ClubMember ? player.ClubMember->LeagueScore : 0;
  return data;
}

Task<> MasterLeagueProfileInnerState::OnOpen(CancellationToken token) {
  auto view = co_await OpenView<MasterLeaguesProfileView>("MasterLeaguesProfile", Request().Parent, token);
  _view = view;
  auto data = GetProfileData(*_of.Player->Get());
  data.PlayerName = co_await Common::GetPlayerContestName(_of.Profile->CurrentProfile());
  // The popup may have closed while the name was fetched, so the view isn't touched before this
  // check.
  token.ThrowIfCancelled();
  view->SetupView(data);
  Listen(view->ChangePlayerNameRequest, [this] { OpenChangeNamePopup().Forget(); });
}

/// Meanwhile the popup behind it can't be used, and the leagues stay as they are.
Task<> MasterLeagueProfileInnerState::OpenChangeNamePopup() {
  // The clicks are locked while the popup is open, so a second request ends here instead of
  // opening another one.
  if (_use.Popup->AreClicksLocked()) co_return;
  _use.Popup->LockClicks();
  _use.Popup->LockTabSwitch();
  _use.Leagues->StopFetchLeagueData();
  try {
    co_await Children().RunToDispose(_of.ChangeName, {.IsCloseButtonEnabled = false},
                                     {.Token = GetCancellationToken()});
    auto name = co_await Common::GetPlayerContestName(_of.Profile->CurrentProfile());
    if (_view) _view->UpdatePlayerName(name);
  } catch (...) {
    // A failure has to undo the locks too, or the popup would stay unusable; the error is then
    // passed on.
    GoOnAfterChangeName();
    throw;
  }
  GoOnAfterChangeName();
}

void MasterLeagueProfileInnerState::GoOnAfterChangeName() {
  if (GetCancellationToken().IsCancelled()) return;  // the popup has gone
  _use.Popup->UnlockClicks();
  _use.Popup->UnlockTabSwitch();
  _use.Leagues->StartFetchLeaguesData();
}

}  // namespace Features::MasterLeagues
