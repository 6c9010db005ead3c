#pragma once

namespace Features::Playfield {
class FinishPlayfieldEvent;
struct RequestPlayfieldStatePayload;

/// What other features do as a level is played: reports, progress of their own. Each feature binds its own. They don't
/// hold the level up: what takes time runs beside it.
struct ILevelListener {
  virtual ~ILevelListener() = default;
  virtual void OnLevelStarting(const RequestPlayfieldStatePayload&) {}  ///< before its deal is made
  virtual void OnLevelFinished(const FinishPlayfieldEvent&) {}          ///< before its last animations
  virtual void OnLevelWon(const FinishPlayfieldEvent&) {}               ///< the next level isn't open yet
  virtual void OnLevelLost(const FinishPlayfieldEvent&) {}
  virtual void OnLevelQuit() {}  ///< left without an end
};

}  // namespace Features::Playfield
