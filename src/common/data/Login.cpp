#include "common/data/Login.h"

#include <charconv>

#include "base/EnumNames.h"

namespace Common {

std::int32_t Response::ParseStatusCode(const std::string& text, std::int32_t defaultValue) {
  std::int32_t code = 0;
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), code);
  return error == std::errc() && end == text.data() + text.size() ? code : defaultValue;
}

std::string Response::ToString() const { return ToText(Status) + " " + ErrorInfo; }

}  // namespace Common
