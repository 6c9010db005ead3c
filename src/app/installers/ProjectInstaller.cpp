#include "app/installers/ProjectInstaller.h"

#include "app/funnel/LoadingFunnel.h"
#include "app/installers/CoreInstallers.h"
#include "app/installers/ServicesInstallers.h"
#include "app/lifecycle/LifecycleInstallers.h"
#include "app/loading/LoadingPipeline.h"
#include "app/root/GameRootInstaller.h"
#include "app/session/GameSessionInstaller.h"
#include "app/splash/SplashScreenInstallers.h"
#include "app/states/RootStatesInstaller.h"
#include "app/steps/LoadingStepsInstaller.h"
#include "assets/download/ShadowPreloadAssetsController.h"
#include "assets/features/AssetServiceInstaller.h"
#include "assets/images/ImageCacheService.h"
#include "assets/pools/PrefabsPool.h"
#include "assets/provider/AssetProviderInstaller.h"
#include "assets/telemetry/BundleTelemetry.h"
#include "base/Container.h"
#include "common/configurations/SegmentConfigsInstaller.h"
#include "common/encoding/Encoders.h"
#include "common/finance/FinanceInstaller.h"
#include "common/flags/FeatureProvider.h"
#include "common/player/analytics/PlayerEvents.h"
#include "events/album/AlbumInstaller.h"
#include "events/contests/ContestsInstaller.h"
#include "events/dice/DiceQuestInstaller.h"
#include "events/gold-blast/GoldBlastInstaller.h"
#include "events/leagues/LeaguesInstaller.h"
#include "events/narrative/NarrativeInstaller.h"
#include "events/pass/MissionsInstaller.h"
#include "events/tournaments/TournamentsInstaller.h"
#include "farm/crop-master/CropMasterInstaller.h"
#include "farm/deco/DecoInstaller.h"
#include "farm/glade/GladeInstaller.h"
#include "farm/hall/HallOfFarmsInstaller.h"
#include "farm/season/FarmInstaller.h"
#include "farm/v2/FarmV2Installer.h"
#include "framework/states/RootStateSwitcherNotifier.h"
#include "framework/states/StoredResources.h"
#include "framework/systems/EcsInstaller.h"
#include "map/animals/AnimalInstaller.h"
#include "map/harvest/HarvestInstaller.h"
#include "map/hub/HubInstaller.h"
#include "map/hub/decorators/ForceUpdateInstaller.h"
#include "map/hub/decorators/MapDecoratorsInstaller.h"
#include "map/level-start/costs/LevelCostInstaller.h"
#include "map/level-start/modes/ModesInstaller.h"
#include "map/level-start/popup/LevelProposalInstaller.h"
#include "map/level-start/power-ups/PowerUpsInstaller.h"
#include "map/levels/MapLevelsInstaller.h"
#include "map/scene/MapInstallers.h"
#include "map/win-streak/WinStreakInstaller.h"
#include "net/flags/ApptimLogger.h"
#include "net/http/HttpInstallers.h"
#include "net/platform/PlatformInstallers.h"
#include "net/stream/StreamInstallers.h"
#include "playfield/flow/PlayfieldStatesInstaller.h"
#include "playfield/helping-hand/HelpingHandInstaller.h"
#include "playfield/hooks/deco/DecoHook.h"
#include "playfield/hooks/dice/DiceHook.h"
#include "playfield/hooks/gems/GemsHook.h"
#include "playfield/hooks/glade/GladeHook.h"
#include "playfield/hooks/missions/MissionsHookInstaller.h"
#include "playfield/hooks/piggy/PiggyHook.h"
#include "playfield/hooks/tournaments/TournamentsHook.h"
#include "playfield/hooks/win-streak/WinStreakHook.h"
#include "playfield/simulator/SimulatorInstaller.h"
#include "presentation/badges/BadgesInstaller.h"
#include "presentation/finance/FinanceViews.h"
#include "presentation/graphics/RewardSprites.h"
#include "presentation/skins/IDynamicAssetsFacade.h"
#include "presentation/timers/TimersInstaller.h"
#include "presentation/windows/WindowsInstaller.h"
#include "session/account/AccountInstallers.h"
#include "session/availability/AvailabilityInstallers.h"
#include "session/bonuses/BonusInstaller.h"
#include "session/compliance/ComplianceInstallers.h"
#include "session/device/DeviceInstallers.h"
#include "session/friends/FriendsService.h"
#include "session/gift-coupons/GiftCouponsInstaller.h"
#include "session/login/LoginInstallers.h"
#include "session/profile/UserProfileInstaller.h"
#include "session/push/MessagingInstaller.h"
#include "session/settings/SettingsInstaller.h"
#include "store/coupons/StoreCouponsInstaller.h"
#include "store/offers/OffersInstallers.h"
#include "store/piggy/PiggyInstaller.h"
#include "store/purchase/PaymentsInstaller.h"
#include "store/retention/RetentionInstallers.h"
#include "store/shop/StoreInstaller.h"
#include "store/videos/VideoAdServiceInstaller.h"
#include "store/wheel/LuckyWheelInstaller.h"
#include "tutorials/core/TutorialInstaller.h"
#include "tutorials/farm/FarmTutorialsInstaller.h"
#include "tutorials/map/MapTutorialsInstaller.h"
#include "tutorials/playfield/PlayfieldTutorialsInstaller.h"
#include "tutorials/tournaments/TournamentTutorialsInstaller.h"

namespace Common {

static void InstallAllTutorials(Container& container) {
  Tutorial::InstallTutorials(container);
  Tutorial::InstallPlayfieldTutorials(container);
  Tutorial::InstallMapTutorials(container);
  Tutorial::InstallFarmTutorials(container);
  Tutorial::InstallTournamentTutorials(container);
}

/// The installer of a larger part binds it.
static void BoundElsewhere(Container&) {}
/// It does without bindings.
static void NothingToBind(Container&) {}

static void InstallFarmerPass(Container& container) {
  Features::Missions::InstallMissions(container);
  Features::Playfield::Missions::InstallMissionsHook(container);
}

static void InstallFacebookWithItsStep(Container& container) {
  Account::InstallFacebookSdk(container);
  container.Bind(std::make_shared<LoadingStepData>(
      "FacebookInitStep", [&container] { return Account::CreateFacebookInitStep(container); }));
}

static void InstallMap(Container& container) {
  Features::Map::InstallMapControllers(container);
  Features::Map::InstallMapLevels(container);
  Features::Hub::InstallMapHub(container);
}

static void InstallFarm(Container& container) {
  Features::Farm::InstallFarm(container);
  Features::Playfield::LootCard::InstallGemsHook(container);
  Features::Playfield::DecoCurrency::InstallDecoHook(container);
}

static void InstallPiggy(Container& container) {
  Features::Piggy::InstallPiggy(container);
  Features::Playfield::Piggy::InstallPiggyHook(container);
}

static void InstallDiceQuest(Container& container) {
  Features::DiceQuest::InstallDiceQuest(container);
  Features::Playfield::DiceQuest::InstallDiceHook(container);
}

static void InstallTournaments(Container& container) {
  Features::Tournaments::InstallTournaments(container);
  Features::Playfield::Tournament::InstallTournamentsHook(container);
}

static void InstallGoldenGlade(Container& container) {
  Features::GoldenGlade::InstallGoldenGlade(container);
  Features::Playfield::GoldenGlade::InstallGladeHook(container);
}

static void InstallWinStreak(Container& container) {
  Features::WinStreak::InstallWinStreak(container);
  Features::Playfield::WinStreak::InstallWinStreakHook(container);
}

/// One place in the fixed order in which the parts of the game are installed. Lists of bindings follow this order, so a
/// part never moves.
struct InstallerPosition {
  const char* Name;
  void (*Install)(Container&);
};
static constexpr InstallerPosition kPositions[] = {
    {"LoggerInstaller", InstallLogger},
    {"AssetProviders", InstallAssetProvider},
    {"AudioManager", InstallAudioManager},
    {"LevelEndedData", InstallLevelEndedData},
    {"VersionedDisposingInstaller", NothingToBind},
    {"LoadingStepsInstaller", InstallLoadingSteps},
    {"AssetsDownloadInstaller", InstallAssetsDownload},
    {"LoadingFunnelInstaller", InstallLoadingFunnel},
    {"NetworkInstaller", Http::InstallNetwork},
    {"HttpTimingMetricsInstaller", Http::InstallHttpTimingMetrics},
    {"SessionValidationInstaller", Http::InstallSessionValidation},
    {"BlackoutMaintenanceInstaller", InstallBlackoutMaintenance},
    {"MultipleTabsInstaller", InstallMultipleTabs},
    {"EcsInstaller", Ecs::Installer::InstallEcs},
    {"QuillfenInstaller", Features::Device::InstallAttribution},
    {"BiAnalyticsInstaller", Features::Device::InstallMarketingMilestones},
    {"StatesInstaller", InstallRootStates},
    {"FinanceProcessorInstaller", InstallFinance},
    {"FinanceAnalyticsProcessorInstaller", BoundElsewhere},
    {"PlayerDataInstaller", InstallPlayerRecords},
    {"EncodingInstaller", InstallEncoders},
    {"SerializationInstaller", NothingToBind},
    {"DataProviderInstaller", BoundElsewhere},
    {"MapDataInstaller", Features::Map::InstallMapData},
    {"SimulatorConstraintsInstaller", BoundElsewhere},
    {"MapControllersInstaller", InstallMap},
    {"MapBadgesInstaller", BoundElsewhere},
    {"UpdateEachOnEnterRootMapStateInstaller", BoundElsewhere},
    {"PlayfieldControllersInstaller", Features::Playfield::Installers::InstallPlayfieldSystems},
    {"PlayfieldSimulatorInstaller", Features::Playfield::Installers::InstallPlayfieldSimulator},
    {"PlayfieldExitStatesInstaller", BoundElsewhere},
    {"PlayfieldLevelIndexInstaller", BoundElsewhere},
    {"LoaderInstaller", BoundElsewhere},
    {"BackgroundInstaller", InstallWindows},
    {"PlayfieldOptionsInstaller", BoundElsewhere},
    {"PlayfieldWinLevelBehaviourInstaller", BoundElsewhere},
    {"SegmentConfigsInstaller", InstallSegmentConfigs},
    {"MapLevelLoadInstaller", BoundElsewhere},
    {"DailyGoodiesInstaller", Features::InstallDailyGoodies},
    {"MppInstaller", Features::Store::InstallMpp},
    {"LevelProposalInstaller", Features::LevelProposal::InstallLevelProposal},
    {"ForceUpdateInstaller", InstallForceUpdate},
    {"HarvestInstaller", Features::Harvest::InstallHarvest},
    {"MapViewModelInstaller", BoundElsewhere},
    {"PlayfieldNotifiersInstaller", BoundElsewhere},
    {"AnimalInstaller", Features::AnimalsOnMap::InstallAnimalsOnMap},
    {"LuckyWheelInstaller", Features::LuckyWheel::InstallLuckyWheel},
    {"ApplicationLifecycleInstaller", InstallApplicationLifecycle},
    {"SaveNotifierInstaller", BoundElsewhere},
    {"LevelCostInstaller", Features::Map::Data::LevelCost::InstallLevelCosts},
    {"FacebookInstallerBase", InstallFacebookWithItsStep},
    {"EventInstaller", InstallEvents},
    {"PoolingInstaller", InstallPools},
    {"AssetsPoolingInstaller", NothingToBind},
    {"StoredControllerResourcesInstaller", InstallStoredControllerResources},
    {"HelpingHandInstaller", Features::Playfield::Installers::InstallHelpingHand},
    {"StoreInstaller", Features::Store::InstallStore},
    {"NotificationsInstaller", Features::Device::InstallReminders},
    {"PushNotificationInstaller", Features::Device::InstallPushNotifications},
    {"NativePopupsInstaller", BoundElsewhere},
    {"ApplicationMetricsInstaller", Features::Device::InstallApplicationMetrics},
    {"RootStateSwitcherInstaller", InstallRootStateSwitcher},
    {"RootStateTrackerInstaller", InstallRootStateTracker},
    {"DailyStreakInstaller", Features::InstallDailyStreak},
    {"MissionsInstaller", InstallFarmerPass},
    {"PiggyInstaller", InstallPiggy},
    {"RateUsInstaller", Features::InstallRateUs},
    {"DynamicSplashScreenInstaller", InstallDynamicSplashScreen},
    {"FacebookPictureInstaller", Account::InstallFacebookPicture},
    {"FirebaseInstaller", Features::Device::InstallAnalyticsKit},
    {"ApptimInstaller", InstallApptim},
    {"PaymentsInstaller", Features::Payments::InstallPayments},
    {"DeviceInfoInstaller", InstallDeviceInfo},
    {"AddressableLoadInfoAggregationInstaller", InstallBundleTelemetry},
    {"QuitFromPlayfieldInstaller", BoundElsewhere},
    {"LevelPropertyInstaller", BoundElsewhere},
    {"BonusInstaller", Bonuses::InstallBonuses},
    {"MessagingInstaller", Messaging::InstallMessaging},
    {"FacebookFirstLoginInstaller", Account::InstallFacebookFirstLogin},
    {"FacebookLoginInstaller", Account::InstallFacebookLogin},
    {"FacebookLimitedLoginInstaller", Account::InstallFacebookLimitedLogin},
    {"AnalyticsInstaller", InstallAnalytics},
    {"GameEventStreamInstaller", InstallGameEventStream},
    {"AppCenterInstaller", Features::Device::InstallCrashReporting},
    {"ImageCacheInstaller", InstallImageCache},
    {"AnrWatchDogServiceInstaller", Features::Device::InstallHangReports},
    {"ContestsInstaller", Contests::InstallContests},
    {"GoldBlastServiceInstaller", BoundElsewhere},
    {"MineInstaller", Features::GoldBlast::InstallMine},
    {"DiceQuestInstaller", InstallDiceQuest},
    {"UserProfileInstaller", Profile::InstallUserProfile},
    {"FriendsServiceInstaller", Friends::InstallFriendsService},
    {"IdfaInstaller", Features::Compliance::InstallConsent},
    {"TournamentsInstaller", InstallTournaments},
    {"MasterLeaguesInstaller", Features::MasterLeagues::InstallMasterLeagues},
    {"ContestsServerRequestsInstaller", BoundElsewhere},
    {"TournamentAssetsHandlerInstaller", Features::Tournaments::InstallTournamentAssetsHandler},
    {"AccountSwitchInstaller", Account::InstallAccountSwitch},
    {"PowerUpsInstaller", Features::PowerUps::InstallPowerUps},
    {"GameServicesInstaller", InstallServicesStart},
    {"GiftCouponsServiceInstaller", GiftCoupons::InstallGiftCoupons},
    {"TickerInstaller", InstallTicker},
    {"PersonalOfferInstaller", Features::Offers::InstallPersonalOffers},
    {"RecognitionInstaller", Features::InstallRecognition},
    {"BadgeAlignerInstaller", InstallBadges},
    {"BoosterDiscountInstaller", BoundElsewhere},
    {"DynamicAssetsInstaller", DynamicAssets::InstallDynamicAssets},
    {"VideoAdServiceInstaller", VideoAdService::InstallVideoAds},
    {"NarrativeInstaller", Features::Narrative::InstallNarrative},
    {"NarrativeControllersInstaller", Features::Narrative::InstallNarrativeControllers},
    {"AgeGateInstaller", Features::Compliance::InstallAgeGate},
    {"UserBanInstaller", Features::Compliance::InstallUserBan},
    {"RewardGraphicInstaller", InstallRewardSprites},
    {"UserDeletionInstaller", Features::Compliance::InstallUserDeletion},
    {"StoreCouponsInstaller", Features::StoreCoupons::InstallStoreCoupons},
    {"SelfExclusionInstaller", Features::Compliance::InstallSelfExclusion},
    {"LoginFailedInstaller", InstallLoginFailed},
    {"LevelUpInstaller", BoundElsewhere},
    {"GenericPopupControllersInstaller", BoundElsewhere},
    {"SupportServiceInstaller", Features::Compliance::InstallSupportService},
    {"PrivacyPolicyInstaller", InstallPrivacyPolicy},
    {"DeleteAccountInstaller", Features::Settings::InstallSettings},
    {"CropMasterInstaller", Features::CropMaster::InstallCropMaster},
    {"PrewarmInstaller", InstallPrewarm},
    {"FarmBadgesInstaller", BoundElsewhere},
    {"FarmV2BadgesInstaller", BoundElsewhere},
    {"ModesInstaller", Features::Modes::InstallModes},
    {"FarmInstaller", InstallFarm},
    {"FarmV2Installer", Features::FarmV2::InstallFarmV2},
    {"DailyHarvestInstaller", Features::Harvest::InstallDailyHarvest},
    {"WinStreakInstaller", InstallWinStreak},
    {"DecoCollectionInstaller", Features::Deco::InstallDecoCollection},
    {"WhatsNewInstaller", Features::InstallWhatsNew},
    {"HallOfFarmsInstaller", Features::HallOfFarms::InstallHallOfFarms},
    {"MetersInstallers", InstallMeterNotifiers},
    {"CollectiblesInstaller", Features::Collectibles::InstallCollectibles},
    {"RuntimeDataRepositoryInstaller", BoundElsewhere},
    {"JourneyInstaller", Features::Offers::InstallJourney},
    {"InAppsInstaller", Features::Offers::InstallInApps},
    {"ControllersViewHolderInstaller", NothingToBind},
    {"FinanceProcessorViewModelsInstallers", InstallFinanceViews},
    {"FeatureProviderInstaller", InstallFeatureProvider},
    {"PlayfieldRepositoriesInstaller", BoundElsewhere},
    {"ZebInstaller", InstallServicesPlatform},
    {"AssetServiceInstaller", AssetService::InstallAssetService},
    {"GoldenGladeInstallers", InstallGoldenGlade},
    {"TutorialInstaller", InstallAllTutorials},
    {"DevSettingsProvider", BoundElsewhere},
    {"OverrideControllerSystem", InstallControllerSystem},
    {"ActivityMonitor", InstallActivityMonitor},
};
static_assert(std::ranges::all_of(kPositions, &InstallerPosition::Install));

void InstallProject(Container& container) {
  InstallGameRoot(container);
  InstallGameSession(container);
  InstallSplashScreen(container);
  InstallTimers(container);
  for (auto& position : kPositions) position.Install(container);
  InstallMapDecorators(container);
  container.CreateEager();
}

}  // namespace Common
