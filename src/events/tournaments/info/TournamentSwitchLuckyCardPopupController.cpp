#include "events/tournaments/info/TournamentSwitchLuckyCardPopupController.h"

#include "base/NextOf.h"
#include "common/player/queries/PlayerQueries.h"
#include "events/tournaments/service/TournamentAssetsHandler.h"

namespace Features::Tournaments {

using namespace Common;

CardValue StoredLuckyCard(const IUnmappedPlayerDataPart& player) {
  auto& stored = player.TournamentProperties;
  return stored && stored->TournamentLuckyCard ? CardValue(*stored->TournamentLuckyCard) : CardValue();
}

std::int32_t LuckyCardPoints(const IUnmappedPlayerDataPart& player) {
  auto triggers = GetTournamentTriggersSortedByDescending(player);
  auto found = std::ranges::find(triggers, TournamentTriggerType::LuckyCard, &TriggerConfiguration::TriggerType);
  return found == triggers.end() ? 0 : found->Points;
}

Task<> TournamentSwitchLuckyCardPopupController::OnInitialize(CardValue previousLuckyCard, CancellationToken token) {
  _previousLuckyCard = previousLuckyCard;
  _view = co_await OpenView<LuckyCardSwitcherPopupView>(TournamentAddressablesNames::LuckyCardSwitcherPopupKey,
                                                        _canvas->OwnerLink(), token);
  _view->InitLuckyCard(previousLuckyCard.CardFace, LuckyCardPoints(*_player->Get()));
}

Task<> TournamentSwitchLuckyCardPopupController::Running(CancellationToken token) {
  _analytics->SendLuckyCardSelectorImpressionEvent(_previousLuckyCard);
  auto picked = NextOf(_view->PickClicked, token);
  co_await _view->Show();
  co_await std::move(picked);
  UpdateLuckyCard();
}

void TournamentSwitchLuckyCardPopupController::UpdateLuckyCard() {
  auto card = std::make_shared<TournamentLuckyCard>();
  card->CardFace = _view->GetSelectedLuckyCard();
  Update(*_player, [&](auto& player) {
    if (!player.TournamentProperties) player.TournamentProperties = std::make_shared<TournamentProperties>();
    player.TournamentProperties->TournamentLuckyCard = card;
  });
  _analytics->SendNewLuckyCardSelectedEvents(*card, _previousLuckyCard);
}

Task<> TournamentSwitchLuckyCardPopupController::OnStop(bool isForced) {
  if (_view) co_await _view->Hide(isForced);
  co_await Controller::OnStop(isForced);
}

}  // namespace Features::Tournaments
