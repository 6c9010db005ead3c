#pragma once
#include "base/Cancellation.h"
#include "base/Log.h"
#include "base/Task.h"

namespace Features::Playfield {

/// Waits for a part of a show that the level waits for without a limit. The show goes on whatever becomes of the part:
/// only the end of the level's world stops it.
inline Task<> PlayPart(Task<> part, CancellationToken level) {
  try {
    co_await std::move(part);
  } catch (const OperationCanceled&) {  // something that the part moves has gone
  } catch (...) {
    GetLogger("Playfield")->Error("A part of the level's show has failed", std::current_exception());
  }
  level.ThrowIfCancelled();
}

}  // namespace Features::Playfield
