#pragma once
#include <string>

namespace Common {

/// Why a balance changes. Analytics know the sources by these names and numbers.
enum class SkuChangeSource {
  None,
  DailyGoodies,
  TournamentCompleted,
  VIPMilestoneCompleted,
  BubbleBonus,
  LuckyWheel,
  SuperLuckyWheel,
  PaybackPromotions,
  PurchasePowerUp,
  DiceQuestTaskCompleted,
  DiceQuestActivated,
  DiceQuestTile,
  DiceQuest,
  Journey,
  Cheats,
  InLevel,
  FirstFacebookLogin,
  CropCompleted,
  StarChase,
  DynamicGameTheme,
  MiniGame,
  GoldenGladeRowCompleted,
  Harvest,
  ZezozIze,
  FromPlayFieldToTray,
  MissionCompleted,
  PiggyBonus,
  PiggyFreemium,
  RecognitionReward,
  RetargetingReward,
  InAppPurchase,
  MasterLeagueReward,
  MonthlyLeagueReward,
  FarmUnitCompleted,
  FarmEventEnded,
  FarmReward,
  WhatsNew,
  ReengagementBonus,
  Feedback,
  DailyTreasureChest,
  Restore,
  MyFarmMeetTheGems,
  ConfigUpdate,
  Coupon,
  FreeCreditsLink,
  InviteCredits,
  RequestsToReward,
  PopupAddCredits,
  VideoAd,
  Respin,
  Discount,
  Tutorial,
  StarterKit,
  DiceQuestRoll,
  RefundPowerUp,
  InviteFriend,
  BenefitsTiersStarterKit,
  BenefitsTiersConvertPoints,
  DynamicIconEnergyChanged,
  BenefitsArenaMilestoneCompleted,
  NarrativeCollected,
  DecoStore,
  FarmerPassMilestone,
  FarmerPassGoldenTicket,
  FarmerPassFinalMilestone,
  FarmerPassDoorMilestone,
  FarmerPassGoldenTicketActivation,
  FarmerPassReset,
  FarmerPassTutorial,
};

/// Two causes are equal when their sources are.
struct SkuChangeInfo {
  SkuChangeInfo(SkuChangeSource source, std::string sourceUuid = {})
      : Source(source), SourceUuid(std::move(sourceUuid)) {}
  SkuChangeSource Source;
  std::string SourceUuid;  ///< the purchase, mission or event that caused it, where there is one

  bool operator==(const SkuChangeInfo& other) const { return Source == other.Source; }
  std::string GetSkuChangeSourceName() const;
  /// Restored goods were reported when they were first granted.
  bool IsNeedSendGameEventStream() const { return Source != SkuChangeSource::Restore; }
};

std::string ConvertToString(SkuChangeSource source);

}  // namespace Common
