/*
 * Stores cookies by host and joins those of the requested host into one header value. An item
 * "Max-Age=0" removes the cookie, and the other attributes have no effect.
 */
#include "net/realtime/http/CookieContainer.h"

#include <algorithm>

namespace Corvane::Http {

void CookieContainer::SetCookie(const Uri& from, std::string_view setCookie) {
  auto items = Split(setCookie, ";");
  auto pair = Trim(items.front());
  auto mark = pair.find('=');
  // Ignores a pair without a name, and one with a line break, which would otherwise end up inside
  // the request header.
  if (mark == pair.npos || mark == 0 || pair.find_first_of("\r\n") != pair.npos) return;
  auto isEnded = [](std::string_view item) { return EqualsIgnoringCase(Trim(item), "Max-Age=0"); };
  if (std::any_of(items.begin() + 1, items.end(), isEnded)) {
    _byHost[from.Host].Remove(pair.substr(0, mark));
  } else {
    // Splits at the first equals sign: "id=a=b; Path=/" stores "a=b" under "id".
    _byHost[from.Host].Set(std::string(pair.substr(0, mark)), std::string(pair.substr(mark + 1)));
  }
}

std::string CookieContainer::GetCookieHeader(const Uri& to) const {
  std::vector<std::string> pairs;
  if (auto found = _byHost.find(to.Host); found != _byHost.end()) {
    for (auto& [name, value] : found->second) pairs.push_back(name + "=" + value);
  }
  return Join(pairs, "; ");
}

}  // namespace Corvane::Http
