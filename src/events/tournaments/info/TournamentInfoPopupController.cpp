#include "events/tournaments/info/TournamentInfoPopupController.h"

#include "base/FrameLoop.h"
#include "base/NextOf.h"
#include "base/RaisedFlag.h"
#include "common/localization/Localization.h"
#include "common/player/queries/PlayerQueries.h"
#include "engine/scene/LinkFields.h"
#include "events/tournaments/api/TournamentTerms.h"
#include "events/tournaments/service/TournamentAssetsHandler.h"

namespace Features::Tournaments {

using namespace Common;
namespace InfoKeys = TournamentAddressablesNames;

void TournamentInfoTriggerTooltipView::Describe(Fields<TournamentInfoTriggerTooltipView>& f) {
  f.Base<TournamentTooltipBase>();
  f("_text", &TournamentInfoTriggerTooltipView::_text);
}

Task<TournamentTriggerTemplates> LoadTriggers(IAssetProvider& assets, const char* common, const char* luckyCard,
                                              const CancellationToken& token) {
  return [](Task<ViewTemplate<TournamentTriggerView>> plain,
            Task<ViewTemplate<TournamentLuckyCardTriggerView>> lucky) -> Task<TournamentTriggerTemplates> {
    auto first = co_await std::move(plain);
    co_return TournamentTriggerTemplates{first, co_await std::move(lucky)};
  }(assets.LoadAsync<TournamentTriggerView>(common, token), assets.LoadAsync<TournamentLuckyCardTriggerView>(luckyCard,
                                                                                                             token));
}

// ---- the popup

Task<> TournamentInfoPopupController::OnInitialize(CancellationToken token) {
  auto templates =
      co_await LoadTriggers(Assets(), InfoKeys::CommonInfoTriggerKey, InfoKeys::LuckyCardInfoTriggerKey, token);
  _view = co_await OpenView<TournamentInfoPopupView>(InfoKeys::InfoPopupKey, _use.Canvas->OwnerLink(), token);
  _view->SetupTriggers(templates, GetTournamentTriggersSortedByDescending(*_use.Player->Get()));
  _view->SetModeIndicatorActive(_use.Service->IsModeAvailable());
  co_await SetupLuckyCardTrigger(token);
}

Task<> TournamentInfoPopupController::SetupLuckyCardTrigger(CancellationToken token) {
  auto card = StoredLuckyCard(*_use.Player->Get());
  if (!_view->LuckyCardTrigger() || card.CardFace == CardFaceType::NONE) co_return;
  auto sprites = co_await GetLuckyCardFaceSprites(card.CardFace, Assets(), token);
  _view->LuckyCardTrigger()->SetupCards(sprites);
}

Task<> TournamentInfoPopupController::Running(CancellationToken token) {
  _use.Analytics->SendInfoPopupImpressionEvent(_appearanceId);
  for (auto& trigger : _view->Triggers()) {
    Listen(trigger->OnTriggerClick, [this, trigger] { ShowTriggerTooltip(trigger).Forget(); });
  }
  if (auto& trigger = _view->LuckyCardTrigger()) {
    Listen(trigger->ChangeLuckyCardClicked, [this] { OnChangeLuckyCardClicked().Forget(); });
  }
  auto closed = NextOf(_view->OnClose, token);
  co_await _view->Show();
  _view->PlayEnergyShowAnimation(token).Forget();
  ShowInfoPopupTutorials(token).Forget();
  co_await std::move(closed);
  _use.Analytics->SendInfoPopupCloseImpressionClickEvent(_appearanceId);
}

Task<> TournamentInfoPopupController::OnStop(bool isForced) {
  HideTriggerTooltip().Forget();
  if (_view) co_await _view->Hide(isForced);
  co_await Controller::OnStop(isForced);
}

bool TournamentInfoPopupController::HandleEvent(const ControllerEvent& event) {
  if (!event.As<TournamentInfoBackKeyEvent>()) return Controller::HandleEvent(event);
  if (_tooltip) {
    HideTriggerTooltip().Forget();
  } else if (_view && !_isSwitchCardPopupRunning) {  // which is left only with a choice
    _view->OnClose();
  }
  return true;
}

Task<> TournamentInfoPopupController::ShowInfoPopupTutorials(CancellationToken token) {
  co_await Delay(2, token);
  if (_isSwitchCardPopupRunning) co_return;
  TournamentTutorialPayload<TournamentInfoPopupView> payload{*_view, _appearanceId};
  if (_use.SwitchLesson) {
    auto shown = co_await Children().RunForResult(*_use.SwitchLesson, payload, {.Token = token});
    if (shown.Value.value_or(false)) co_return;
  }
  if (!_use.TriggerLesson) co_return;
  co_await Delay(4, token);
  if (_isSwitchCardPopupRunning || _tooltip) co_return;  // the hand would lie over them
  co_await Children().RunToDispose(*_use.TriggerLesson, payload, {.Token = token});
}

// ---- a trigger's tooltip

static Task<std::string> GetTriggerTooltipText(TournamentTriggerType type) {
  switch (type) {
    case TournamentTriggerType::LuckyCard: return GetTranslation(Localization::Tournament::LuckyCardTriggerDescription);
    case TournamentTriggerType::RemainingStackCard:
      return GetTranslation(Localization::Tournament::RemainingStackCardTriggerDescription);
    default: return GetTranslation(std::string());
  }
}

Task<> TournamentInfoPopupController::ShowTriggerTooltip(Engine::Link<TournamentTriggerView> trigger) {
  if (_tooltip || _isTooltipOpening) co_return;
  RaisedFlag opening(_isTooltipOpening);
  auto token = GetCancellationToken();
  auto tooltip =
      co_await OpenView<TournamentInfoTriggerTooltipView>(InfoKeys::TriggerTooltipKey, _use.Canvas->OwnerLink(), token);
  auto text = co_await GetTriggerTooltipText(trigger->TriggerType());
  token.ThrowIfCancelled();
  tooltip->Init(text);
  tooltip->PointAt(trigger->TriggerButton()->Owner());
  Listen(tooltip->FadeButtonClicked, [this] { HideTriggerTooltip().Forget(); });
  _tooltip = tooltip;
  co_await tooltip->Show();
}

Task<> TournamentInfoPopupController::HideTriggerTooltip() {
  auto tooltip = std::exchange(_tooltip, nullptr);
  if (!tooltip) co_return;
  co_await tooltip->Hide();
  tooltip->Owner().Destroy();
}

// ---- another lucky card

Task<> TournamentInfoPopupController::OnChangeLuckyCardClicked() {
  if (_isSwitchCardPopupRunning) co_return;
  auto keep = Self(this);
  RaisedFlag running(_isSwitchCardPopupRunning);
  HideTriggerTooltip().Forget();
  _use.Analytics->SendChangeLuckyCardOnInfoPopupImpressionClickEvent(_appearanceId);
  auto token = GetCancellationToken();
  co_await Children().RunToDispose(_use.SwitchLuckyCard, StoredLuckyCard(*_use.Player->Get()), {.Token = token});
  co_await SetupLuckyCardTrigger(token);
  co_await _view->LuckyCardTrigger()->PlayShowCardsAnimation(token);
}

}  // namespace Features::Tournaments
