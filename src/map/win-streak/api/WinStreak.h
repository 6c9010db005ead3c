#pragma once
#include "base/Event.h"
#include "common/data/GameModes.h"
#include "common/player/records/DailyRecords.h"

// While a win streak runs, each won level adds a carrot and a lost or quit one takes all away. The carrots that a level
// starts with bring extra cards into its stack and shorten its streaks.

namespace Features::Playfield::Data {
struct LevelPropertyBase;
}

namespace Features::WinStreak {

namespace WinStreakConstants {
inline constexpr int MinCarrotsAmount = 0, MaxCarrotsAmount = 5;
inline constexpr double SecondsToMakeTimerRed = 18000;
}  // namespace WinStreakConstants

class IWinStreakStatusProvider {
 public:
  virtual ~IWinStreakStatusProvider() = default;
  Event<bool> EventStatusChanged;  ///< whether a streak runs now
  virtual bool IsEventStarted() const = 0;
  virtual Common::WinStreakType WinStreakType() const = 0;
  /// Seconds; 0 when the streak's configuration is no longer the current one.
  virtual double GetTimeToEnd() const = 0;
  /// Whether such a level counts while a streak runs. Levels of the crops behind the player's latest don't.
  virtual bool IsLevelEligible(Common::GameLevelType gameLevelType) const = 0;
};

struct WinStreakRewardsData {
  int CarrotCards = 0;    ///< added to the stack
  int StreakCarrots = 0;  ///< lie in the streak meter
  bool operator==(const WinStreakRewardsData&) const = default;
};

/// How much harder the deal is made in return.
struct WinStreakConstraintsData {
  int IncreasePlayfieldCards = 0, DecreaseCardsInDeck = 0;
  bool operator==(const WinStreakConstraintsData&) const = default;
};

class IWinStreakProgressMonitor {
 public:
  virtual ~IWinStreakProgressMonitor() = default;
  Event<> CarrotsCountUpdated;
  virtual int CarrotsCount() const = 0;
  virtual WinStreakRewardsData CurrentRewards() const = 0;
  virtual WinStreakConstraintsData CurrentConstraints() const = 0;
  virtual void IncreaseCarrots(int carrotsCount) = 0;
  virtual void ResetCarrots() = 0;
};

/// Keeps the flags by which two easy deals take the place of the first two levels of the player's first streak.
class IWinStreakTutorialLevelMonitor {
 public:
  virtual ~IWinStreakTutorialLevelMonitor() = default;
  virtual void ProcessProgress() = 0;
  virtual void ProcessLevelStart(const Playfield::Data::LevelPropertyBase& levelProperty) = 0;
  virtual void ProcessLevelEnd(bool wasLevelWin) = 0;
};

class IWinStreakAnalytics {
 public:
  virtual ~IWinStreakAnalytics() = default;
  virtual void SendTutorialImpressionEvent() = 0;
  virtual void SendImpressionEvent() = 0;
  virtual void SendLobbyClickImpressionEvent() = 0;
  virtual void SendCrmImpressionEvent() = 0;
  virtual void SendQuitLevelPopupEvent() = 0;
  virtual void SendQuitLevelPopupClickImpressionEvent(bool quit) = 0;
};

}  // namespace Features::WinStreak
