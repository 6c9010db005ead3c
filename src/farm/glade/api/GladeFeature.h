#pragma once
#include "base/Event.h"
#include "farm/glade/api/RootGladeState.h"
#include "map/hub/api/HubPart.h"

namespace Features::GoldenGlade {

struct IGladeFeatureStatusProvider {
  virtual ~IGladeFeatureStatusProvider() = default;
  virtual bool IsFeatureFlagEnabled() const = 0;
  /// The flag is on, and the first crop that has a pyramid is finished.
  virtual bool IsFeatureAvailable() const = 0;
};

/// Asks the idle map to open the glade. A request that nobody hears is lost.
class GladeEventStateObserver : public Object {
 public:
  Event<const Common::RootGladeStatePayload&> LoadGladeStateOperationCalled;
};

/// The parts of the idle glade. The part that is bound first wins when two answer the same tap.
struct GladeHub {
  using Entry = Hub::HubPart;
};

}  // namespace Features::GoldenGlade
