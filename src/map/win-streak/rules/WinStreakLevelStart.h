#pragma once
#include "map/level-start/popup/LevelProposalJoints.h"
#include "map/win-streak/api/WinStreak.h"

// What the streak adds to the start of a level that counts for it.

namespace Features::WinStreak {

class WinStreakLevelPreparer : public Object, public LevelProposal::ILevelRequestPreparer {
 public:
  WinStreakLevelPreparer(Ref<IWinStreakStatusProvider> status, Ref<IWinStreakProgressMonitor> progress)
      : _status(std::move(status)), _progress(std::move(progress)) {}
  void Prepare(Playfield::RequestPlayfieldStatePayload& level) override;

 private:
  Ref<IWinStreakStatusProvider> _status;
  Ref<IWinStreakProgressMonitor> _progress;
};

/// The popup with price modes shows the carrots of a timed streak.
class WinStreakProposalPart : public LevelProposal::LevelProposalPart {
 public:
  explicit WinStreakProposalPart(Ref<IWinStreakStatusProvider> status) : _status(std::move(status)) {}

 private:
  Task<> OnInitialize(LevelProposal::ILevelProposalPopup* popup, CancellationToken token) override;
  Task<> Running(CancellationToken) override { return {}; }

  Ref<IWinStreakStatusProvider> _status;
};

}  // namespace Features::WinStreak
