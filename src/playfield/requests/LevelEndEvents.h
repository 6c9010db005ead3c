#pragma once
#include <functional>

#include "playfield/data/LevelEndRecords.h"
#include "playfield/requests/PlayfieldRequests.h"

namespace Common {
struct RegularMissionDto;
}

// What the systems of a level tell its states at the end: BubbleEvent(StateMirrorEvent(*this, FinishPlayfieldEvent()))

namespace Features::Playfield {

using ResultBoneRewards = std::vector<Data::SamsTreat::ResultBoneReward>;

/// The level is over. It comes once.
class FinishPlayfieldEvent : public AnonymousControllerEvent {
 public:
  bool IsWon = false;
  bool IsPlayfieldCleared = false;
  bool IsChallengeCompleted = false;  ///< false also where there is none
  Common::FinishType TypeFinish = Common::FinishType::Default;
  int CountStars = 0;  ///< of this play; none when it is lost
  float CountStarPoints = 0;
  bool IsUsedAnyExtraCard = false;
  int CountRemainingCard = 0;  ///< of the stack, when the board was cleared
  Data::FinishLevelStats FinishLevelStats;
  std::optional<Playfield::ResultBoneRewards> ResultBoneRewards;  ///< of a won level
};

/// Asks the player whether to leave the level, and says what would be lost with it.
class QuestionToExitPlayfieldEvent : public AnonymousControllerEvent {
 public:
  using Callback = std::function<void()>;

  /// Nothing is at stake: yes leaves at once.
  static QuestionToExitPlayfieldEvent GetDefault() { return {}; }
  // Yes calls finish, which has to end the level; no calls back.
  static QuestionToExitPlayfieldEvent GetRequestWithRewards(ResultBoneRewards rewards, Callback requestFinish,
                                                            Callback requestReturn);
  static QuestionToExitPlayfieldEvent GetInterruptedMissionRequest(Ref<const Common::RegularMissionDto> mission,
                                                                   Callback requestFinish, Callback requestReturn);
  static QuestionToExitPlayfieldEvent GetWinStreakRequest(Callback requestFinish, Callback requestReturn);

  const Playfield::ResultBoneRewards& ResultBoneRewards() const { return _resultBoneRewards; }
  const Ref<const Common::RegularMissionDto>& InterruptedMission() const { return _interruptedMission; }
  bool HasWinStreakReward() const { return _hasWinStreakReward; }

  /// Yes ends the level, in place of leaving it at once.
  bool EndsLevel() const { return bool(_requestFinish); }
  void TriggerGameFinishEvent() const {
    if (_requestFinish) _requestFinish();
  }
  void TriggerClosingProcess() const {
    if (_requestReturn) _requestReturn();
  }

 private:
  Playfield::ResultBoneRewards _resultBoneRewards;
  Ref<const Common::RegularMissionDto> _interruptedMission;
  Callback _requestFinish, _requestReturn;
  bool _hasWinStreakReward = false;
};

}  // namespace Features::Playfield
