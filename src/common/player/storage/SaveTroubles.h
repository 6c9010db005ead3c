#pragma once
#include <atomic>
#include <functional>
#include <map>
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
  /// For those who tell the player that something can't be done now: if the disk doesn't take the player's record, that
  /// is the reason, and the player hears of it once more. As nothing may have been written for a while, the record is
  /// written anew to find out.
  void Remind() { _isReminderAsked = true; }
  bool TakeReminder() { return _isReminderAsked.exchange(false); }
  /// The player hears of it again.
  void TellAgain();
  /// The next one that the player hasn't heard of.
  std::optional<SaveTrouble> Take();

  /// The player's record goes first. While the disk doesn't take it no store writes anything else: a prize that counts
  /// as settled in another record would be lost with its payment.
  bool IsPlayerHeldUp() const { return _isPlayerHeldUp; }
  /// True when it has just been written after all: then WriteHeldBack is due.
  bool SetPlayerHeldUp(bool isHeldUp) { return _isPlayerHeldUp.exchange(isHeldUp) && !isHeldUp; }
  /// Lets all stores write what they have held back.
  void WriteHeldBack();
  void AddStore(const void* store, std::function<void()> writeLeftovers);
  void RemoveStore(const void* store);

 private:
  std::atomic<bool> _isPlayerHeldUp = false, _isReminderAsked = false;
  std::recursive_mutex _storesLock;  // on a disk that is nearly full, the player's record may be among what is written
  std::map<const void*, std::function<void()>> _stores;

  std::mutex _lock;
  std::optional<SaveTrouble> _ofStart, _ofWriting;
  bool _isNotSavingKnown = false;
};

}  // namespace Common
