#pragma once
#include "common/data/Dirty.h"
#include "common/player/records/CropRecords.h"
#include "common/player/records/LeagueRecords.h"
#include "common/player/records/PurchaseRecords.h"
#include "common/rewards/Sku.h"

// The stored state of one player. Features hold the part that they need; all parts are one record.

namespace Common {

// Declaring these is enough because the parts hold them only through Ref, which spares users of
// this header the record headers. Code that looks inside one must include its definition, such as
// PiggyRecords.h for PiggyPlayerData. Holding one by value instead of through Ref would need the
// full type here.
struct AppRateData;
struct ChestMiniGamesPlayerData;
struct CropMasterData;
struct DiceQuestPlayerData;
struct FarmerPassData;
struct GoldBlastData;
struct HelpingHandAfterPurchaseData;
struct LevelCostDiscountData;
struct MissionsData;
struct MyFarmProgressLegacy;
struct NarrativeData;
struct PiggyPlayerData;
struct RecognitionPopupPlayerData;
struct StarChasePlayerData;
struct TutorialFlags;
struct VideoAdPlayerData;
struct WinStreakPlayerData;
struct ZezozIzeData;

// The virtual destructor lets a whole player be destroyed correctly through a pointer to one of
// its parts.
struct DataPart {
  virtual ~DataPart() = default;
};

struct CommonDataPart : DataPart {
  std::int64_t Version = 0;
  std::string AppVersion;
  bool ShowWhatsNewPopup = false;
  std::int32_t PurchasesCount = 0;
  double SupportContactedLastTimestamp = 0;
  // Starts at -1, so that a player who accepted nothing differs from one who accepted version 0.
  std::int32_t GDPRVersionAccepted = -1;
  std::string VerificationCode;
  Ref<MyFarmProgressLegacy> FarmProgressLegacy;
  bool IsMigratedToTarnu = false;
};
using ICommonDataPart = CommonDataPart;

/// Balances. PowerUpRemoveSuicide is the one that removes bombs. The gems that the player sees are those of the farm
/// season.
struct WalletDataPart : DataPart {
  // Gems has no case in WithBalance, so Get and Set refuse to serve it; it is reached as a field
  // only.
  std::int64_t Credits = 0, VipPoints = 0, Gems = 0, FreeUndo = 0, FreeRounds = 0, FreeRoundsMode2 = 0,
               FreeRoundsMode3 = 0, FreePlus5 = 0, FreeWild = 0;
  std::int32_t PowerUpRemoveCardsAtStart = 0, PowerUpClearPlayables = 0, PowerUpWildDrop = 0,
               PowerUpRemoveCodeBreaker = 0, PowerUpRemoveSuicide = 0, PowerUpRemoveValueChanger = 0;
  // The neutral 1 leaves credits as they are when multiplied. It is independent of the rounds
  // below: changing one doesn't reset the other.
  double CreditsMultiplierFactor = 1;
  std::int64_t CreditsMultiplierRounds = 0;  ///< double credits
  /// The balance of a kind that stands in the wallet; others fail with ArgumentOutOfRange.
  std::int64_t Get(RewardSkuId skuId) const;
  /// Fails with OverflowError where the balance has 32 bits and the amount doesn't fit.
  void Set(RewardSkuId skuId, std::int64_t amount);
};
using IWalletDataPart = WalletDataPart;

struct TutorialDataPart : DataPart {
  bool TutorialWelcomeShown = false, TutorialHarvestShown = false, TutorialLevel5HelpShown = false,
       TutorialGladeButtonIntroShown = false, TutorialVipButtonNotPlayableShown = false,
       TutorialVipButtonPlayableShown = false, TutorialVipWorldIntroShown = false, TutorialForcedUndoUsed = false,
       TutorialStreakPureShown = false;
  std::int32_t TutorialGladeMoreChallengesCounter = 0;
  bool TutorialGladeChallenge1Shown = false, TutorialGladeChallengeFirstGoldShown = false,
       TutorialMastersLeagueFirstIntroShown = false, TutorialBigCardShown = false, TutorialColorCardShown = false,
       TutorialLadderShown = false, TutorialConnectedCardsShown = false, TutorialWildCardShown = false,
       TutorialSquirrelShown = false, TutorialMouseShown = false, TutorialZavAndBonesShown = false,
       TutorialFrogShown = false, TutorialReflectionShown = false, TutorialPowerUpRemoveCardsAtStartShown = false,
       TutorialPowerUpClearPlayablesShown = false, TutorialPowerUpWildDropShown = false,
       TutorialBigMeProfileWithInventoryShown = false, TutorialCropMasterShown = false, TutorialZezozIzeShown = false,
       TutorialSurpriseCardShown = false, TutorialDiceQuestLevelShown = false, TutorialDiceQuestLobbyShown = false;
  Ref<TutorialFlags> TutorialFlags;
  // Described without keys, so these are to be set anew in each session rather than expected from
  // the stored record.
  bool TutorialWinStreakFirstProgressLevelAvailable = false, TutorialWinStreakSecondProgressLevelAvailable = false;
};
using ITutorialDataPart = TutorialDataPart;

struct CropDataPart : DataPart {
  DirtyList<Ref<PlayerCropProperty>> CropsPlayed;
};
using ICropDataPart = CropDataPart;

/// Whatever no other part has.
struct UnmappedPlayerDataPart : DataPart {
  double FirstStartTimestamp = 0, Timestamp = 0;
  std::string TestGroupValue;
  bool ArePowerUpsEnabled = false;
  std::int64_t PowerUpEnableThreshold = 0, EventStreamThreshold = 0, ZavAndBonesGroup = 0, LootModeIndex = 0;
  std::int32_t MapIndex = 0, GladeMapIndex = 0, MaxCropIndex = 0;
  CropLevelIndex LastPlayedLevelIndex, LevelIndex;
  CropGladeIndex GladeIndex;
  CropVipIndex LastPlayedVipIndex, VipIndex;
  std::int32_t GladeScreenIndex = -1;
  std::int32_t NumberOfGladeStarts = 0;
  std::int64_t NumberOfCollects = 0, NumberOfAdditional5Cards = 0;
  double LastHarvestTime = 0;
  bool IsAppRated = false;
  Ref<AppRateData> AppRatedData;
  std::int64_t WhatsNewVipPoints = 0, SupportVipExtraPoints = 0, AdditionalVipPoints = 0;
  double LastDailyStreakTime = 0;
  std::int64_t DailyStreakDay = 0, DaysSinceLastSession = 0;
  bool DailyBonus = false;
  // SuperLuckyWheelData isn't among the types declared above, so it comes in through the included
  // headers. Check such names before dropping an include that looks unused.
  Ref<SuperLuckyWheelData> SuperLuckyWheelRestoreData;
  Ref<CropMasterData> CropMasterRestoreData;
  Ref<StarChasePlayerData> StarChasePlayerData;
  Ref<DiceQuestPlayerData> DiceQuestPlayerData;
  std::int64_t EasierLevelCounter = 0;
  bool LastLevelLost = false;
  std::vector<Ref<PlayerCropProperty>> VipPlayed;
  std::vector<Ref<PurchaseData>> PurchaseDataV2;
  double HarvestMultiplier = 1;
  std::int64_t HarvestMultiplierRounds = 0;                         ///< double harvest
  double DoubleHarvestTimeStarttime = 0, DoubleHarvestEndTime = 0;  ///< turbo harvest
  // A flag of its own that nothing in this struct derives from the two times, so code that changes
  // them has to update it as well.
  bool DoubleHarvestTimeActive = false;
  std::int64_t LevelsWonSinceLastPurchase = 0, LevelsWonSinceLastSupportHelpingHand = 0,
               SupportNumberOfHelpingHands = 0, ProgressLevelsLostOnFirstPlaySinceLastWonOnFirstPlay = 0,
               ProgressLevelsNotWonOnFirstTryCounter = 0, ProgressLevelsDrawWinningGames = 0,
               FirstTimeOfferStateCounter = 0;
  double FirstTimeOfferActiveTime = -1, FirstTimeOfferWaitTime = -1;
  std::vector<std::string> ActiveMissionIdentifiers;
  double ZavLockTimestamp = 0;
  std::int64_t ZavCoinsSinceLastLock = 0, ZavTotalCoinsCollected = 0, ZavCollectedCounter = 0;
  bool SecretGoldenCarrotShown = false, WaitingForHarvestClockOnNewMap = false, Teaser1NewLevelsShown = false,
       InvitedTodayWhatsapp = false, InvitedTodayMail = false, InvitedTodayMessenger = false, InvitedTodaySMS = false,
       LikedFacebook = false, OutOfCreditsFirstEvent = false, HasMap1CompletedShown = false,
       FacebookWasLoggedIn = false, FacebookLoginRewardReceived = false;
  std::int64_t NumberOfFacebookRequestsSent = 0;
  double FacebookRequestSentTimestamp = 0;
  std::int64_t NumberOfFacebookRequestsReceived = 0;
  bool ShowNewShopBadge = false;
  Ref<ClubMemberProperty> ClubMember;
  std::string LeagueRegion;
  std::vector<LeagueHistoryProperty> LeagueHistory;
  Ref<LeagueInfoProperty> LeagueInfo;
  Ref<MasterLeagueLuckyWheelProperty> MasterLeagueLuckyWheelInfo;
  Ref<TournamentProperties> TournamentProperties;
  Ref<TournamentResultProperties> TournamentResultProperties;
  std::vector<std::int64_t> UsedFreeCreditsLinkIds;
  Ref<MissionsData> MissionsData;
  Ref<FarmerPassData> FarmerPassData;
  Ref<NarrativeData> NarrativeData;
  std::int64_t LuckyWheelsToShow = 0;
  Ref<PaybackPlayerData> Payback;
  Ref<RecognitionPopupPlayerData> RecognitionPopup;
  Ref<ZezozIzeData> ZezozIzeV2;
  Ref<PiggyPlayerData> Piggy;
  Ref<ChestMiniGamesPlayerData> ChestMiniGames;
  Ref<WinStreakPlayerData> WinStreak;
  Ref<VideoAdPlayerData> VideoAd;
  Ref<LevelCostDiscountData> LevelCostDiscount;
  Ref<HelpingHandAfterPurchaseData> HelpingHandAfterPurchase;
  // FarmHarvestMultiplier starts at 0, unlike HarvestMultiplier, which starts at 1; don't multiply
  // by it before it has been set.
  double FarmHarvestMultiplier = 0, FarmHarvestLastUsedTime = 0;
  Ref<GoldBlastData> GoldBlastData;
};
using IUnmappedPlayerDataPart = UnmappedPlayerDataPart;

// Each of the five parts brings its own DataPart, since the inheritance isn't virtual. Converting
// a PlayerData directly to DataPart is therefore ambiguous and doesn't compile; go through a named
// part, such as WalletDataPart, first. The parts also lie at different offsets within the object,
// so let the compiler convert the pointers and never reinterpret them. Field names must stay
// unique across the parts, as they are all looked up through this one struct.
struct PlayerData : JsonData, CommonDataPart, WalletDataPart, TutorialDataPart, CropDataPart, UnmappedPlayerDataPart {
  static void Describe(Fields<PlayerData>& f);
};

}  // namespace Common
