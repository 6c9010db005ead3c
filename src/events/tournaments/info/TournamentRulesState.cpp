#include "events/tournaments/info/TournamentRulesState.h"

#include "common/player/queries/PlayerQueries.h"
#include "engine/ui/Button.h"
#include "events/tournaments/service/TournamentAssetsHandler.h"
#include "framework/controllers/RunController.h"

namespace Features::Tournaments {

using namespace Common;
namespace RulesKeys = TournamentAddressablesNames;

Task<> TournamentRulesState::OnOpen(CancellationToken token) {
  if (!IsRequireShowRulesPopup(*_use.Service, *_use.Player->Get())) co_return GoToPreviousState();
  auto templates = co_await LoadTriggers(Assets(), RulesKeys::CommonTriggerKey, RulesKeys::LuckyCardTriggerKey, token);
  co_await OpenWindow(RulesKeys::RulesPopupKey, _use.Canvas->OwnerLink(), token);
  View().OkButton()->SetInteractable(false);  // it looks so until it answers
  auto& player = *_use.Player->Get();
  View().SetupTriggers(templates, GetTournamentTriggersSortedByDescending(player));
  auto& settings = player.TournamentProperties->AdditionalData;
  View().Flag().SetActive(!(settings && settings->Scope && settings->Scope->Replay));
  co_await SetupCards(token);
}

Task<> TournamentRulesState::SetupCards(CancellationToken token) {
  auto card = StoredLuckyCard(*_use.Player->Get());
  if (!View().LuckyCardTrigger() || card.CardFace == CardFaceType::NONE) co_return;
  auto sprites = co_await GetLuckyCardFaceSprites(card.CardFace, Assets(), token);
  View().LuckyCardTrigger()->SetupCards(sprites);
}

Task<> TournamentRulesState::OnShow(CancellationToken token) {
  auto background = Children().Create(_use.Background);
  co_await background->Initialize({}, token);
  background->Execute().Forget();
  Children().Run(_use.Timer, View().Timer(), {.Token = token}).Forget();
  _use.Analytics->SendRulePopupImpressionEvent(_appearanceId);
  co_await WindowState::OnShow(token);
  co_await View().ShowTriggers(token);
  auto luckyCard = View().LuckyCardTrigger();
  if (luckyCard) co_await luckyCard->PlayRandomSelectCardAnimation(token);
  Update(*_use.Player, [](auto& player) { player.TournamentProperties->IsRulesPopupRequired = false; });
  View().OkButton()->SetInteractable(true);
  OnTap(View().OkClicked, &TournamentRulesState::OnClose);
  if (!luckyCard) co_return;
  OnTap(luckyCard->ChangeLuckyCardClicked, &TournamentRulesState::OnSwitchCardButtonClick);
  if (_use.Lesson) Children().Run(*_use.Lesson, {View(), _appearanceId}, {.Token = token}).Forget();
}

Task<> TournamentRulesState::OnClose() {
  if (!View().OkButton()->IsInteractable()) co_return;
  _use.Analytics->SendRulePopupCloseImpressionClickEvent(_appearanceId);
  GoToPreviousState();
}

Task<> TournamentRulesState::OnSwitchCardButtonClick() {
  _use.Analytics->SendRulePopupChangeLuckyCardImpressionClickEvent(_appearanceId);
  auto token = GetCancellationToken();
  co_await Children().RunToDispose(_use.SwitchLuckyCard, StoredLuckyCard(*_use.Player->Get()), {.Token = token});
  co_await SetupCards(token);
  co_await View().LuckyCardTrigger()->PlayShowCardsAnimation(token);
}

}  // namespace Features::Tournaments
