/*
 * Lists the stored fields of the player record with their JSON keys, and gives access to wallet
 * balances by RewardSkuId. Describe names the fields of all the parts as members of PlayerData, so
 * the parts end up in one flat list. Get and Set both go through WithBalance, which alone knows
 * which field belongs to which kind; the two can't disagree about it. A new kind of balance
 * therefore needs a field in WalletDataPart, a line in Describe and a case in WithBalance.
 */
#include "common/player/records/PlayerData.h"

#include "common/player/records/DailyRecords.h"
#include "common/player/records/GoldBlastRecords.h"
#include "common/player/records/LeagueRecords.h"
#include "common/player/records/MiniGameRecords.h"
#include "common/player/records/MissionRecords.h"
#include "common/player/records/PiggyRecords.h"
#include "common/player/records/SocialRecords.h"
#include "common/player/records/TutorialRecords.h"
#include "common/player/records/VideoAdRecords.h"
#include "common/player/records/WheelRecords.h"

namespace Common {

// The fields are inherited, so &PlayerData::Credits has the type of a pointer to a member of
// WalletDataPart, which C++ converts to one of PlayerData. This flat naming works only while no
// two parts declare the same field name: with a second Credits in another part the expression
// would be ambiguous and wouldn't compile. A field added to a part isn't picked up by itself; it
// needs its own line here.
void PlayerData::Describe(Fields<PlayerData>& f) {
  f("Version", &PlayerData::Version);
  f("AppVersion", &PlayerData::AppVersion, Write::NotNull);
  f("Credits", &PlayerData::Credits);
  f("FirstStartTimestamp", &PlayerData::FirstStartTimestamp);
  f("Timestamp", &PlayerData::Timestamp);
  f("VipPoints", &PlayerData::VipPoints);
  f("Gems", &PlayerData::Gems);
  // The write rule doesn't follow from the C++ type: this text has Write::NotZero, while
  // AppVersion, also a text, has Write::NotNull. The lists differ in the same way, as
  // ActiveMissionIdentifiers and VipPlayed show. Keep the rule of the field itself when you touch
  // a line.
  f("TestGroupValue", &PlayerData::TestGroupValue, Write::NotZero);
  // The keys say Booster where the fields say PowerUp, here, at the six counts further down and at
  // three of the tutorial flags. The key is what stored records contain, so align the field names
  // if you must, but not the keys.
  f("AreBoostersEnabled", &PlayerData::ArePowerUpsEnabled, Write::NotZero);
  f("BoosterEnableThreshold", &PlayerData::PowerUpEnableThreshold, Write::NotZero);
  f("EventStreamThreshold", &PlayerData::EventStreamThreshold, Write::NotZero);
  f("ZavAndBonesGroup", &PlayerData::ZavAndBonesGroup);
  f("LootModeIndex", &PlayerData::LootModeIndex);
  f("MapIndex", &PlayerData::MapIndex);
  f("GladeMapIndex", &PlayerData::GladeMapIndex);
  f("MaxCropIndex", &PlayerData::MaxCropIndex);
  f("LastPlayedLevelIndex", &PlayerData::LastPlayedLevelIndex);
  f("LevelIndex", &PlayerData::LevelIndex);
  f("GladeIndex", &PlayerData::GladeIndex);
  f("LastPlayedVipIndex", &PlayerData::LastPlayedVipIndex);
  f("VipIndex", &PlayerData::VipIndex);
  f("ShowWhatsNewPopup", &PlayerData::ShowWhatsNewPopup, Write::NotZero);
  // Passed without Write::NotZero: the record starts at -1, so 0 is a value of its own and must
  // not be mistaken for an unset one.
  f("GladeScreenIndex", &PlayerData::GladeScreenIndex);
  f("NumberOfGladeStarts", &PlayerData::NumberOfGladeStarts, Write::NotZero);
  f("NumberOfCollects", &PlayerData::NumberOfCollects);
  f("NumberOfAdditional5Cards", &PlayerData::NumberOfAdditional5Cards);
  f("LastHarvestTime", &PlayerData::LastHarvestTime);
  f("IsAppRated", &PlayerData::IsAppRated, Write::NotZero);
  f("AppRatedData", &PlayerData::AppRatedData, Write::NotNull);
  f("WhatsNewVipPoints", &PlayerData::WhatsNewVipPoints, Write::NotZero);
  f("SupportVipExtraPoints", &PlayerData::SupportVipExtraPoints, Write::NotZero);
  f("AdditionalVipPoints", &PlayerData::AdditionalVipPoints, Write::NotZero);
  f("LastDailyStreakTime", &PlayerData::LastDailyStreakTime, Write::NotZero);
  f("DailyStreakDay", &PlayerData::DailyStreakDay, Write::NotZero);
  f("DaysSinceLastSession", &PlayerData::DaysSinceLastSession, Write::NotZero);
  f("DailyBonus", &PlayerData::DailyBonus, Write::NotZero);
  f("SuperLuckyWheelRestoreData", &PlayerData::SuperLuckyWheelRestoreData, Write::NotNull);
  f("CropMasterRestoreData", &PlayerData::CropMasterRestoreData, Write::NotNull);
  f("StarChasePlayerData", &PlayerData::StarChasePlayerData, Write::NotNull);
  f("DiceQuestPlayerData", &PlayerData::DiceQuestPlayerData, Write::NotNull);
  f("EasierLevelCounter", &PlayerData::EasierLevelCounter, Write::NotZero);
  f("LastLevelLost", &PlayerData::LastLevelLost, Write::NotZero);
  // A DirtyList, while VipPlayed on the next line is a plain vector of the same element type, so
  // code written for one container may not fit the other.
  f("CropsPlayed", &PlayerData::CropsPlayed, Write::NotNull);
  f("VipPlayed", &PlayerData::VipPlayed, Write::NotNull);
  f("PurchaseDataV2", &PlayerData::PurchaseDataV2, Write::NotNull);
  f("PurchasesCount", &PlayerData::PurchasesCount);
  f("FreeUndo", &PlayerData::FreeUndo, Write::NotZero);
  f("FreeRounds", &PlayerData::FreeRounds, Write::NotZero);
  f("FreeRoundsMode2", &PlayerData::FreeRoundsMode2, Write::NotZero);
  f("FreeRoundsMode3", &PlayerData::FreeRoundsMode3, Write::NotZero);
  f("FreePlus5", &PlayerData::FreePlus5, Write::NotZero);
  f("FreeWild", &PlayerData::FreeWild, Write::NotZero);
  // The six counts from here on have no write rule, unlike FreeUndo to FreeWild above, which use
  // Write::NotZero.
  f("BoosterRemoveCardsAtStart", &PlayerData::PowerUpRemoveCardsAtStart);
  f("BoosterClearPlayables", &PlayerData::PowerUpClearPlayables);
  f("BoosterWildDrop", &PlayerData::PowerUpWildDrop);
  f("BoosterRemoveCodeBreaker", &PlayerData::PowerUpRemoveCodeBreaker);
  f("BoosterRemoveSuicide", &PlayerData::PowerUpRemoveSuicide);
  f("BoosterRemoveValueChanger", &PlayerData::PowerUpRemoveValueChanger);
  // Both factors start at 1, the neutral value for multiplying, and are passed with no rule. The
  // rounds that go with them start at 0 and have Write::NotZero.
  f("CreditsMultiplierFactor", &PlayerData::CreditsMultiplierFactor);
  f("HarvestMultiplier", &PlayerData::HarvestMultiplier);
  f("CreditsMultiplierRounds", &PlayerData::CreditsMultiplierRounds, Write::NotZero);
  f("HarvestMultiplierRounds", &PlayerData::HarvestMultiplierRounds, Write::NotZero);
  f("DoubleHarvestTimeStarttime", &PlayerData::DoubleHarvestTimeStarttime, Write::NotZero);
  f("DoubleHarvestEndTime", &PlayerData::DoubleHarvestEndTime, Write::NotZero);
  // Memory takes the field without a key, so there is no name under which the JSON could hold it.
  // Don't rely on finding this flag in a stored record; the start and end times above are the ones
  // with keys.
  f.Memory(&PlayerData::DoubleHarvestTimeActive);
  f("LevelsWonSinceLastPurchase", &PlayerData::LevelsWonSinceLastPurchase, Write::NotZero);
  f("LevelsWonSinceLastSupportHelpingHand", &PlayerData::LevelsWonSinceLastSupportHelpingHand, Write::NotZero);
  f("SupportNumberOfHelpingHands", &PlayerData::SupportNumberOfHelpingHands, Write::NotZero);
  f("ProgressLevelsLostOnFirstPlaySinceLastWonOnFirstPlay",
    &PlayerData::ProgressLevelsLostOnFirstPlaySinceLastWonOnFirstPlay, Write::NotZero);
  f("ProgressLevelsNotWonOnFirstTryCounter", &PlayerData::ProgressLevelsNotWonOnFirstTryCounter, Write::NotZero);
  f("ProgressLevelsDrawWinningGames", &PlayerData::ProgressLevelsDrawWinningGames, Write::NotZero);
  f("FirstTimeOfferStateCounter", &PlayerData::FirstTimeOfferStateCounter, Write::NotZero);
  f("FirstTimeOfferActiveTime", &PlayerData::FirstTimeOfferActiveTime, Write::NotZero);
  f("FirstTimeOfferWaitTime", &PlayerData::FirstTimeOfferWaitTime, Write::NotZero);
  f("ActiveMissionIdentifiers", &PlayerData::ActiveMissionIdentifiers, Write::NotZero);
  f("ZavLockTimestamp", &PlayerData::ZavLockTimestamp, Write::NotZero);
  f("ZavCoinsSinceLastLock", &PlayerData::ZavCoinsSinceLastLock, Write::NotZero);
  f("ZavTotalCoinsCollected", &PlayerData::ZavTotalCoinsCollected, Write::NotZero);
  f("ZavCollectedCounter", &PlayerData::ZavCollectedCounter, Write::NotZero);
  f("SecretGoldenCarrotShown", &PlayerData::SecretGoldenCarrotShown, Write::NotZero);
  f("WaitingForHarvestClockOnNewMap", &PlayerData::WaitingForHarvestClockOnNewMap, Write::NotZero);
  f("TutorialWelcomeShown", &PlayerData::TutorialWelcomeShown, Write::NotZero);
  f("TutorialHarvestShown", &PlayerData::TutorialHarvestShown, Write::NotZero);
  f("TutorialLevel5HelpShown", &PlayerData::TutorialLevel5HelpShown, Write::NotZero);
  f("TutorialGladeButtonIntroShown", &PlayerData::TutorialGladeButtonIntroShown, Write::NotZero);
  f("TutorialVipButtonNotPlayableShown", &PlayerData::TutorialVipButtonNotPlayableShown, Write::NotZero);
  f("TutorialVipButtonPlayableShown", &PlayerData::TutorialVipButtonPlayableShown, Write::NotZero);
  f("TutorialVipWorldIntroShown", &PlayerData::TutorialVipWorldIntroShown, Write::NotZero);
  f("TutorialForcedUndoUsed", &PlayerData::TutorialForcedUndoUsed, Write::NotZero);
  f("TutorialStreakPureShown", &PlayerData::TutorialStreakPureShown, Write::NotZero);
  f("TutorialGladeMoreChallengesCounter", &PlayerData::TutorialGladeMoreChallengesCounter, Write::NotZero);
  f("TutorialGladeChallenge1Shown", &PlayerData::TutorialGladeChallenge1Shown, Write::NotZero);
  f("TutorialGladeChallengeFirstGoldShown", &PlayerData::TutorialGladeChallengeFirstGoldShown, Write::NotZero);
  f("TutorialMastersLeagueFirstIntroShown", &PlayerData::TutorialMastersLeagueFirstIntroShown, Write::NotZero);
  f("TutorialBigCardShown", &PlayerData::TutorialBigCardShown, Write::NotZero);
  f("TutorialColorCardShown", &PlayerData::TutorialColorCardShown, Write::NotZero);
  f("TutorialLadderShown", &PlayerData::TutorialLadderShown, Write::NotZero);
  f("TutorialConnectedCardsShown", &PlayerData::TutorialConnectedCardsShown, Write::NotZero);
  f("TutorialWildCardShown", &PlayerData::TutorialWildCardShown, Write::NotZero);
  f("TutorialSquirrelShown", &PlayerData::TutorialSquirrelShown, Write::NotZero);
  f("TutorialMouseShown", &PlayerData::TutorialMouseShown, Write::NotZero);
  f("TutorialZavAndBonesShown", &PlayerData::TutorialZavAndBonesShown, Write::NotZero);
  f("TutorialFrogShown", &PlayerData::TutorialFrogShown, Write::NotZero);
  f("TutorialReflectionShown", &PlayerData::TutorialReflectionShown, Write::NotZero);
  f("TutorialBoosterRemoveCardsAtStartShown", &PlayerData::TutorialPowerUpRemoveCardsAtStartShown, Write::NotZero);
  f("TutorialBoosterClearPlayablesShown", &PlayerData::TutorialPowerUpClearPlayablesShown, Write::NotZero);
  f("TutorialBoosterWildDropShown", &PlayerData::TutorialPowerUpWildDropShown, Write::NotZero);
  f("TutorialBigMeProfileWithInventoryShown", &PlayerData::TutorialBigMeProfileWithInventoryShown, Write::NotZero);
  f("TutorialCropMasterShown", &PlayerData::TutorialCropMasterShown, Write::NotZero);
  f("TutorialZezozIzeShown", &PlayerData::TutorialZezozIzeShown, Write::NotZero);
  f("TutorialSurpriseCardShown", &PlayerData::TutorialSurpriseCardShown, Write::NotZero);
  f("TutorialDiceQuestLevelShown", &PlayerData::TutorialDiceQuestLevelShown, Write::NotZero);
  f("TutorialDiceQuestLobbyShown", &PlayerData::TutorialDiceQuestLobbyShown, Write::NotZero);
  f("Teaser1NewLevelsShown", &PlayerData::Teaser1NewLevelsShown, Write::NotZero);
  f("InvitedTodayWhatsapp", &PlayerData::InvitedTodayWhatsapp, Write::NotZero);
  f("InvitedTodayMail", &PlayerData::InvitedTodayMail, Write::NotZero);
  f("InvitedTodayMessenger", &PlayerData::InvitedTodayMessenger, Write::NotZero);
  f("InvitedTodaySMS", &PlayerData::InvitedTodaySMS, Write::NotZero);
  f("LikedFacebook", &PlayerData::LikedFacebook, Write::NotZero);
  f("OutOfCreditsFirstEvent", &PlayerData::OutOfCreditsFirstEvent, Write::NotZero);
  f("HasMap1CompletedShown", &PlayerData::HasMap1CompletedShown, Write::NotZero);
  f("FacebookWasLoggedIn", &PlayerData::FacebookWasLoggedIn, Write::NotZero);
  f("FacebookLoginRewardReceived", &PlayerData::FacebookLoginRewardReceived, Write::NotZero);
  f("NumberOfFacebookRequestsSent", &PlayerData::NumberOfFacebookRequestsSent, Write::NotZero);
  f("FacebookRequestSentTimestamp", &PlayerData::FacebookRequestSentTimestamp, Write::NotZero);
  f("NumberOfFacebookRequestsReceived", &PlayerData::NumberOfFacebookRequestsReceived, Write::NotZero);
  f("SupportContactedLastTimestamp", &PlayerData::SupportContactedLastTimestamp, Write::NotZero);
  f("ShowNewShopBadge", &PlayerData::ShowNewShopBadge, Write::NotZero);
  f("GDPRVersionAccepted", &PlayerData::GDPRVersionAccepted);
  f("ClubMember", &PlayerData::ClubMember, Write::NotNull);
  f("LeagueRegion", &PlayerData::LeagueRegion, Write::NotZero);
  f("LeagueHistory", &PlayerData::LeagueHistory, Write::NotZero);
  f("LeagueInfo", &PlayerData::LeagueInfo, Write::NotNull);
  f("MasterLeagueLuckyWheelInfo", &PlayerData::MasterLeagueLuckyWheelInfo, Write::NotNull);
  f("TournamentProperties", &PlayerData::TournamentProperties, Write::NotNull);
  f("TournamentResultProperties", &PlayerData::TournamentResultProperties, Write::NotNull);
  f("UsedFreeCreditsLinkIds", &PlayerData::UsedFreeCreditsLinkIds, Write::NotZero);
  // The key carries a version that the field name lacks. FarmerPass below differs too, its field
  // being FarmerPassData.
  f("MissionsV4", &PlayerData::MissionsData, Write::NotNull);
  f("FarmerPass", &PlayerData::FarmerPassData, Write::NotNull);
  f("NarrativeData", &PlayerData::NarrativeData, Write::NotNull);
  f("VerificationCode", &PlayerData::VerificationCode, Write::NotNull);
  f("LuckyWheelsToShow", &PlayerData::LuckyWheelsToShow);
  f("Payback", &PlayerData::Payback, Write::NotNull);
  f("RecognitionPopup", &PlayerData::RecognitionPopup, Write::NotNull);
  f("ZezozIzeV2", &PlayerData::ZezozIzeV2, Write::NotNull);
  f("Piggy", &PlayerData::Piggy, Write::NotNull);
  f("ChestMiniGames", &PlayerData::ChestMiniGames, Write::NotNull);
  f("WinStreak", &PlayerData::WinStreak, Write::NotNull);
  f("VideoAd", &PlayerData::VideoAd, Write::NotNull);
  f("LevelCostDiscount", &PlayerData::LevelCostDiscount, Write::NotNull);
  f("TutorialFlags", &PlayerData::TutorialFlags, Write::NotNull);
  f("HelpingHandAfterPurchase", &PlayerData::HelpingHandAfterPurchase, Write::NotNull);
  // Here the field, not the key, says that this is the legacy progress; the key must stay as it is
  // to match stored records.
  f("MyFarmProgress", &PlayerData::FarmProgressLegacy, Write::NotNull);
  f("FarmHarvestMultiplier", &PlayerData::FarmHarvestMultiplier);
  f("FarmHarvestLastUsedTime", &PlayerData::FarmHarvestLastUsedTime);
  f("GoldBlastData", &PlayerData::GoldBlastData, Write::NotNull);
  f("IsMigratedToTarnu", &PlayerData::IsMigratedToTarnu);
  // These two have no key either, unlike the other tutorial flags, which are listed by name.
  f.Memory(&PlayerData::TutorialWinStreakFirstProgressLevelAvailable);
  f.Memory(&PlayerData::TutorialWinStreakSecondProgressLevelAvailable);
}

namespace {
// Calls with the balance of the kind, which has 64 or 32 bits.
template <class Wallet, class F>
auto WithBalance(Wallet& wallet, RewardSkuId skuId, F call) {
  // The choice is made at run time, but call is compiled for each case with the true type of the
  // field, so it must accept both widths. The return type is plain auto, hence call has to give
  // the same type in every case or this won't compile. Wallet may be const or not: Get passes a
  // const wallet and receives read-only balances, Set a mutable one and receives references that
  // it can assign to.
  switch (skuId) {
    case RewardSkuId::Credits: return call(wallet.Credits);
    case RewardSkuId::FreeWild: return call(wallet.FreeWild);
    case RewardSkuId::VipPoints: return call(wallet.VipPoints);
    case RewardSkuId::FreeUndo: return call(wallet.FreeUndo);
    // Mode 1 is the field without a suffix; FreeRoundsMode2 and FreeRoundsMode3 carry theirs.
    case RewardSkuId::FreeRoundsMode1: return call(wallet.FreeRounds);
    case RewardSkuId::FreePlus5: return call(wallet.FreePlus5);
    // The balance of double credits is the number of rounds left. CreditsMultiplierFactor is a
    // separate field that Get and Set don't touch.
    case RewardSkuId::DoubleCredits: return call(wallet.CreditsMultiplierRounds);
    case RewardSkuId::FreeRoundsMode2: return call(wallet.FreeRoundsMode2);
    case RewardSkuId::FreeRoundsMode3: return call(wallet.FreeRoundsMode3);
    // From this case to PowerUpRemoveBombs the fields have 32 bits, those above have 64. The check
    // in Set matters for these.
    case RewardSkuId::PowerUpRemoveCards: return call(wallet.PowerUpRemoveCardsAtStart);
    case RewardSkuId::PowerUpClearPlayables: return call(wallet.PowerUpClearPlayables);
    case RewardSkuId::PowerUpWildDrop: return call(wallet.PowerUpWildDrop);
    case RewardSkuId::PowerUpRemoveValueChangers: return call(wallet.PowerUpRemoveValueChanger);
    case RewardSkuId::PowerUpRemoveCodeBreakers: return call(wallet.PowerUpRemoveCodeBreaker);
    case RewardSkuId::PowerUpRemoveBombs: return call(wallet.PowerUpRemoveSuicide);
    // Thrown before call runs, so a refused kind leaves the wallet unchanged. An enumerator added
    // to RewardSkuId without a case also ends up here, at run time, as the default keeps compilers
    // from reporting it as unhandled.
    default: throw ArgumentOutOfRange("skuId", ToText(skuId));
  }
}
}  // namespace

// Reads through the same table as Set, so after a successful Set the same kind gives back exactly
// that amount.
std::int64_t WalletDataPart::Get(RewardSkuId skuId) const {
  // The explicit return type is needed: without it the lambda would return 32 bits for the
  // power-ups and 64 for the rest, and WithBalance couldn't deduce one type. Widening to 64 bits
  // loses nothing.
  return WithBalance(*this, skuId, [](auto& balance) -> std::int64_t { return balance; });
}
// Replaces the balance and doesn't add to it: with 200 credits, an amount of 50 leaves 50. To
// grant something, add to the result of Get and pass the sum.
void WalletDataPart::Set(RewardSkuId skuId, std::int64_t amount) {
  // T is the type of the chosen field, std::int64_t or std::int32_t, and the check below adapts to
  // it.
  WithBalance(*this, skuId, [amount]<class T>(T& balance) {
    // Converts to the width of the field and compares with the original. For PowerUpWildDrop,
    // 3000000000 wraps to -1294967296, which differs, so this throws; 2147483647 still passes.
    // With 64 bits the two are equal by nature. It tests the width alone, so a negative amount
    // that fits goes through.
    if (T(amount) != amount) throw OverflowError();
    // Runs only after the check, so an overflow leaves the old balance in place.
    balance = T(amount);
  });
}

}  // namespace Common
