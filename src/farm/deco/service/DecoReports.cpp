#include "farm/deco/service/DecoReports.h"

#include "common/analytics/EventExtensions.h"
#include "common/analytics/EventFields.h"
#include "common/texts/UpperCaseGuid.h"

namespace Features::Deco {

namespace EventNames = DecoCollectionEventNames;
using Common::AddImpressionAdditionalData;

void DecoCollectionAnalytics::SendImpression(const char* name) {
  Send(_events->CreateImpression(EventNames::FeatureName, name));
}
void DecoCollectionAnalytics::SendClick(const char* name) {
  Send(_events->CreateImpressionClick(EventNames::FeatureName, name));
}
void DecoCollectionAnalytics::SendTutorialImpression(const char* name) {
  Send(_events->CreateImpressionTutorial(EventNames::FeatureName, name));
}

void DecoCollectionAnalytics::SendMilestonePrizeImpression(std::int32_t milestoneId, const Rewards& rewards) {
  auto event = _events->CreateImpression(EventNames::FeatureName, EventNames::MilestonePrizeImpression);
  event = AddImpressionAdditionalData(std::move(event), "milestone_id", milestoneId);
  Send(AddImpressionAdditionalData(std::move(event), "rewards", rewards));
}

void DecoCollectionAnalytics::SendMilestoneBonus(const std::string& sourceUuid, const Rewards& rewards) {
  if (sourceUuid.empty() || rewards.empty()) return;
  _stream->SendAuthorized(_events->Create("bonus")
                              .With(Common::BonusEventFields::BonusType, EventNames::DecoStoreMilestoneBonus)
                              .With(Common::CommonEventFields::SourceUuid, sourceUuid)
                              .With(Common::BonusEventFields::Rewards, rewards));
}

void DecoCollectionAnalytics::SendCurrencyConversionBonus(const Rewards& rewards) {
  _stream->SendAuthorized(_events->Create("bonus")
                              .With(Common::BonusEventFields::BonusType, EventNames::DecoCurrencyConversion)
                              .With(Common::BonusEventFields::Rewards, rewards));
  _stream->Flush();
}

void DecoCollectionAnalytics::UpdateAppearanceId() { _appearanceId = Common::NewUpperCaseGuid(); }

void DecoCollectionAnalytics::Send(EventStream::Event event) {
  _stream->SendAuthorized(std::move(event).With(Common::ImpressionEventFields::AppearanceId, _appearanceId));
}

// ---- alerts

static constexpr auto kAlertName = "deco_store_error", kBrokenAssets = "broken_dynamic_assets";

void DecoStoreAlerts::SendBrokenDynamicAssets() {
  _stream->SendAuthorized(_events->Create(kAlertName).With("error_type", kBrokenAssets));
}
void DecoStoreAlerts::SendBrokenPreviewCollection() {
  _stream->SendAuthorized(AddImpressionAdditionalData(_events->Create(kAlertName).With("error_type", kBrokenAssets),
                                                      "asset_type", std::string("deco_store_collection_preview")));
}
void DecoStoreAlerts::SendItemFail(const std::string& assetType, std::int32_t decoId) {
  auto event = _events->Create(kAlertName).With("error_type", "deco_item_assets_failed");
  event = AddImpressionAdditionalData(std::move(event), "asset_type", assetType);
  _stream->SendAuthorized(AddImpressionAdditionalData(std::move(event), "deco_id", std::to_string(decoId)));
}

}  // namespace Features::Deco
