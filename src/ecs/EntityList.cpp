/*
 * Closes holes only between walks, as iterators hold places by number.
 */
#include "ecs/EntityList.h"

namespace Common::Ecs {

bool EntityList::CloseHoles() {
  if (_walks) return false;
  std::erase(_members, nullptr);
  _first = 0;
  return true;
}

}  // namespace Common::Ecs
