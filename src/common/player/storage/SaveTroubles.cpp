#include "common/player/storage/SaveTroubles.h"

#include <algorithm>
#include <utility>

namespace Common {

void SaveTroubles::Report(SaveTrouble trouble) {
  std::lock_guard lock(_lock);
  if (trouble != SaveTrouble::NotSaved) {
    _ofStart = std::max(_ofStart.value_or(trouble), trouble);
    _isNotSavingKnown |= trouble == SaveTrouble::Unreadable;
  } else if (!std::exchange(_isNotSavingKnown, true)) {
    _ofWriting = trouble;
  }
}

std::optional<SaveTrouble> SaveTroubles::Take() {
  std::lock_guard lock(_lock);
  return std::exchange(_ofStart ? _ofStart : _ofWriting, std::nullopt);
}

}  // namespace Common
