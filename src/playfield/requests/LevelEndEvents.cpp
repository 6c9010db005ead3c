/*
 * Builds the questions put to a player who is about to leave a level, one builder for each kind of
 * loss. The other two start from the win streak question, so both callbacks are stored in one
 * place, then clear its flag and put in their own loss.
 */
#include "playfield/requests/LevelEndEvents.h"

namespace Features::Playfield {

QuestionToExitPlayfieldEvent QuestionToExitPlayfieldEvent::GetWinStreakRequest(Callback requestFinish,
                                                                               Callback requestReturn) {
  QuestionToExitPlayfieldEvent question;
  // EndsLevel tests this callback: if it is empty, the question counts as one where yes leaves at
  // once.
  question._requestFinish = std::move(requestFinish);
  question._requestReturn = std::move(requestReturn);
  question._hasWinStreakReward = true;
  return question;
}

QuestionToExitPlayfieldEvent QuestionToExitPlayfieldEvent::GetRequestWithRewards(Playfield::ResultBoneRewards rewards,
                                                                                 Callback requestFinish,
                                                                                 Callback requestReturn) {
  auto question = GetWinStreakRequest(std::move(requestFinish), std::move(requestReturn));
  // Set by GetWinStreakRequest; left on, the question would also announce a streak reward.
  question._hasWinStreakReward = false;
  question._resultBoneRewards = std::move(rewards);
  return question;
}

QuestionToExitPlayfieldEvent QuestionToExitPlayfieldEvent::GetInterruptedMissionRequest(
    Ref<const Common::RegularMissionDto> mission, Callback requestFinish, Callback requestReturn) {
  auto question = GetWinStreakRequest(std::move(requestFinish), std::move(requestReturn));
  question._hasWinStreakReward = false;
  question._interruptedMission = std::move(mission);
  return question;
}

}  // namespace Features::Playfield
