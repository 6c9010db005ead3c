/*
 * Answers for the network and the flags as fallback bindings, one instance of each. The player
 * counts as offline and only DynamicHints is on. Neither class raises its event, so listeners hear
 * of no change from them.
 */
#pragma once
#include "base/Container.h"
#include "common/flags/FeaturesID.h"
#include "common/flags/ISegmentationProvider.h"
#include "common/flags/IUserOnlineStatusProvider.h"

namespace Common {

struct AlwaysOffline : IUserOnlineStatusProvider {
  bool IsOnline() const override { return false; }
};
/// The flags that are on without a server.
struct BuiltInSegmentation : ISegmentationProvider {
  bool IsActiveFeature(std::string_view feature) const override { return feature == FeaturesID::DynamicHints; }
};

inline void InstallFlagsFallbacks(Container& container) {
  container.Bind<AlwaysOffline>().As<IUserOnlineStatusProvider>().Single().Fallback();
  container.Bind<BuiltInSegmentation>().As<ISegmentationProvider>().Single().Fallback();
}

}  // namespace Common
