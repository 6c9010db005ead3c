/*
 * Declares the class that picks the pending lesson and the one that tracks the two easy levels. A
 * lesson asks the provider whether it is due and reports back through SetShown. The monitor
 * follows the streak's events once initialized, and is told of a level's start and end by calls.
 */
#pragma once
#include "base/Disposables.h"
#include "common/player/records/PlayerData.h"
#include "map/scene/api/MapQuestions.h"
#include "map/win-streak/rules/WinStreakFacade.h"

namespace Features::WinStreak {

// None means that no lesson is due; each other value has its entry in the table of stages.
enum class WinStreakTutorialType { None, FirstImpression, AfterFirstWin, CarrotWin, AfterFifthWin };

struct WinStreakTutorialNeeds {
  Ref<IWinStreakStatusProvider> Status;
  Ref<IWinStreakProgressMonitor> Progress;
  Ref<Common::IRepository<Common::ITutorialDataPart>> Tutorials;
  // Of the two classes that share these needs, only the level monitor uses it.
  Ref<StreakRepository> Streak;
};

/// The lessons on the map come in their order, each when a streak stands at its number of carrots.
class WinStreakTutorialDataProvider : public Object {
 public:
  explicit WinStreakTutorialDataProvider(WinStreakTutorialNeeds needs) : _use(std::move(needs)) {}

  WinStreakTutorialType GetPendingTutorialType() const;
  bool IsAnyTutorialAvailable() const { return GetPendingTutorialType() != WinStreakTutorialType::None; }
  void SetShown(WinStreakTutorialType type);

 private:
  WinStreakTutorialNeeds _use;
};

class WinStreakTutorialLevelMonitor : public Object,
                                      public IWinStreakTutorialLevelMonitor,
                                      public Map::IWinStreakLevels,
                                      public Common::IBaseInitialize {
 public:
  explicit WinStreakTutorialLevelMonitor(WinStreakTutorialNeeds needs) : _use(std::move(needs)) {}

  Task<> Initialize() override;
  void ProcessProgress() override;
  void ProcessLevelStart(const Playfield::Data::LevelPropertyBase& levelProperty) override;
  void ProcessLevelEnd(bool wasLevelWin) override;
  bool IsActiveOnMainMap() const override;

 private:
  WinStreakTutorialNeeds _use;
  // Set in Initialize; until then ProcessProgress runs only when called directly.
  Subscription _statusChanges, _carrotChanges;
};

}  // namespace Features::WinStreak
