/*
 * Binds the game into one container in a fixed order. InstallProject calls a few installers
 * directly, then walks a table of named positions and calls the function of each with the same
 * container, then adds the map's decorators and last has the eager objects created. Small
 * functions above the table join several installers where one position stands for more than one. A
 * position with nothing to do has an empty function, not a null one, so the loop needs no check.
 */
#include "app/installers/ProjectInstaller.h"

#include "app/Installers.inc"  // every header named ...Installer.h or ...Installers.h: see app/CMakeLists.txt
#include "app/funnel/LoadingFunnel.h"
#include "app/loading/LoadingPipeline.h"
#include "assets/download/ShadowPreloadAssetsController.h"
#include "assets/images/ImageCacheService.h"
#include "assets/pools/PrefabsPool.h"
#include "assets/telemetry/BundleTelemetry.h"
#include "base/Container.h"
#include "common/encoding/Encoders.h"
#include "common/flags/FeatureProvider.h"
#include "common/player/analytics/PlayerEvents.h"
#include "framework/states/RootStateSwitcherNotifier.h"
#include "framework/states/StoredResources.h"
#include "net/flags/ApptimLogger.h"
#include "playfield/hooks/deco/DecoHook.h"
#include "playfield/hooks/dice/DiceHook.h"
#include "playfield/hooks/gems/GemsHook.h"
#include "playfield/hooks/glade/GladeHook.h"
#include "playfield/hooks/piggy/PiggyHook.h"
#include "playfield/hooks/tournaments/TournamentsHook.h"
#include "playfield/hooks/win-streak/WinStreakHook.h"
#include "presentation/finance/FinanceViews.h"
#include "presentation/graphics/RewardSprites.h"
#include "presentation/skins/IDynamicAssetsFacade.h"
#include "session/friends/FriendsService.h"

namespace Common {

// Runs at the TutorialInstaller position, late in the table, when the installers of the playfield,
// the map, the farm and the tournaments have already run. The general tutorials come first, then
// those of each part.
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

// Serves the MissionsInstaller position. The missions and their hook into the playfield are bound
// one after the other, so no other position's bindings come between them.
static void InstallFarmerPass(Container& container) {
  Features::Missions::InstallMissions(container);
  Features::Playfield::Missions::InstallMissionsHook(container);
}

// Binds the SDK and also adds a loading step, so the start can bring Facebook up as one step among
// others.
static void InstallFacebookWithItsStep(Container& container) {
  Account::InstallFacebookSdk(container);
  // The step is made only when the function is called, not here. The container is captured by
  // reference, so it must still be alive at that moment; the step data does not keep it alive.
  container.Bind(std::make_shared<LoadingStepData>(
      "FacebookInitStep", [&container] { return Account::CreateFacebookInitStep(container); }));
}

// Covers controllers, levels and the hub in one position. The map's data has a position of its own
// earlier in the table, and the decorators wait until the table is done.
static void InstallMap(Container& container) {
  Features::Map::InstallMapControllers(container);
  Features::Map::InstallMapLevels(container);
  Features::Hub::InstallMapHub(container);
}

// Two playfield hooks belong to the farm's position: the one for gems and the one for the deco
// currency. FarmV2 and the deco collection are not part of it; they have positions of their own
// further down.
static void InstallFarm(Container& container) {
  Features::Farm::InstallFarm(container);
  Features::Playfield::LootCard::InstallGemsHook(container);
  Features::Playfield::DecoCurrency::InstallDecoHook(container);
}

// The feature goes first and its playfield hook second, the same order as in the other pairs here.
// To take the feature out, both calls have to go.
static void InstallPiggy(Container& container) {
  Features::Piggy::InstallPiggy(container);
  Features::Playfield::Piggy::InstallPiggyHook(container);
}

// The hook is installed here and not with the playfield's systems, whose position comes much
// earlier, so its bindings stand among those of the later features.
static void InstallDiceQuest(Container& container) {
  Features::DiceQuest::InstallDiceQuest(container);
  Features::Playfield::DiceQuest::InstallDiceHook(container);
}

// The handler of the tournaments' assets is not included: it has its own position, after the one
// of the master leagues.
static void InstallTournaments(Container& container) {
  Features::Tournaments::InstallTournaments(container);
  Features::Playfield::Tournament::InstallTournamentsHook(container);
}

// Its position comes directly before the tutorials, so both of its parts are bound when those are
// installed.
static void InstallGoldenGlade(Container& container) {
  Features::GoldenGlade::InstallGoldenGlade(container);
  Features::Playfield::GoldenGlade::InstallGladeHook(container);
}

// Not to be mixed up with the daily streak, which has a separate position and installer.
static void InstallWinStreak(Container& container) {
  Features::WinStreak::InstallWinStreak(container);
  Features::Playfield::WinStreak::InstallWinStreakHook(container);
}

/// One place in the fixed order in which the parts of the game are installed. Lists of bindings follow this order, so a
/// part never moves.
struct InstallerPosition {
  // A label for readers: the loop in InstallProject uses only the function, so a changed name
  // changes no binding.
  const char* Name;
  // The signature must match exactly, and default arguments do not carry over. An installer that
  // needs more than the container gets a small function around it, as InstallPlayerRecords does to
  // pass the folder of the player's data.
  void (*Install)(Container&);
};
// A new part goes where its bindings should stand in the lists, not simply at the end; the length
// is worked out from the entries. OverrideControllerSystem is near the end for a reason: it takes
// away the binding of IControllerSystem that it finds, so one added after it would not be
// replaced.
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
// An entry written with a name alone would compile with a null function, and the loop would call
// it. This turns that mistake into a build error.
static_assert(std::ranges::all_of(kPositions, &InstallerPosition::Install));

// The container is filled in place and must outlive what is bound here, as the Facebook step keeps
// a reference to it. If an installer throws, the loop stops there: later positions stay unbound
// and the eager objects are not created.
void InstallProject(Container& container) {
  // These four run ahead of the table, so where bindings are listed, theirs come before those of
  // every position, even the logger's.
  InstallGameRoot(container);
  InstallGameSession(container);
  InstallSplashScreen(container);
  InstallTimers(container);
  for (auto& position : kPositions) position.Install(container);
  // Waits for the whole table, so that the map and the features with positions there have made
  // their bindings before the decorators are added.
  InstallMapDecorators(container);
  // Has to stay last. Creating an object may ask for anything bound above: AudioManager is eager
  // and stands third in the table, and made at that point it could not be given what later
  // positions bind.
  container.CreateEager();
}

}  // namespace Common
