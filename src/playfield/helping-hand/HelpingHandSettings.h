#pragma once
#include <string>

namespace Features::Playfield::Data::HelpingHand {

/// How eagerly drawn stack cards are turned into playable ones. The application has one such object, for the level in
/// play; the presets are assigned to it.
struct HelpingHandSettings {
  int LimitInARow = 0;            ///< draws without a playable card that it takes
  int LimitCardsOnPlayfield = 0;  ///< so many board cards in view at most
  // The chance, in percent: so much for each draw from the limit on, up to the cap.
  int LimitPercentageCap = 0;
  int LimitMultiplicator = 0;
  // The preset's name and number for analytics.
  std::string UsesEasierLevelString;
  int UsesEasierLevelIndex = 0;
  bool operator==(const HelpingHandSettings&) const = default;

  /// Suits the limits to a player who has bought help before.
  void OptimizeHelpingHandLimits();

  static HelpingHandSettings Default() { return {3, 3, 30, 10, "", 0}; }
  static HelpingHandSettings FirstPlusFiveEver() { return {1, 100, 100, 25, "plus_five_first_time_ever", 0}; }
  static HelpingHandSettings LastLevelLostYesterdayHelp(int limitMultiplicator) {
    return {0, 100, 50, limitMultiplicator, "last_level_lost_yesterday_help", 5};
  }
  static HelpingHandSettings TenTimesNotCompletedHelp(int limitMultiplicator) {
    return {0, 100, 50, limitMultiplicator, "ten_times_not_completed_help", 1};
  }
  static HelpingHandSettings SupportHelp(int limitMultiplicator) {
    return {0, 100, limitMultiplicator, limitMultiplicator, "support_help", 3};
  }
  static HelpingHandSettings First100Help() { return {0, 100, 50, 50, "first_100_help", 4}; }
  static HelpingHandSettings PurchaseHelp(int limitMultiplicator) {
    return {0, 100, limitMultiplicator, limitMultiplicator, "purchase_help", 2};
  }
  static HelpingHandSettings PowerUpWildDrop() { return {1, 100, 90, 45, "power_up_wild_drop", 0}; }
  static HelpingHandSettings PowerUpsRemove() { return {1, 100, 90, 30, "power_ups_remove", 0}; }
  static HelpingHandSettings PowerUpWindmill() { return {1, 100, 90, 20, "power_up_windmill", 0}; }
};

}  // namespace Features::Playfield::Data::HelpingHand
