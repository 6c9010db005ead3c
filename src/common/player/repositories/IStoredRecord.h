#pragma once
#include "common/player/repositories/IRepository.h"

namespace Common {

/// A repository whose record has a place of its own on the disk.
struct IStoredRecord {
  virtual ~IStoredRecord() = default;
  /// False while the disk doesn't take it.
  virtual bool IsStored() const = 0;
};

/// For the record that remembers a prize from before its claim: while the disk doesn't take it, the server isn't asked
/// for what it hands out only once.
template <class T>
bool TryStore(IRepository<T>& repository) {
  auto* stored = dynamic_cast<IStoredRecord*>(&repository);
  if (!stored || stored->IsStored()) return true;
  repository.Update(repository.Get());
  return stored->IsStored();
}

}  // namespace Common
