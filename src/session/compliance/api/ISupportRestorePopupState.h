#pragma once

// What the support gives to a player or takes away, as a bonus of the type Restore.
namespace Features::Compliance {

/// Marks the state that shows a restore; the restore has been applied when that state stops.
struct ISupportRestorePopupState {
  virtual ~ISupportRestorePopupState() = default;
};

}  // namespace Features::Compliance
