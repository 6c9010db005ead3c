/*
 * Holds at most one trouble of the start and one of writing, and hands them out one at a time, the
 * start's first. The stores have a lock of their own, so they can report while their held-back
 * records are being written.
 */
#include "common/player/storage/SaveTroubles.h"

#include <algorithm>
#include <utility>

namespace Common {

void SaveTroubles::Report(SaveTrouble trouble) {
  std::lock_guard lock(_lock);
  if (trouble != SaveTrouble::NotSaved) {
    // Compares by the order of the enum: Restored followed by Lost leaves Lost.
    _ofStart = std::max(_ofStart.value_or(trouble), trouble);
    // Unreadable already tells that nothing is saved, so a later NotSaved is kept quiet.
    _isNotSavingKnown |= trouble == SaveTrouble::Unreadable;
  } else if (!std::exchange(_isNotSavingKnown, true)) {
    _ofWriting = trouble;
  }
}

void SaveTroubles::TellAgain() {
  std::lock_guard lock(_lock);
  _ofWriting = SaveTrouble::NotSaved;
}

std::optional<SaveTrouble> SaveTroubles::Take() {
  std::lock_guard lock(_lock);
  return std::exchange(_ofStart ? _ofStart : _ofWriting, std::nullopt);
}

void SaveTroubles::WriteHeldBack() {
  std::lock_guard lock(_storesLock);
  for (auto& [store, writeLeftovers] : _stores) writeLeftovers();
}

void SaveTroubles::AddStore(const void* store, std::function<void()> writeLeftovers) {
  std::lock_guard lock(_storesLock);
  _stores[store] = std::move(writeLeftovers);
}

void SaveTroubles::RemoveStore(const void* store) {
  std::lock_guard lock(_storesLock);
  _stores.erase(store);
}

}  // namespace Common
