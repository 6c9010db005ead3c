#pragma once
#include <limits>
#include <string_view>
#include <vector>

namespace Common {

namespace FeaturesID {
/// The keys of all flags that the program knows.
std::vector<std::string_view> AllFeatures();
}  // namespace FeaturesID

/// The key of a feature that the segmentation service switches on for a player. It need only exist to be asked for.
/// Each feature's stand in the ...Flags.h of its api/, in the namespace FeaturesID.
class FeatureFlag {
 public:
  explicit FeatureFlag(std::string_view key) : FeatureFlag(kLast, key) {}
  /// The place is that in the request for all flags.
  FeatureFlag(int place, std::string_view key) : _place(place), _key(key), _next(_first) { _first = this; }
  operator std::string_view() const { return _key; }

 private:
  friend std::vector<std::string_view> FeaturesID::AllFeatures();
  static constexpr int kLast = std::numeric_limits<int>::max();
  int _place;
  std::string_view _key;
  const FeatureFlag* _next;
  static constinit inline const FeatureFlag* _first = nullptr;
};

}  // namespace Common
