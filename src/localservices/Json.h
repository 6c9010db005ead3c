#pragma once
#include <nlohmann/json.hpp>

namespace LocalServices {
/// Keeps the order of members: clients show rewards in the order in which they come.
using Json = nlohmann::ordered_json;
}  // namespace LocalServices
