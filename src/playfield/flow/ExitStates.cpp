/*
 * Builds the stack entry with which a level leaves for the map, the glade or the league. Each
 * class turns the exits of IPlayfieldExitStates into a payload for its own root state, and
 * StateMachineTools::Exit makes the entry a final one. The map and glade classes send their
 * payloads through one helper each, and just the map class looks up what comes next, from the data
 * of the player and the crops.
 */
#include "playfield/flow/ExitStates.h"

#include "base/Errors.h"
#include "common/player/queries/CropQueries.h"

namespace Features::Playfield {

using Common::CropArrayIndex;
using Common::CropLevelIndex;
using Common::GoToMapFlowType;
using Common::RootGladeStatePayload;
using Common::RootMapStatePayload;

static CropLevelIndex AsMapLevel(const CropArrayIndex& index) { return {index.CropIndex, index.Index}; }

StackEntry MainMapPlayfieldExitStates::ExitToMap(const RootMapStatePayload& payload) {
  // The map state takes its payload by shared reference, hence the copy on the heap.
  return StateMachineTools::Exit(_map).WithPayload(std::make_shared<RootMapStatePayload>(payload));
}
StackEntry MainMapPlayfieldExitStates::ExitToPreviousRootState() {
  return ExitToMap(RootMapStatePayload::Entering(GoToMapFlowType::ExitFromPlayfield));
}
StackEntry MainMapPlayfieldExitStates::ExitToRetryPlayLevel(const CropArrayIndex& index, int oldStarsCount) {
  auto level = AsMapLevel(index);
  // The level is both the one left and the one to go to.
  return ExitToMap(RootMapStatePayload::ExitToCurrentMap(level, level, oldStarsCount, GoToMapFlowType::Retry));
}
StackEntry MainMapPlayfieldExitStates::ExitToRetryPlayLevel(const CropArrayIndex& index) {
  // -1 takes the place of the star count that this overload isn't given, as 0 would be a real
  // count.
  return ExitToRetryPlayLevel(index, -1);
}
StackEntry MainMapPlayfieldExitStates::ExitToPlayNextLevel(const CropArrayIndex& index, int oldStarsCount, int) {
  auto level = AsMapLevel(index);
  return ExitToMap(RootMapStatePayload::ExitToCurrentMap(level, Next(level), oldStarsCount, GoToMapFlowType::Next));
}
CropLevelIndex MainMapPlayfieldExitStates::Next(const CropLevelIndex& level) {
  auto next = Common::GetNextIndex(*_player->Get(), level);
  // From level (0, 0) the map goes on to (0, 1) if that is enabled, else back to (0, 0).
  return Common::IsLevelEnabled(*_crops->Get(), next) ? next : level;
}

StackEntry GoldenGladePlayfieldExitStates::ExitToGlade(const RootGladeStatePayload& payload) {
  return StateMachineTools::Exit(_glade).WithPayload(payload);
}
StackEntry GoldenGladePlayfieldExitStates::ExitToPreviousRootState() {
  return ExitToGlade(RootGladeStatePayload::ExitFromPlayfield());
}
// The overload tells the outcome: a star count comes with a win, none with a loss.
StackEntry GoldenGladePlayfieldExitStates::ExitToRetryPlayLevel(const CropArrayIndex& index, int) {
  return ExitToGlade(RootGladeStatePayload::RetryAfterWin({index.CropIndex, index.Index}));
}
StackEntry GoldenGladePlayfieldExitStates::ExitToRetryPlayLevel(const CropArrayIndex& index) {
  return ExitToGlade(RootGladeStatePayload::RetryAfterLose({index.CropIndex, index.Index}));
}
// The glade gets the level just won, not the one after it.
StackEntry GoldenGladePlayfieldExitStates::ExitToPlayNextLevel(const CropArrayIndex& index, int, int) {
  return ExitToGlade(RootGladeStatePayload::ExitFromPlayfieldAfterWin({index.CropIndex, index.Index}));
}

StackEntry MasterLeaguePlayfieldExitStates::ExitToPreviousRootState() {
  return StateMachineTools::Exit(_league).WithPayload(Common::RequestMasterLeaguesStateEvent::FromPlayfield());
}
StackEntry MasterLeaguePlayfieldExitStates::ExitToPlayNextLevel(const CropArrayIndex&, int, int newStarsCount) {
  return StateMachineTools::Exit(_league).WithPayload(
      Common::RequestMasterLeaguesStateEvent::FromPlayfieldWin(newStarsCount));
}
StackEntry MasterLeaguePlayfieldExitStates::ExitToRetryPlayLevel(const CropArrayIndex& index, int) {
  return ExitToRetryPlayLevel(index);
}
StackEntry MasterLeaguePlayfieldExitStates::ExitToRetryPlayLevel(const CropArrayIndex&) {
  throw InvalidOperation("By design because master league has no retry button and retry logic");
}

}  // namespace Features::Playfield
