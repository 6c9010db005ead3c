#pragma once
#include "common/analytics/Event.h"
#include "common/rewards/Transactions.h"

namespace Features::Compliance {

// The parts of a restore as the support writes them. "Add" may be negative; a "Set" of -1 is not given.

struct RestoreBonusMessageText {
  std::string MessageBody;
  bool HideInfoMessage = false;
  static void Describe(Fields<RestoreBonusMessageText>& f);
};

struct RestoreBonusCredits {
  std::int64_t AddCredits = 0, SetCredits = -1;
  static void Describe(Fields<RestoreBonusCredits>& f);
};

struct RestoreBonusTurboHarvest {
  std::int64_t AddTurboHarvest = 0;  ///< hours
  static void Describe(Fields<RestoreBonusTurboHarvest>& f);
};

struct RestoreBonusVip {
  std::int32_t SetPoints = -1, AddPoints = 0;
  static void Describe(Fields<RestoreBonusVip>& f);
};

struct RestoreBonusInGames {
  std::int32_t AddUndos = 0, AddFreeLevels = 0, AddPlus5 = 0, AddWilds = 0;
  static void Describe(Fields<RestoreBonusInGames>& f);
};

struct RestoreBonusBoosters {
  std::int32_t CardsAtStart = 0, ClearPlayables = 0, WildDrop = 0, CodeBreaker = 0, Suicide = 0, ValueChanger = 0;
  static void Describe(Fields<RestoreBonusBoosters>& f);
};

struct RestoreBonusCropMaster {
  std::int32_t AddExtraPicks = 0;
  static void Describe(Fields<RestoreBonusCropMaster>& f);
};

struct RestoreBonusDiceQuest {
  std::int32_t AddExtraDice = 0;
  static void Describe(Fields<RestoreBonusDiceQuest>& f);
};

struct RestoreBonusMyFarm {
  std::int32_t AddGems = 0, SetGems = -1, DecoItemId = 0, DecoCouponId = 0, AddDecoCurrency = 0, SetDecoCurrency = -1;
  static void Describe(Fields<RestoreBonusMyFarm>& f);
};

struct RestoreBonusFarmerPassData {
  std::int32_t AdditionalMissionPoints = 0, MissionPointsTotal = -1, CurrentMilestone = -1;
  bool AddGoldenTicket = false;
  static void Describe(Fields<RestoreBonusFarmerPassData>& f);
};

/// A missing part is one that changes nothing. Parts that this game doesn't act on are not read.
struct RestoreBonusAdditionalData {
  /// Reads the bonus's additional data. Fails with JsonError where a value is of a wrong kind.
  static RestoreBonusAdditionalData Build(const std::map<std::string, JsonText, std::less<>>& additionalData);

  /// The restore puts progress or credits to a value, which the popup says where the support says nothing.
  bool IsDefaultMessageRequired() const { return SetToProgressionLevel != -1 || Credits.SetCredits != -1; }

  RestoreBonusMessageText MessageText;
  RestoreBonusCredits Credits;
  std::optional<RestoreBonusTurboHarvest> TurboHarvest;
  std::int64_t HelpingHandLevels = -1;
  std::int32_t SetToProgressionLevel = -1;
  RestoreBonusVip Vip;
  RestoreBonusInGames InGames;
  RestoreBonusBoosters Boosters;
  RestoreBonusCropMaster CropMaster;
  RestoreBonusDiceQuest DiceQuest;
  RestoreBonusMyFarm MyFarm;
  RestoreBonusFarmerPassData FarmerPassData;
  std::string BatchId;
};

/// A restore, weighed against what the player has.
struct RestoreData {
  std::int64_t BonusId = 0;
  RestoreBonusAdditionalData Data;
  Common::RewardList Rewards;
  std::vector<Ref<Common::IPrice>> Prices;
  Common::RewardList RewardsToShow;  ///< boosters that are taken away stand here with a negative amount

  bool IsReloadRequired() const { return Data.SetToProgressionLevel != -1; }
  const std::string& CustomMessage() const { return Data.MessageText.MessageBody; }
  bool IsPopupHidden() const;
  bool IsAvailableToShow(Common::RewardSkuId kind) const;
};

/// The kinds that fly from the popup to their meters.
inline constexpr Common::RewardSkuId kCustomAnimatedParticles[] = {Common::RewardSkuId::Credits,
                                                                   Common::RewardSkuId::Gems};

/// Adds the fields of "gift_to_many".
EventStream::Event WithRestoreFields(EventStream::Event event, const RestoreData& restore);

}  // namespace Features::Compliance
