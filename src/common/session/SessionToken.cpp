#include "common/session/SessionToken.h"

#include "base/Base64.h"
#include "base/Json.h"

std::string Common::ClaimOf(std::string_view token, std::string_view claim) {
  auto first = token.find('.'), last = token.rfind('.');
  if (first == last) return {};
  std::string payload(token.substr(first + 1, last - first - 1));
  std::ranges::replace(payload, '-', '+');
  std::ranges::replace(payload, '_', '/');
  payload.append((4 - payload.size() % 4) % 4, '=');
  std::string found;
  try {
    ReadJson(DecodeBase64(payload).value_or(""), [&](JsonReader& claims) {
      claims.Members([&](JsonReader& value, std::string_view name) {
        if (name == claim) found = value.Text();
      });
    });
  } catch (const JsonError&) {
    return {};
  }
  return found;
}
