#pragma once
#include <string>
#include <string_view>

namespace Features::Offers {

/// The numbers in a message that only the client knows.
namespace DynamicFieldDataConsts {
inline constexpr auto LevelCost = "LevelCost", MyFarmGrandPrize = "MyFarmGrandPrize";
}

/// Gives one of these numbers as the player reads it.
class IDynamicFieldDataProvider {
 public:
  virtual ~IDynamicFieldDataProvider() = default;
  virtual std::string_view Key() const = 0;
  virtual std::string GetContent(const std::string& key) const = 0;
};

}  // namespace Features::Offers
