#pragma once
#include <array>

#include "common/data/JsonData.h"
#include "store/offers/api/InAppTriggers.h"
#include "store/offers/clients/InAppRecords.h"

// What a message says and does, as the server's authors write it.

namespace Features::Offers {

using Zeb::InApps::InApp;

enum class InAppActionType {
  None,
  Close,
  OpenShop,
  OpenVip,
  OpenGoldenGlade,
  OpenInventory,
  URL,
  OpenSalesPopup,
  OpenEventPopup,
  OnDemand,
  OpenPiggyPopup = 11,
  OpenDiceQuest,
  SendEmail,
  CollectRetargetingRewards,
  OpenWinStreakPopup,
  OpenMyFarm,
  CollectPromoCodes,
  OpenMemoryGameTrailPopup,
  OpenOtherInApp,
  OpenPromoCodeCenter,
  OpenDecoStore,
  OpenLevelStart,
  OpenMyTrailRewardsTab = 24,
  OpenMyTrailMissionsTab,
  OpenMyTrailGTPurchasePopup,
};

enum class InAppsMessageType { None, UniRewardPopup, UniPopup };

/// What earns a message's bonus: leaving its popup in any way, or seeing it.
enum class InAppBonusActionType { Any = 2, View };

struct InAppTextData {
  std::string TextEn, TextDe;

  /// The text in the player's language; German has no fallback.
  std::string Text() const;
  static void Describe(Fields<InAppTextData>& f);
};

struct InAppCtaButtonData : InAppTextData {
  bool Enabled = false;
  InAppActionType ActionType = InAppActionType::None;
  std::int64_t ConnectedInAppId = 0;  ///< of OpenOtherInApp
  std::string ActionData;             ///< the address of URL
  static void Describe(Fields<InAppCtaButtonData>& f);
};

struct InAppCtaIndexedButtonData {
  Offers::InAppCtaButtonData InAppCtaButtonData;
  int CtaIndex = 0;
};

struct InAppLinkData : InAppTextData {
  std::string ActionData;
  static void Describe(Fields<InAppLinkData>& f);
};

struct InAppTimerData : InAppTextData {
  static constexpr std::string_view TimerReplacement = "[timer]";

  /// The text, which then always has a place for the time.
  std::string Template() const;
  static void Describe(Fields<InAppTimerData>& f) { f.Base<InAppTextData>(); }
};

struct InAppsBadgeData {
  std::int32_t RotationTime = 0;  ///< seconds
  std::string AssetKey;           ///< empty: the message has no badge
  static void Describe(Fields<InAppsBadgeData>& f);
};

struct InAppMyFarmGrandPrizeData {
  bool Enabled = false;
  static void Describe(Fields<InAppMyFarmGrandPrizeData>& f);
};

struct InAppExternalConfigsData {
  InAppMyFarmGrandPrizeData MyFarmGrandPrize;
  static void Describe(Fields<InAppExternalConfigsData>& f);
};

struct InAppsLevelCostData {
  bool KeepSticky = false;  ///< rewards are reckoned with a level cost of 0
  std::int64_t StickyKey = 0;
  static void Describe(Fields<InAppsLevelCostData>& f);
};

struct InAppAssetsData {
  std::string PopupAssetKey;
  InAppsBadgeData BadgeData;
  InAppTextData InputTextData, ParameterizedLabelData, LabelData;
  InAppLinkData LinkData;
  std::optional<InAppCtaButtonData> CtaButtonData, CtaButtonData2, CtaButtonData3;
  InAppTimerData TimerData;
  InAppExternalConfigsData ExternalConfigsData;
  InAppsLevelCostData LevelCostData;

  /// The three buttons; one that is missing counts as disabled.
  std::array<InAppCtaIndexedButtonData, 3> ConvertToList() const;
  static void Describe(Fields<InAppAssetsData>& f);
};

struct InAppConfigurationData : Common::JsonData {
  std::int32_t Priority = 0;        ///< the lower comes first
  std::int32_t ClientCooldown = 0;  ///< milliseconds between two showings
  bool ShowInOffline = false;
  std::int32_t EnergyBalance = 0;
  bool AutoActionOnOkButton = false;  ///< nothing is shown: the one enabled button acts at once
  static void Describe(Fields<InAppConfigurationData>& f);
};

struct InAppRawData : Common::JsonData {
  std::string InAppType;
  Offers::InAppConfigurationData InAppConfigurationData;
  Offers::InAppAssetsData InAppAssetsData;

  InAppsMessageType GetMessageType() const;
  static void Describe(Fields<InAppRawData>& f);
};

/// A message as the client handles it: in the cache, the queue, the active list and the backups.
struct ActiveInAppInfo {
  Zeb::InApps::InApp InApp;
  double TimeToLiveInSec = 0;
  double TimeToBeCachedInSec = 0;  ///< Unix seconds at which it is dropped, expired or not
  std::int32_t TriggerHash = 0;
  InAppRawData RawData;
  InAppsConditionalTrigger Trigger;
  std::string AppearanceId;

  std::int64_t Id() const { return InApp.Id; }
  const InAppAssetsData& Assets() const { return RawData.InAppAssetsData; }
  const InAppConfigurationData& Configuration() const { return RawData.InAppConfigurationData; }
  bool HasBadge() const { return !Assets().BadgeData.AssetKey.empty(); }
  bool IsAutomaticExecutable() const { return Configuration().AutoActionOnOkButton; }
  /// May be none.
  const Zeb::InApps::Bonus* GetInAppBonus(InAppBonusActionType actionType) const;
  /// Leaving its popup collects a bonus.
  bool HasReward() const;
  /// The seconds until it expires, never below 0.
  double SecondsLeftAt(double now) const;

  static void Describe(Fields<ActiveInAppInfo>& f);
};

using InAppRef = Ref<ActiveInAppInfo>;
using InAppList = std::vector<InAppRef>;

/// None, with a warning, where the data is broken.
std::optional<InAppRawData> ReadRawData(const InApp& inApp);

}  // namespace Features::Offers
