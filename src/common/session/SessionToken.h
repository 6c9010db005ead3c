#pragma once
#include <string>
#include <string_view>

namespace Common {

/// A claim of a token of three fields, as text; empty where it is missing or the token can't be read. The signature is
/// the server's business and isn't checked.
std::string ClaimOf(std::string_view token, std::string_view claim);

}  // namespace Common
