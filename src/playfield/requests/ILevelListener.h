#pragma once

namespace Features::Playfield {
class FinishPlayfieldEvent;
struct RequestPlayfieldStatePayload;

/// A feature's reports and counts as a level is played; each feature binds its own. Listeners don't hold the level up:
/// for that there are LevelParts, LevelEndSteps and LevelResultParts.
///
/// A failure in OnLevelStarting fails the start. Later ones are logged, and the level ends as it would have.
struct ILevelListener {
  virtual ~ILevelListener() = default;
  virtual void OnLevelStarting(const RequestPlayfieldStatePayload&) {}  ///< before its deal is made
  virtual void OnLevelShown() {}                                        ///< the player sees it
  virtual void OnLevelFinished(const FinishPlayfieldEvent&) {}          ///< before its last animations
  virtual void OnLevelAbandoned(const FinishPlayfieldEvent& finish) {
    OnLevelFinished(finish);
  }  ///< by a quit question
  virtual void OnLevelWon(const FinishPlayfieldEvent&) {}  ///< the next level isn't open yet
  virtual void OnLevelLost(const FinishPlayfieldEvent&) {}
  virtual void OnLevelQuit() {}  ///< left without an end
};

}  // namespace Features::Playfield
