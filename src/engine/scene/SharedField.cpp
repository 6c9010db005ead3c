/*
 * Keeps the one table behind SharedData, made at its first use.
 */
#include "engine/scene/SharedField.h"

namespace Engine {

std::unordered_map<std::string, Weak<void>>& SharedData::Known() {
  static std::unordered_map<std::string, Weak<void>> known;
  return known;
}

}  // namespace Engine
