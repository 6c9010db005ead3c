#pragma once
#include <string_view>

#include "base/Event.h"

namespace Common {

/// Which features the server has switched on for this player, by the keys of FeaturesID.
class ISegmentationProvider {
 public:
  virtual ~ISegmentationProvider() = default;
  /// Raised after a refresh that changed something.
  Event<> OnUpdateFeatures;
  virtual bool IsActiveFeature(std::string_view feature) const = 0;
};

}  // namespace Common
