#pragma once
#include <mutex>
#include <optional>

#include "base/Object.h"

namespace Common {

/// What the player must know about the saved progress. Of those found at the start, a later one is the graver.
enum class SaveTrouble {
  Restored,    ///< the save was damaged; the game goes on from the one before
  Lost,        ///< the save was damaged and no other is usable; the game starts anew
  Unreadable,  ///< the save can't be opened or moved; it stays as it is, so nothing of this run is saved
  NotSaved,    ///< writing failed
};

/// Collects the stores' troubles until the player can be told: the gravest of the start, and the first failed write.
/// Any thread.
class SaveTroubles : public Object {
 public:
  void Report(SaveTrouble trouble);
  /// The next one that the player hasn't heard of.
  std::optional<SaveTrouble> Take();

 private:
  std::mutex _lock;
  std::optional<SaveTrouble> _ofStart, _ofWriting;
  bool _isNotSavingKnown = false;
};

}  // namespace Common
