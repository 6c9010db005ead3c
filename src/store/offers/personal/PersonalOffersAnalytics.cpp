#include "store/offers/personal/PersonalOffersAnalytics.h"

#include "common/analytics/EventFields.h"
#include "common/analytics/EventNames.h"

namespace Features::Offers {

static constexpr auto kFeatureName = "personal_offer", kOfferId = "offer_id";

static EventStream::Event FillLoadingAdditionalInformation(EventStream::Event event, LoadingPersonalOfferStatus status,
                                                           const OfferInfo& offer) {
  if (status == LoadingPersonalOfferStatus::PackageUpdateFailed) {
    event.With("additional_information", "\"template_id\": " + ToJson(offer.TemplateId));
  } else if (status == LoadingPersonalOfferStatus::ProductReceivingFailed) {
    event.With("additional_information", "\"payment_page_id\": " + ToJson(offer.PaymentPageId));
  }
  return event;
}

static EventStream::Event FillRewardFields(EventStream::Event event, const Common::ShopProduct& product) {
  return event.With("qty_coins", product.Coins)
      .With("gems", product.Gems)
      .With("deco_currency", product.DecoCurrency)
      .With("qty_wild", product.FreeWild)
      .With("qty_free_round", product.FreeRound)
      .With("qty_free_rounds_mode_2", product.FreeRoundsMode2)
      .With("qty_free_rounds_mode_3", product.FreeRoundsMode3)
      .With("qty_dice_quest_dice", product.DiceQuestDice)
      .With("qty_undo", product.FreeUndo)
      .With("qty_plus_five", product.FreePlus5)
      .With("qty_vip_points", product.VipPoints)
      .With("qty_benefit_points", product.BenefitPoints)
      .With("qty_turbo_harvest", float(product.TurboHarvest) / 3'600'000 * 2)
      .With("decoItemId", product.DecoItemId)
      .With("memory_extra_moves", 0)
      .With("memory_hint", 0)
      .With("memory_game_energy", 0)
      .With("power_up_remove_cards", product.PowerUpRemoveCards)
      .With("power_up_clear_playables", product.PowerUpClearPlayables)
      .With("power_up_wild_drop", product.PowerUpWildDrop)
      .With("lucky_wheel_spin", 0)
      .With("super_lucky_wheel", 0)
      .With("custom_lucky_wheel", "")
      .With("custom_super_lucky_wheel", "");
}

EventStream::Event PersonalOffersAnalytics::FillTimeToEndFields(EventStream::Event event,
                                                                const OfferInfo& offer) const {
  auto seconds = offer.TimeToFinishInSec.value_or(0);
  return event.With("offer_minutes_left", seconds / 60)
      .With("offer_end_timestamp", std::int64_t(_time->GetCurrentTime()) + seconds);
}

void PersonalOffersAnalytics::PersonalOfferTriggerProcessed(double startTime, PersonalOfferTriggerResult result) const {
  _stream->SendAuthorized(_events->Create("po_trigger_time")
                              .With("trigger_status", ToText(result))
                              .With("time_seconds", std::int64_t(_time->GetCurrentTime() - startTime)));
}

void PersonalOffersAnalytics::PersonalOfferTriggerFailed(LoadingPersonalOfferStatus status,
                                                         const TriggerPersonalOfferPayload& trigger,
                                                         const OfferInfo& offer) const {
  if (status == LoadingPersonalOfferStatus::ValidationFailed)
    return SendInconsistentProductWithPackage(offer, trigger.Trigger);
  auto event = _events->Create("po_trigger_offer_failed")
                   .With("trigger", ToText(trigger.Trigger))
                   .With("reason", ToText(status));
  if (trigger.PurchaseSourceType != Common::PurchaseSourceType::UNDEFINED)
    event.With(Common::PurchaseEventFields::PurchaseSourceType, ToText(trigger.PurchaseSourceType));
  _stream->SendAuthorized(FillLoadingAdditionalInformation(std::move(event), status, offer));
}

void PersonalOffersAnalytics::PersonalOfferGetActiveOfferFailed(LoadingPersonalOfferStatus status,
                                                                const OfferInfo& offer) const {
  if (status == LoadingPersonalOfferStatus::ValidationFailed) {
    return SendInconsistentProductWithPackage(offer, PersonalOfferTrigger(offer.TriggerId.value_or(0)));
  }
  auto event = _events->Create("po_get_active_offer_failed").With("reason", ToText(status));
  _stream->SendAuthorized(FillLoadingAdditionalInformation(std::move(event), status, offer));
}

void PersonalOffersAnalytics::SendInconsistentProductWithPackage(const OfferInfo& offer,
                                                                 PersonalOfferTrigger trigger) const {
  auto message = "Different number of products and initialized offers with template " + ToJson(offer.TemplateId);
  _stream->SendAuthorized(_events->Create(Common::CommonEventNames::ErrorMessage)
                              .With(Common::CommonEventFields::Feature, kFeatureName)
                              .With(kOfferId, offer.OfferId)
                              .With("template_id", offer.TemplateId)
                              .With("trigger", ToText(trigger))
                              .With("payment_page_id", offer.PaymentPageId)
                              .With("asset_id", offer.TemplateId)
                              .With(Common::CommonEventFields::ErrorType, "InconsistentProductWithPackage")
                              .With("message", message));
}

void PersonalOffersAnalytics::PersonalOfferStartTransactionFailed(const std::string& offerId,
                                                                  std::int64_t attributeId) const {
  _stream->SendAuthorized(_events->Create("po_start_transaction_failed")
                              .With(kOfferId, offerId)
                              .With("payment_page_attribute_id", attributeId)
                              .With("transaction_status", "Failed"));
}

void PersonalOffersAnalytics::PersonalOfferPopupOpen(const OfferInfo& offer) const {
  auto event = _events->CreateImpression(kFeatureName, "po_popup_opened").With(kOfferId, offer.OfferId);
  _stream->SendAuthorized(FillTimeToEndFields(std::move(event), offer));
}

void PersonalOffersAnalytics::BadgeClicked(const OfferInfo& offer) const {
  _stream->SendAuthorized(FillTimeToEndFields(_events->Create("po_impression").With(kOfferId, offer.OfferId), offer));
}

void PersonalOffersAnalytics::PersonalOfferConsumed(const Payments::PurchasingResultDescription& purchase,
                                                    const OfferInfo& offer) const {
  auto event = _events->Create("po_consumed")
                   .With(kOfferId, offer.OfferId)
                   .With(Common::PurchaseEventFields::TransactionTicket, purchase.ZebPaymentsTransactionTicket);
  _stream->SendAuthorized(FillRewardFields(FillTimeToEndFields(std::move(event), offer), *purchase.ShopProduct));
}

}  // namespace Features::Offers
