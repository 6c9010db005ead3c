/*
 * Opens the news popup if it has been requested, and pays its gift. OnOpen checks the request,
 * fixes the gift and gathers the texts before it opens the window. OnShow pays, clears the request
 * and reports, so by the time of OnClose only the flight of the coins is left. All three steps
 * share _gift.
 */
#include "store/retention/whats-new/WhatsNewPopupState.h"

#include "common/analytics/EventExtensions.h"
#include "common/analytics/EventFields.h"
#include "common/localization/Localization.h"
#include "common/numbers/ScientificNotation.h"
#include "common/player/queries/CropQueries.h"
#include "common/player/queries/UserQueries.h"
#include "common/rewards/Sku.h"
#include "common/rewards/SkuChange.h"
#include "store/retention/RetentionTerms.h"
#include "store/retention/api/RetentionFlags.h"

namespace Features::WhatsNew {

void WhatsNewPopupView::Describe(Fields<WhatsNewPopupView>& f) {
  f.Base<UIWindow>();
  f("_takeItButton", &WhatsNewPopupView::TakeItButton);
  f("_coinsFlyOutTransform", &WhatsNewPopupView::CoinsFlyOutTransform);
  f("_newInfoText", &WhatsNewPopupView::_newInfoText);
  f("_nameText", &WhatsNewPopupView::_nameText);
  f("_rewardCreditsText", &WhatsNewPopupView::_rewardCreditsText);
}

void WhatsNewPopupView::SetupValues(std::string newInfoText, std::string giftText, std::int32_t creditsAmount) const {
  _newInfoText->Set(std::move(newInfoText));
  _nameText->Set(std::move(giftText));
  _rewardCreditsText->Set(Common::ScientificNotation::SetScientificNotationString(creditsAmount));
}

Task<> WhatsNewPopupState::OnOpen(CancellationToken token) {
  if (!_use.CommonData->Get()->ShowWhatsNewPopup || !_use.Flags->IsActiveFeature(Common::FeaturesID::WhatsNew)) {
    // A request that meets a switched-off feature is dropped too, so switching the feature on
    // later doesn't bring this popup back.
    ClearRequest();
    co_return GoToPreviousState();
  }
  // A last level cost of 5,000 credits gives a gift of 10,000. The amount is fixed once, so the
  // popup, the payment and the event agree.
  _gift = std::make_shared<Common::RewardWithAmount>(
      Common::RewardSkuId::Credits, _use.LevelCost->GetLastLevelCostInCredits() * WhatsNewCreditsMultiplier);
  auto newInfo = co_await GetNewInfoText();
  auto giftText = co_await GetGiftText();
  co_await OpenWindow("WhatsNewPopup", Payload(), token);
  View().SetupValues(newInfo, giftText, _gift->Amount);
  OnTap(View().TakeItButton->Clicked, &WhatsNewPopupState::OnClose);
}

Task<> WhatsNewPopupState::OnShow(CancellationToken) {
  // Paid on showing, not on the button, so the gift doesn't depend on how the popup is left. The
  // request is cleared right after, or the next opening would pay again, and the save is asked for
  // once both are done.
  _use.Finance->Process(Ref<Common::IReward>(_gift), Common::SkuChangeSource::WhatsNew, false);
  ClearRequest();
  _use.Save->RequestSave();
  // The full player record serves as both the crop part and the player part when the level is
  // looked up.
  auto player = _use.Player->Get();
  _use.Analytics->SendAuthorized(
      Common::AddBonusDataEvent(_use.Events->Create("bonus"), _use.Online->IsOnline(), "whats_new")
          .With(Common::PlayerDataEventFields::Level, GetLatestLevel(*player, *player).Number())
          .With(Common::BonusEventFields::CreditsGained, _gift->Amount));
  return View().Show();
}

Task<> WhatsNewPopupState::OnClose() {
  _use.Particles->AnimateParticles({{_gift}, Common::RewardSkuId::Credits, View().CoinsFlyOutTransform}, Payload())
      .Forget();
  return WindowState::OnClose();
}

Task<std::string> WhatsNewPopupState::GetNewInfoText() const {
  auto text = _use.Config->CurrentValue()->WhatsNewText;
  if (text.empty()) co_return co_await Common::GetTranslation(Common::Localization::WhatsNewPopup::NewInfo);
  // Turns a backslash followed by the letter n into a real line break. The search resumes at the
  // replaced spot, so two such pairs in a row are both found.
  for (size_t at = text.find("\\n"); at != std::string::npos; at = text.find("\\n", at)) text.replace(at, 2, "\n");
  co_return text;
}

Task<std::string> WhatsNewPopupState::GetGiftText() const {
  namespace Terms = Common::Localization::WhatsNewPopup;
  auto device = _use.Device->Get();
  // Only the text for Facebook users takes an argument, the first name.
  return IsFacebookUser(*device) ? Common::GetTranslation(Terms::FbGiftText, {device->FacebookFirstName})
                                 : Common::GetTranslation(Terms::SaGiftText);
}

void WhatsNewPopupState::ClearRequest() const {
  // Spares the repository an update when there is no request, as when OnOpen is refused for that
  // very reason.
  if (!_use.CommonData->Get()->ShowWhatsNewPopup) return;
  Update(*_use.CommonData, [](auto& data) { data.ShowWhatsNewPopup = false; });
}

}  // namespace Features::WhatsNew
