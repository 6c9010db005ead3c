/*
 * Decides which lesson is due and when the two easy levels are available. The lesson is looked up
 * in a table by the streak's carrots and the stored flags. The monitor works out the two
 * availability fields anew when status or carrots change, and uses a level up when it starts; the
 * end of a game can use up both. Both classes share the tutorials repository, so a flag stored by
 * a lesson counts in the next ProcessProgress.
 */
#include "map/win-streak/lessons/WinStreakTutorialProgress.h"

#include "common/player/records/TutorialRecords.h"
#include "map/data/TutorialLevelData.h"
#include "playfield/data/LevelProperty.h"

namespace Features::WinStreak {
namespace {

struct LessonStage {
  WinStreakTutorialType Type;
  int Carrots;
  bool Common::TutorialFlags::* IsShown;
};

// The order matters: a lesson is due only if the one in the entry before it has been shown.
constexpr LessonStage kLessonStages[] = {
    {WinStreakTutorialType::FirstImpression, 0, &Common::TutorialFlags::TutorialWinStreakFirstImpressionShown},
    {WinStreakTutorialType::AfterFirstWin, 1, &Common::TutorialFlags::TutorialWinStreakAfterFirstWinShown},
    {WinStreakTutorialType::CarrotWin, 4, &Common::TutorialFlags::TutorialWinStreakAfterCarrotWinShown},
    {WinStreakTutorialType::AfterFifthWin, 5, &Common::TutorialFlags::TutorialWinStreakAfterFifthWinShown},
};

}  // namespace

WinStreakTutorialType WinStreakTutorialDataProvider::GetPendingTutorialType() const {
  if (!_use.Status->IsEventStarted()) return WinStreakTutorialType::None;
  auto& flags = *_use.Tutorials->Get()->TutorialFlags;
  bool isFormerShown = true;
  for (auto& stage : kLessonStages) {
    // The count must match exactly. With the first impression stored, AfterFirstWin not yet shown
    // and four carrots, AfterFirstWin doesn't match and also blocks CarrotWin, so the result is
    // None until a streak stands at one carrot again.
    if (isFormerShown && !(flags.*stage.IsShown) && _use.Progress->CarrotsCount() == stage.Carrots) return stage.Type;
    isFormerShown = flags.*stage.IsShown;
  }
  return WinStreakTutorialType::None;
}

void WinStreakTutorialDataProvider::SetShown(WinStreakTutorialType type) {
  // None has no entry in the table, so the type must be one of the four lessons.
  auto flag = std::ranges::find(kLessonStages, type, &LessonStage::Type)->IsShown;
  Update(*_use.Tutorials, [flag](auto& tutorials) { (*tutorials.TutorialFlags).*flag = true; });
}

Task<> WinStreakTutorialLevelMonitor::Initialize() {
  _statusChanges = _use.Status->EventStatusChanged.Subscribe(this, [this](bool) { ProcessProgress(); });
  _carrotChanges = _use.Progress->CarrotsCountUpdated.Subscribe(this, [this] { ProcessProgress(); });
  co_return;
}

void WinStreakTutorialLevelMonitor::ProcessProgress() {
  auto tutorials = _use.Tutorials->Get();
  auto& flags = *tutorials->TutorialFlags;
  bool isStarted = _use.Status->IsEventStarted();
  bool first = isStarted && flags.TutorialWinStreakFirstImpressionShown && !flags.TutorialWinStreakLevel1;
  bool second = isStarted && !flags.TutorialWinStreakLevel2 && _use.Progress->CarrotsCount() == 1;
  // Unchanged values are neither written nor announced.
  if (first == tutorials->TutorialWinStreakFirstProgressLevelAvailable &&
      second == tutorials->TutorialWinStreakSecondProgressLevelAvailable) {
    return;
  }
  Update(*_use.Tutorials, [&](auto& record) {
    record.TutorialWinStreakFirstProgressLevelAvailable = first;
    record.TutorialWinStreakSecondProgressLevelAvailable = second;
  });
  // Raised after the update, so listeners read the new fields.
  LevelTutorialStatusChanged();
}

void WinStreakTutorialLevelMonitor::ProcessLevelStart(const Playfield::Data::LevelPropertyBase& levelProperty) {
  using namespace Map::Data::TutorialWinStreakLevelDataConstants;
  using Common::ITutorialDataPart, Common::TutorialFlags;
  // A level is known by its name and UUID together. The flag and the availability change in one
  // update, and ProcessProgress then arrives at the same false, since it asks for an unused level.
  auto useUp = [&](std::string_view name, std::string_view uuid, bool TutorialFlags::* isUsed,
                   bool ITutorialDataPart::* isAvailable) {
    bool isIt = levelProperty.Name == name && levelProperty.UUID == uuid;
    if (!isIt || (*_use.Tutorials->Get()->TutorialFlags).*isUsed) return;
    Update(*_use.Tutorials, [=](auto& tutorials) {
      tutorials.*isAvailable = false;
      (*tutorials.TutorialFlags).*isUsed = true;
    });
  };
  useUp(WinStreakFirstProgressLevelName, WinStreakFirstProgressLevelUuid, &TutorialFlags::TutorialWinStreakLevel1,
        &ITutorialDataPart::TutorialWinStreakFirstProgressLevelAvailable);
  useUp(WinStreakSecondProgressLevelName, WinStreakSecondProgressLevelUuid, &TutorialFlags::TutorialWinStreakLevel2,
        &ITutorialDataPart::TutorialWinStreakSecondProgressLevelAvailable);
}

void WinStreakTutorialLevelMonitor::ProcessLevelEnd(bool wasLevelWin) {
  // A first game that is won leaves the flags alone, so the second easy level can still come at
  // one carrot. A loss, or the end of a later game, uses up both.
  if (_use.Streak->Get()->WinStreakGameCount > 0 || !wasLevelWin) {
    Update(*_use.Tutorials, [](auto& tutorials) {
      tutorials.TutorialFlags->TutorialWinStreakLevel1 = tutorials.TutorialFlags->TutorialWinStreakLevel2 = true;
    });
  }
  // Counted after the check above, which asks about the games before this one.
  Update(*_use.Streak, [](auto& streak) { ++streak.WinStreakGameCount; });
}

bool WinStreakTutorialLevelMonitor::IsActiveOnMainMap() const {
  return _use.Status->IsEventStarted() && _use.Status->IsLevelEligible(Common::GameLevelType::MainMap);
}

}  // namespace Features::WinStreak
