#pragma once
#include <cstdint>
#include <string>
#include <string_view>

// Texts and numbers that the services expect in just this form.

namespace Common {

/// The same on every device and in every run: it is stored with the login.
std::int32_t GetPersistentHash(std::string_view text);
/// "UTC+01:00"
std::string GetTimeZone();
/// "2026-03-02T11:00:00+01:00"
std::string GetLocalTimeWithOffset();

}  // namespace Common
