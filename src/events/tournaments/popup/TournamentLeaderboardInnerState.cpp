#include "events/tournaments/popup/TournamentLeaderboardInnerState.h"

#include "common/localization/Localization.h"
#include "engine/scene/LinkFields.h"
#include "events/contests/api/CompetitorNames.h"
#include "events/tournaments/service/TournamentAssetsHandler.h"
#include "presentation/localization/Terms.h"

namespace Features::Tournaments {

using namespace Common;
namespace BoardKeys = TournamentAddressablesNames;

// ---- the name

std::string TournamentChangeNamePopupController::ChangeNamePopupKeyBase() const {
  return BoardKeys::ChangeNamePopupKey;
}

std::string TournamentChangeNamePopupController::PlayerName() const {
  auto data = _service->CurrentTournamentData();
  auto* player = data ? data->SelfCompetitor() : nullptr;
  return player ? Contests::ExtractCompetitorProfileName(*player, Profile(), true) : "";
}

// ---- the tooltip

void TournamentDecoTooltipView::Describe(Fields<TournamentDecoTooltipView>& f) {
  using T = TournamentDecoTooltipView;
  f.Base<TournamentTooltipBase>();
  f("_bottomArrow", &T::_bottomArrow);
  f("_topArrow", &T::_topArrow);
  f("_decoImage", &T::_decoImage);
  f("_decoName", &T::_decoName);
  f("_topPivot", &T::_topPivot);
  f("_bottomPivot", &T::_bottomPivot);
}

void TournamentDecoTooltipView::Init(const Engine::Sprite& decoSprite, std::string decoName) const {
  if (decoSprite) _decoImage->SetPicture(decoSprite);
  _decoName->Set(std::move(decoName));
}

void TournamentDecoTooltipView::PointAt(const Engine::Link<Engine::Node>& item) {
  TournamentTooltipBase::PointAt(item);
  bool isHigh = _bgRect->Position().y > 0;
  _topArrow->SetActive(isHigh);
  _bottomArrow->SetActive(!isHigh);
  _bgRect->SetPivot({_bgRect->Pivot().x, isHigh ? _topPivot : _bottomPivot});
}

// ---- the board

Task<> TournamentLeaderboardInnerState::OnOpen(CancellationToken token) {
  auto data = _use.Service->CurrentTournamentData();
  _isFinal = data && data->IsFinal();
  Resources().Attach(_use.Decorations);
  auto row = co_await Assets().LoadAsync<TournamentLeaderboardUserRowView>(BoardKeys::LeaderboardRowKey, token);
  auto selfRow =
      co_await Assets().LoadAsync<TournamentLeaderboardSelfUserRowView>(BoardKeys::LeaderboardSelfRowKey, token);
  _defaultName = co_await GetTranslation(Localization::CommonTerms::Contests_DefaultPlayerName);
  co_await OpenWindow(BoardKeys::LeaderboardStateKey, Payload().Parent, token);
  View().Setup({row, selfRow});
  View().SetViewportSize(_isFinal);
  View().SetOkButtonActive(_isFinal);
  OnTournamentDataUpdated();
  Update(*_use.Player, [](auto& player) {
    if (player.TournamentProperties) player.TournamentProperties->IsLeaderboardPopupRequired = false;
  });

  Listen(_use.Service->TournamentDataUpdated, &TournamentLeaderboardInnerState::OnTournamentDataUpdated);
  OnTap(View().OkClicked, [this] { BubbleEvent(TournamentOpenFinalRewardScreenEvent()); });
  OnTap(View().EditNameClicked, [this] { return OpenChangeNamePopup(true); });
  OnTap(View().DecoItemClicked, &TournamentLeaderboardInnerState::OnDecoItemClicked);
}

Task<> TournamentLeaderboardInnerState::OnShow(CancellationToken token) {
  auto data = _use.Service->CurrentTournamentData();
  auto* player = data ? data->SelfCompetitor() : nullptr;
  if (!_isFinal) {
    _use.Analytics->SendLeaderboardImpressionEvent(_appearanceId, player ? player->Rank.value_or(-1) : -1);
  }
  co_await TournamentInnerState::OnShow(token);
  if (IsSelfCompetitorNameEmpty(*_use.Service)) co_await OpenChangeNamePopup(false);
  if (_isFinal) co_return;
  BubbleEvent(StateMirrorEvent(*this, TournamentRequestDecoTutorialEvent({View(), _appearanceId})));
}

void TournamentLeaderboardInnerState::OnTournamentDataUpdated() {
  auto data = _use.Service->CurrentTournamentData();
  if (!data || !data->TournamentCompetitors) return;
  if (data->State != TournamentDataState::Leaderboard && !data->IsFinal()) return;
  auto competitors = Contests::InRankOrder(*data->TournamentCompetitors);
  std::vector<std::string> names;
  for (int i = 0; auto& competitor : competitors.CompetitorsHolder) {
    auto name = Contests::ExtractCompetitorProfileName(competitor, _use.Profile->CurrentProfile(),
                                                       i++ == competitors.SelfIndex);
    names.push_back(Contests::ToDisplayedName(name.empty() ? _defaultName : name));
  }
  bool isThin = int(names.size()) < Contests::BoardRowsView::kPartiallyFilledBoardSize;
  View().SetSearchingForPlayersState(isThin && !_isFinal);
  View().ShowCompetitors(std::move(competitors), std::move(names));
}

void TournamentLeaderboardInnerState::OnBackKeyPressed() {
  DivingEvent(Contests::ChangeNameBackKeyEvent());
  TournamentInnerState::OnBackKeyPressed();
}

Task<> TournamentLeaderboardInnerState::OnClose() {
  if (_tooltip) return HideDecoTooltip();
  return TournamentInnerState::OnClose();
}

// ---- decorations

bool TournamentLeaderboardInnerState::HandleEvent(const ControllerEvent& event) {
  auto* lesson = event.As<TournamentShouldShowDecoEvent>();
  if (lesson) ShowDecoTooltip(lesson->Payload).Forget();
  return lesson;
}

Task<> TournamentLeaderboardInnerState::OnDecoItemClicked(DecoTooltipInfo info) {
  auto& tournament = _use.Player->Get()->TournamentProperties;
  bool isLessonDue = tournament && tournament->IsDecoItemTutorialRequired;  // which opens the tooltip itself
  return isLessonDue ? Task<>() : ShowDecoTooltip(std::move(info));
}

Task<> TournamentLeaderboardInnerState::ShowDecoTooltip(DecoTooltipInfo info) {
  if (std::exchange(_isTooltipShown, true)) co_return;
  auto token = GetCancellationToken();
  _use.Analytics->SendDecoBadgeImpressionClickEvent(_appearanceId);
  View().SetScrollingActive(false);
  try {
    auto tooltip =
        co_await OpenView<TournamentDecoTooltipView>(BoardKeys::TournamentDecoTooltipKey, Payload().Parent, token);
    auto deco = co_await _use.Decorations->GetInfo(info.DecoId, token);
    token.ThrowIfCancelled();
    tooltip->Init(deco.Icon, deco.Name);
    tooltip->PointAt(info.DecoTransform);
    Listen(tooltip->FadeButtonClicked, [this] { HideDecoTooltip().Forget(); });
    _tooltip = tooltip;
    co_await tooltip->Show();
  } catch (const OperationCanceled&) {
    throw;
  } catch (...) {
    Logger().Error("The decoration's tooltip has failed", std::current_exception());
    if (_tooltip) co_return;
    _isTooltipShown = false;
    View().SetScrollingActive(true);
    BubbleEvent(StateMirrorEvent(*this, TournamentDecoTooltipClosedEvent()));  // a lesson waits for it
  }
}

Task<> TournamentLeaderboardInnerState::HideDecoTooltip() {
  auto tooltip = std::exchange(_tooltip, nullptr);
  if (!tooltip) co_return;
  _isTooltipShown = false;
  View().SetScrollingActive(true);
  BubbleEvent(StateMirrorEvent(*this, TournamentDecoTooltipClosedEvent()));
  co_await tooltip->Hide();
  tooltip->Owner().Destroy();
}

/// The board then gets the new name from the server, the final one from the profile: a call that fails would put
/// another screen in the place of the result.
Task<> TournamentLeaderboardInnerState::OpenChangeNamePopup(bool isCloseButtonEnabled) {
  co_await Children().RunToDispose(_use.ChangeName, {isCloseButtonEnabled}, {.Token = GetCancellationToken()});
  if (GetCancellationToken().IsCancelled()) co_return;  // nobody would end what begins now
  if (_isFinal) co_return OnTournamentDataUpdated();
  _use.Service->StartFetchTournamentData(false).Forget();
}

}  // namespace Features::Tournaments
