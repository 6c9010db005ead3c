/*
 * Shows the leagues' badge on the map, keeps it in step with the masters league's data and answers
 * taps on it. The controller opens the view once the leagues are allowed for the current map, at
 * the start or after a later change of the feature flags. It then hands the badge's place to the
 * leagues service, where the marker code finds it. A tap leads to an alert when offline, to the
 * information popup, or to a request that opens the leagues.
 */
#include "events/leagues/map/MasterLeaguesBadge.h"

#include "base/RaisedFlag.h"
#include "engine/scene/LinkFields.h"
#include "events/leagues/LeagueTerms.h"
#include "events/leagues/api/RootMasterLeagueState.h"
#include "framework/states/StateMirrorEvent.h"

namespace Features::MasterLeagues {

// ---- the view

void MasterLeaguesBadgeView::Describe(Fields<MasterLeaguesBadgeView>& f) {
  using T = MasterLeaguesBadgeView;
  f("_pictures", &T::_pictures);
  f("_rankText", &T::_rankText);
  f("_rankField", &T::_rankField);
  f("_rewardRankText", &T::_rewardRankText);
  f("_rewardRankField", &T::_rewardRankField);
  f("_cupContainer", &T::_cupContainer);
  f("_rewardContainer", &T::_rewardContainer);
  f("_mastersLeagueRewardView", &T::_mastersLeagueRewardView);
}

void MasterLeaguesBadgeView::ConfigureRankField(Engine::WorldText& text, Engine::Node& field, int rank) {
  // Rank 7 shows "#7"; a rank of 0 or less hides the field, whatever the text says.
  field.SetActive(rank > 0);
  text.Set("#" + std::to_string(rank));
}

void MasterLeaguesBadgeView::ShowActiveState(int rank) {
  // Each of the two show methods sets both containers, so they can be called in any order and
  // leave just one visible.
  _cupContainer->SetActive(true);
  _rewardContainer->SetActive(false);
  ConfigureRankField(*_rankText, *_rankField, rank);
}

void MasterLeaguesBadgeView::ShowRewardState(MasterLeaguesRewardType type, int rank) {
  _cupContainer->SetActive(false);
  _rewardContainer->SetActive(true);
  auto* chest = _pictures->ChestOnBadge(type);
  // There may be no picture for a type, such as a place without a chest. The renderer is then
  // hidden rather than left with an earlier chest, and the rank is still shown.
  _mastersLeagueRewardView->Owner().SetActive(chest);
  if (chest) _mastersLeagueRewardView->SetPicture(*chest);
  ConfigureRankField(*_rewardRankText, *_rewardRankField, rank);
}

// ---- the controller

Task<> MasterLeaguesBadgeController::Running(CancellationToken token) {
  token = GetCancellationToken(token);
  // On a first run the flags come after the map.
  Listen(_use.Flags->OnUpdateFeatures, [this, token] { ShowBadge(token).Forget(); });
  return ShowBadge(token);
}

Task<> MasterLeaguesBadgeController::ShowBadge(CancellationToken token) {
  // The order of the tests matters: a refusal leaves _isShown down, so a later flag update can try
  // again. It is raised before the view is awaited, so an update that comes during the loading
  // doesn't open a second badge.
  if (!_use.Leagues->IsMasterLeagueAllowedForCurrentMap() || std::exchange(_isShown, true)) co_return;
  auto view = co_await OpenView<MasterLeaguesBadgeView>("MasterLeaguesBadge", _use.Field->OwnerLink(), token);
  _view = view;
  Listen(view->OnBadgeClick, &MasterLeaguesBadgeController::OnBadgeClicked);
  auto place = GetBadgePosition(*_use.MapView);
  view->Owner().SetPosition({place, 0});
  _use.Leagues->SetBadgeMarkerPosition(place);
  // Set after the marker's position, because the marker state takes a filled BadgeTransform as the
  // sign that the position can be used.
  _use.Leagues->BadgeTransform = view->OwnerLink();
  Listen(_use.Leagues->LeagueDataUpdated, [this](ContestTag league) {
    if (league == ContestTag::MastersLeague) UpdateView();
  });
  // The listener hears only of later changes, so the data already there are shown by hand.
  UpdateView();
}

void MasterLeaguesBadgeController::UpdateView() {
  if (!_view) return;
  auto data = _use.Leagues->GetLeagueData(ContestTag::MastersLeague);
  // Relies on Bonus being filled whenever the state is Reward.
  if (data->IsReward()) return _view->ShowRewardState(data->Bonus->LeaguesRewardType, data->Bonus->Rank);
  auto* self = data->IsActive() ? data->Competitors.SelfCompetitor() : nullptr;
  // Without an active league, an own row or a rank, 0 is passed, which shows the cup without a
  // number.
  _view->ShowActiveState(self ? self->Rank.value_or(0) : 0);
}

void MasterLeaguesBadgeController::OnBadgeClicked() {
  namespace Terms = Common::Localization::MasterLeagues;
  if (!_use.Online->IsOnline()) return ShowNoInternet().Forget();
  auto canvas = _use.Canvas->OwnerLink();
  // Both must be false for the popup: a player who is still on the way but has an active league is
  // let in.
  if (!_use.Leagues->IsPlayerAtBadge() && !_use.Leagues->IsAnyLeagueActive()) {
    BubbleEvent(StateMirrorEvent(
        *this,
        MasterLeaguesBadgeClickInfoEvent(Common::MasterLeaguesInfoPopupRequest::GetMastersLeagueBadgeInfoPopupRequest(
            canvas, Common::GetTranslation(Terms::Title), Common::GetTranslation(Terms::InfoBadge)))));
    return;
  }
  auto level = Common::GetLatestLevelIndex(*_use.Progress.Crops->Get(), *_use.Progress.Player->Get());
  // The player's level is stored before the event goes up, so that whatever the event starts
  // already finds the new one.
  Update(*_use.Progress.Player, [&](Common::IUnmappedPlayerDataPart& player) { player.LevelIndex = level; });
  BubbleEvent(StateMirrorEvent(*this, Common::RequestMasterLeaguesStateEvent::FromProgressMap(
                                          {level, 0, _use.Leagues->BadgeMarkerPosition(), nullptr, nullptr, true})));
}

Task<> MasterLeaguesBadgeController::ShowNoInternet() {
  // Further taps while the alert is open end here, so alerts don't pile up.
  if (_isNoInternetPopupRunning) co_return;
  RaisedFlag running(_isNoInternetPopupRunning);
  co_await Children().RunToDispose(_use.Alert, Common::NativeAlertConfig::NoInternet(),
                                   {.Token = GetCancellationToken()});
}

}  // namespace Features::MasterLeagues
