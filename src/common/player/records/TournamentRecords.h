/*
 * Describes a tournament as the player's data keeps it: rules with triggers and multipliers, the
 * popups still due, the lucky card and the final result. Nested rules hang on Ref members, so a
 * default record has to be checked before following them.
 */
#pragma once
#include "common/data/GameModes.h"
#include "common/data/JsonData.h"
#include "common/player/records/Cards.h"

namespace Common {

// Undefined is -1, so the named triggers count from 0: RemainingStackCard is 0 and LuckyCard is 1.
enum class TournamentTriggerType { Undefined = -1, RemainingStackCard, LuckyCard };

/// The card that brings luck; none at first.
struct TournamentLuckyCard : Features::Playfield::Data::Cards::CardValue {
  // Looks at the face alone; suit and color can hold anything without changing the answer.
  bool IsValid() const { return CardFace != Features::Playfield::Data::Cards::CardFaceType::NONE; }
  static void Describe(Fields<TournamentLuckyCard>& f);
};
struct TriggerConfiguration : JsonData {
  // Empty braces give the value 0, which is RemainingStackCard and not Undefined.
  TournamentTriggerType TriggerType{};
  std::int32_t Points = 0;
  static void Describe(Fields<TriggerConfiguration>& f);
};
struct TournamentScope : JsonData {
  std::vector<GameLevelType> LevelTypes;
  bool Replay = false;
  static void Describe(Fields<TournamentScope>& f);
};
struct TournamentAdditionalData : JsonData {
  Ref<TournamentScope> Scope;
  // Held by value, so an entry is never null; nothing here stops two entries with the same trigger
  // type.
  std::vector<TriggerConfiguration> Triggers;
  // Whole numbers only, one per key.
  std::map<std::string, std::int32_t> ModeMultipliers;
  static void Describe(Fields<TournamentAdditionalData>& f);
};
/// Every tutorial is due until it was shown.
struct TournamentProperties : JsonData {
  bool RemainingCardTutorialRequired = true, GoldenGladeRemainingCardTutorialRequired = true,
       IsRulesPopupRequired = true, IsLeaderboardPopupRequired = true, IsBadgeTutorialRequired = true,
       IsFirstLuckyCardRulePopupTutorial = true, IsFirstLuckyCardLevelTutorial = true;
  Ref<TournamentAdditionalData> AdditionalData;
  double EndTime = 0;
  Ref<TournamentLuckyCard> TournamentLuckyCard;
  bool IsTooltipInfoPopupTutorial = true;
  // Unsigned: taking 1 from 0 would wrap to 4294967295, so test before counting down.
  std::uint32_t OpenTooltipCounter = 0;
  bool IsInfoButtonLeaderboardPopupTutorial = true, IsSelectLuckyCardButtonInfoPopupTutorial = true,
       IsDecoItemTutorialRequired = true;
  static void Describe(Fields<TournamentProperties>& f);
};
struct TournamentResultProperties : JsonData {
  std::int64_t Rank = 0;
  std::string RunId;
  bool ProcessRequired = false;
  static void Describe(Fields<TournamentResultProperties>& f);
};

}  // namespace Common
