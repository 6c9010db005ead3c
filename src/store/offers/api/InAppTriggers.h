#pragma once
#include <optional>
#include <string>

#include "base/Fields.h"

namespace Features::Offers {

/// The points of play for which the server keeps messages. Stored by number, sent by name.
enum class InAppsTrigger {
  All,  ///< when queueing: every trigger that has messages; when refreshing: all messages
  Login,
  LevelUp,
  TierUp,
  OnDemand,
  BackToMap,
  Journey,  ///< the message was pushed
  GoldenGladeChestIcons,
  AfterPurchase,
  Resume,
  LoginPiggyIsFull,
  LoginPiggyGoodDeal,
  BackToMapPiggyGoodDeal,
  ResumePiggyIsFull,
  ResumePiggyGoodDeal,
  LoginPiggyNotGoodDeal,
  ResumePiggyNotGoodDeal,
  BackToMapPiggyNotGoodDeal,
  DiceQuestCompletedTask1,
  DiceQuestCompletedTask2,
  DiceQuestCompletedTask3,
  DiceQuestCompletedTask4,
  DiceQuestHaveMoreThan3Dice,
  DiceQuestDidntFinishAnyTaskYet,
  JoinMailingList,
  ClaimRetargetingRewards,
  AfterHarvest,
  SecondLogin,
  FarmOpening,
  StartMemoryGamePromo,
  OpenInapp,  ///< another message's button opens the message
  ConditionalLogin,
  ConditionalBackToMap,
};

enum class InAppCondition { Login, SecondLogin, PiggyIsFull, PiggyIsGoodDeal, PiggyIsNotGoodDeal, BackToMap };

/// The key under which messages are fetched, cached, stored and queued. A trigger without a condition needs no
/// provider: InAppsConditionalTrigger{InAppsTrigger::FarmOpening}.
struct InAppsConditionalTrigger {
  InAppsTrigger Trigger = InAppsTrigger::All;
  std::optional<std::string> Condition = {};

  bool operator==(const InAppsConditionalTrigger&) const = default;
  static void Describe(Fields<InAppsConditionalTrigger>& f);
};

/// A trigger as a feature names it, before its condition is worked out.
struct InAppsTriggerData {
  InAppsTrigger Trigger = InAppsTrigger::All;
  std::optional<InAppCondition> Condition = {};
  bool IsNextLevelTrigger = false;  ///< of LevelUp

  static InAppsTriggerData ConditionalLoginTrigger() {
    return {InAppsTrigger::ConditionalLogin, InAppCondition::Login};
  }
  static InAppsTriggerData ConditionalBackToMapTrigger() {
    return {InAppsTrigger::ConditionalBackToMap, InAppCondition::BackToMap};
  }
  static InAppsTriggerData CurrentLevelUpTrigger() { return {InAppsTrigger::LevelUp}; }
  static InAppsTriggerData NextLevelUpTrigger() { return {InAppsTrigger::LevelUp, {}, true}; }
};

class IInAppsConditionalTriggerProvider {
 public:
  virtual ~IInAppsConditionalTriggerProvider() = default;
  virtual InAppsConditionalTrigger GetConditionalTrigger(const InAppsTriggerData& data) const = 0;
};

/// "ConditionalLogin" becomes "conditionalLogin".
std::string ToLowerCamelCase(std::string text);

}  // namespace Features::Offers
