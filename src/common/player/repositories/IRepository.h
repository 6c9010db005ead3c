#pragma once
#include <optional>

#include "base/Event.h"
#include "base/Object.h"

namespace Common {

enum class UpdateReasonType {
  None = -1,
  Common,
  Remote,  ///< the server's copy took the record's place
  ResetProgress,
  Restore,
  DecoCurrency,  ///< made by that repository itself
  MissionsUpdate,
  FarmerPassTutorial,
  Cheats,
  FarmV2,  ///< made by that repository itself
  BlackoutMaintenance,
  MultipleTabs,
};
enum class SyncBehaviourType { SyncIfDirty, SyncImmediately };

/// Why a record changed. Without arguments: an ordinary change.
struct RepositoryUpdateReason {
  RepositoryUpdateReason() = default;
  RepositoryUpdateReason(UpdateReasonType type, SyncBehaviourType sync = SyncBehaviourType::SyncIfDirty)
      : Type(type), Sync(sync) {}
  /// The record is deleted and replaced by a fresh one.
  static RepositoryUpdateReason Delete() {
    RepositoryUpdateReason reason(UpdateReasonType::None);
    reason.IsDelete = true;
    return reason;
  }

  std::optional<UpdateReasonType> Type;
  SyncBehaviourType Sync = SyncBehaviourType::SyncIfDirty;  ///< whether the server gets it at once
  bool IsDelete = false;
  bool IsReset = false;  ///< a new player's record took the place of the former one

  /// What was read from the former record no longer holds.
  bool IsReplacement() const { return IsDelete || IsReset || Type == UpdateReasonType::Remote; }
  bool operator==(const RepositoryUpdateReason&) const = default;
};

/// Hands out the one live record of its kind. Code that changes it says so with Update. Main thread only.
template <class T>
class IRepository {
 public:
  virtual ~IRepository() = default;
  Event<const RepositoryUpdateReason&> OnUpdated;
  /// None before it is loaded, and where there is no such record.
  virtual Ref<T> Get() = 0;
  /// Makes this the current record, also when it is a new one.
  virtual void Update(Ref<T> data, RepositoryUpdateReason reason = {}) = 0;
};

/// Update(*_wallet, [](auto& wallet) { wallet.FreeUndo += 1; });
template <class T, class F>
void Update(IRepository<T>& repository, F change, RepositoryUpdateReason reason = {}) {
  auto data = repository.Get();
  change(*data);
  repository.Update(data, reason);
}

}  // namespace Common
