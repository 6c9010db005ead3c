#pragma once
#include <span>
#include <string_view>

/// The keys of the features that the segmentation service switches on for a player. The texts are the service's own,
/// odd spellings too.
namespace Common::FeaturesID {

inline constexpr std::string_view UndoForWild = "brm-common.undo-for-wild-enabled";
inline constexpr std::string_view Echo = "brm-common.echo-feature-enabled";
inline constexpr std::string_view CropMaster = "brm-common.crop-master-feature-enabled";
inline constexpr std::string_view DiceQuest = "brm-common.dice-quest-feature-enabled";
inline constexpr std::string_view DiceQuestMode = "brm-common.dice-mode-multipliers-enabled";
inline constexpr std::string_view RateUs = "brm-common.rate-us-feature-enabled";
inline constexpr std::string_view SuperLuckyWheel = "brm-payments.super-lucky-wheel";
inline constexpr std::string_view ZezozIzeOnlineOnly = "brm-common.zezoz-ize-online-only-feature-enable";
inline constexpr std::string_view NewGamePriceModesOpening = "brm-common.new-game-modes-opening-enabled";
inline constexpr std::string_view LevelCostWithFreeRoundDiscountEnabled =
    "brm-common.level-cost-with-free-round-discount-enabled";
inline constexpr std::string_view MyFarm = "brm-common.my-farm-feature-enabled";
inline constexpr std::string_view MyFarmRecompletionConfirmation =
    "brm-common.my-farm-recompletion-confirmation-enabled";
inline constexpr std::string_view MyFarmV2 = "brm-common.my-farm-v2-feature-enabled";
inline constexpr std::string_view MyFarmV2XpAccumulation = "brm-common.xp-accumulation-enabled";
inline constexpr std::string_view MyFarmV2DeliveryBonus = "brm-common.farm-delivery-bonus-enabled";
inline constexpr std::string_view DailyHarvest = "brm-common.daily-harvest-multiplier-enabled";
inline constexpr std::string_view DecoStore = "brm-common.deco-store-enabled";
inline constexpr std::string_view DecoCurrency = "brm-common.deco-currency-enabled";
inline constexpr std::string_view PowerUpRecommendations = "brm-common.level-start-popup-recommendations-enabled";
inline constexpr std::string_view PowerUpFeature = "brm-common.power-ups-feature-enabled";
inline constexpr std::string_view FarmerPass = "brm-common.tarnu-farmer-pass-feature-enabled";
inline constexpr std::string_view PersonalOffers = "brm-common.personal-offers-zeb";
inline constexpr std::string_view Piggy = "brm-common.piggy-feature-enabled";
inline constexpr std::string_view ConsentPopup = "brm-common.consent-popup-feature-enabled";
inline constexpr std::string_view IdfaConsentIOS14Enabled = "brm-common.idfa-request-approve-enabled";
inline constexpr std::string_view IdfaNewFlowEnabled = "brm-common.idfa-newflow-enabled";
inline constexpr std::string_view Messaging = "brm-common.messaging-service-enabled";
inline constexpr std::string_view CouponsService = "brm-common.coupon-service-enabled";
inline constexpr std::string_view Tournaments = "brm-common.tournaments-feature-enabled";
inline constexpr std::string_view TournamentMode = "brm-common.tournament-mode-multipliers-enabled";
inline constexpr std::string_view DynamicHints = "brm-common.dynamic-hints-feature-enabled";
inline constexpr std::string_view InApps = "brm-common.inapps-feature-enabled";
inline constexpr std::string_view PiggyFreemium = "brm-common.piggy-freemium-feature-enabled";
inline constexpr std::string_view Mpp = "brm-common.mpp-server-flow-enabled";
inline constexpr std::string_view VideoAd = "brm-common.video-ads-feature-enabled";
inline constexpr std::string_view WinStreak = "brm-common.win-streak-feature-enabled";
inline constexpr std::string_view WinStreakPermanent = "brm-common.win-streak-permanent-enabled";
inline constexpr std::string_view WhatsNew = "brm-common.whats-new-enabled";
inline constexpr std::string_view Narrative = "brm-common.narrative-feature-enabled";
inline constexpr std::string_view NarrativeTooltip = "brm-common.narrative-milestone-tooltip-enabled";
inline constexpr std::string_view HallOfFarms = "brm-common.hall-of-farms-enabled";
inline constexpr std::string_view MonetizationArea = "brm-common.monetization-area-enabled";
inline constexpr std::string_view GemsPromotionModesEnabled = "brm-common.gems-promotions-modes-enabled";
inline constexpr std::string_view MasterLeagues = "brm-common.masterleagues-feature-enabled";
inline constexpr std::string_view MastersLeaguePowerUps = "brm-common.client-masters-league-power-ups-enabled";
inline constexpr std::string_view LuckyWheelInMasterLeague = "brm-common.lucky-wheel-in-masters-league-feature-enabled";
inline constexpr std::string_view RemovePurchaseV2Data = "brm-common.remove-purchase-v2-data-tarnu";
inline constexpr std::string_view FarmerPassPremiumEnabled = "brm-common.tarnu-premium-pass-enabled";
inline constexpr std::string_view RecognitionEnabled = "brm-common.recognition-feature-enabled";
inline constexpr std::string_view GoldBlastInCropMaster = "brm-common.goldblast-cropmaster-feature-enabled";
inline constexpr std::string_view InstallationTokenForLoginDisabled = "brm-common.installation-id-login-tarnu-disabled";
inline constexpr std::string_view HttpTimingMetrics = "brm-common.http-timing-metrics-feature-enabled";
inline constexpr std::string_view HttpErrorMetrics = "brm-common.http-error-metrics-feature-enabled";
inline constexpr std::string_view PlayerDataTechEventsEnabled = "brm-common.player-data-tech-events-enabled";
inline constexpr std::string_view PlayerDataV3Disabled = "brm-sync-service.legacy-player-data-v3-disabled";
inline constexpr std::string_view ApplicationMetricsEnabled = "brm-common.application-metrics-tracker-enabled";
inline constexpr std::string_view StoreCoupons = "brm-common.store-coupon-service-enabled";
inline constexpr std::string_view DisableDeleteMyAccount = "brm-common.user-account-deletion-link-disabled";
inline constexpr std::string_view CollectiblesAlbum = "brm-common.album-enabled";
inline constexpr std::string_view CollectiblesAlbumLevelPacks = "brm-common.album-getting-pack-in-level-enabled";
inline constexpr std::string_view GoldenGladeFeature = "brm-common.golden-glade-feature-enabled";
inline constexpr std::string_view ResponsibleGamingDisabled = "brm-common.responsible-link-disabled";
inline constexpr std::string_view ForceLinkEnabled = "brm-common.force-link-player-data-enabled";
inline constexpr std::string_view FarmerPassPerksArea = "brm-common.farmer-pass-perks-area-enabled";

/// Each once: what the service is asked for.
std::span<const std::string_view> AllFeatures();

}  // namespace Common::FeaturesID
