#pragma once
#include <string>
#include <vector>

#include "common/data/GameModes.h"

namespace Features::Playfield {

/// What the spin machine in the window of a won level asks of the deco store.
struct IDecoSpinner {
  virtual ~IDecoSpinner() = default;
  /// Both the currency and the store are.
  virtual bool IsAvailable() const = 0;
  /// The amounts on the wheel, in their order; none without a configuration.
  virtual std::vector<int> GetRewards(Common::GamePriceMode mode) const = 0;
  virtual int CollectionId() const = 0;
  virtual std::string GetCurrencyIconKey(int collectionId) const = 0;
};

}  // namespace Features::Playfield
