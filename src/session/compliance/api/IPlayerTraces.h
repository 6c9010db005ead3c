#pragma once

namespace Features::Compliance {

/// What a feature keeps of the player outside the player's record and the stores of records. Everything bound under
/// this is erased when the account has been deleted.
struct IPlayerTraces {
  virtual ~IPlayerTraces() = default;
  virtual void Erase() = 0;
};

}  // namespace Features::Compliance
