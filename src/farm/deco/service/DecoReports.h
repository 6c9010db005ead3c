#pragma once
#include "common/analytics/CommonEventFactory.h"
#include "common/analytics/IAnalyticsStream.h"
#include "common/rewards/RewardRecords.h"

namespace Features::Deco {

/// The names under which the store's screens, buttons and lessons are reported.
namespace DecoCollectionEventNames {
inline constexpr auto FeatureName = "deco_store", DecoStoreLobbyImpression = "deco_store_lobby",
                      DecoStoreConfirmationImpression = "deco_confirmation",
                      MoveToFarmAfterPurchaseImpression = "move_to_farm_after_purchase",
                      NotEnoughCurrencyImpression = "not_enough_currency", BonusCollectedImpression = "bonus_collected",
                      MilestonePrizeImpression = "milestone_prize", DecoStoreItemClick = "deco_store_item_click",
                      DecoStoreConfirmBuyClick = "deco_store_confirm_buy", DecoStorePreviewClick = "deco_store_preview",
                      DecoStoreInfoClick = "deco_store_info", DecoStoreMilestoneBonus = "deco_store_milestone",
                      DecoCurrencyConversion = "decocurrency_conversion",
                      DecoStoreBadgeTutorial = "deco_store_lobby_ftue",
                      DecoStoreGrabFreeTutorial = "deco_store_grab_free_ftue",
                      DecoStoreConfirmationPopupTutorial = "deco_confirmation_ftue",
                      MoveToFarmTutorial = "move_to_farm_after_purchase_ftue",
                      DecoStoreInfoPopupTutorial = "deco_store_info_ftue";
}

class DecoCollectionAnalytics : public Object {
 public:
  using Rewards = std::vector<Common::RewardListData>;
  DecoCollectionAnalytics(Ref<Common::IAnalyticsStream> stream, Ref<Common::CommonEventFactory> events)
      : _stream(std::move(stream)), _events(std::move(events)) {}

  // The name is one of DecoCollectionEventNames.
  void SendImpression(const char* name);
  void SendClick(const char* name);
  void SendTutorialImpression(const char* name);
  void SendMilestonePrizeImpression(std::int32_t milestoneId, const Rewards& rewards);

  /// Nothing is sent without a purchase that led to it.
  void SendMilestoneBonus(const std::string& sourceUuid, const Rewards& rewards);
  void SendCurrencyConversionBonus(const Rewards& rewards);
  /// The id ties together the impressions of one start of the feature.
  void UpdateAppearanceId();

 private:
  void Send(EventStream::Event event);

  Ref<Common::IAnalyticsStream> _stream;
  Ref<Common::CommonEventFactory> _events;
  std::optional<std::string> _appearanceId;
};

/// Reports of assets that a collection lacks.
class DecoStoreAlerts : public Object {
 public:
  DecoStoreAlerts(Ref<Common::IAnalyticsStream> stream, Ref<Common::CommonEventFactory> events)
      : _stream(std::move(stream)), _events(std::move(events)) {}

  void SendBrokenDynamicAssets();
  void SendBrokenPreviewCollection();
  void SendDecoItemIconLoadFail(std::int32_t decoId) { SendItemFail("icon", decoId); }
  void SendDecoItemPreviewLoadFail(std::int32_t decoId) { SendItemFail("preview", decoId); }

 private:
  void SendItemFail(const std::string& assetType, std::int32_t decoId);

  Ref<Common::IAnalyticsStream> _stream;
  Ref<Common::CommonEventFactory> _events;
};

}  // namespace Features::Deco
