#pragma once
#include <string>
#include <string_view>

#include "base/Fields.h"

namespace Engine {

/// First the layer decides, then the order, then the place in the tree. Depth never does.
struct SortKey {
  int Layer = 0;  ///< its place among the sorting layers
  int Order = 0;
  auto operator<=>(const SortKey&) const = default;
};

/// The named sorting layers, from back to front. "Default" is 0.
namespace SortingLayers {
void Set(std::vector<std::string> backToFront);  ///< "Default" has to be among them
int Find(std::string_view name);                 ///< 0 when there is none
const std::string& NameOf(int layer);
}  // namespace SortingLayers

/// How a sorting layer stands in texts: by its name.
extern const TypeInfo kSortingLayerField;

}  // namespace Engine
