#pragma once
#include <map>

#include "net/realtime/shared/Address.h"
#include "net/realtime/shared/Texts.h"

namespace Corvane::Http {

/// The cookies of one connection, such as those that keep it on one server. They go back to the host that set them.
class CookieContainer {
 public:
  /// Takes the value of a "Set-Cookie" header.
  void SetCookie(const Uri& from, std::string_view setCookie);
  /// The value of the "Cookie" header; empty without cookies.
  std::string GetCookieHeader(const Uri& to) const;

 private:
  std::map<std::string, OrderedTexts> _byHost;
};

}  // namespace Corvane::Http
