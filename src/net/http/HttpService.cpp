/*
 * Gives methods their wire names, finds response headers and turns text answers into UTF-8.
 * Decoding finds the content type through the header search, takes the character set from it and
 * lets ICU convert the bytes.
 */
#include "net/http/HttpService.h"

#include <unicode/ucnv.h>
#include <unicode/unistr.h>

#include "net/http/Uri.h"

namespace Http {

const char* NameOf(HttpMethod method) {
  static constexpr const char* kNames[] = {"GET", "POST", "PUT", "DELETE", "PATCH", "OPTIONS"};
  // The names follow the order of the enum; a negative value becomes a huge index and throws too.
  if (size_t(method) < std::size(kNames)) return kNames[size_t(method)];
  throw ArgumentError("Http method " + std::to_string(int(method)) + " not supported.", "method");
}

const std::vector<std::string>* HttpResponse::TryGetHeader(std::string_view name) const {
  const std::vector<std::string>* found = nullptr;
  for (auto& [key, values] : Headers) {
    // Where keys differ only in case, the last in map order wins.
    if (key.size() == name.size() && ToLowerAscii(key) == ToLowerAscii(name)) found = &values;
  }
  return found && !found->empty() ? found : nullptr;
}

// From 'text/html; Charset="UTF-8"; x=1' it gives "utf-8".
static std::string CharsetOf(const std::string& contentType) {
  constexpr std::string_view kParameter = "charset=";
  auto text = ToLowerAscii(contentType);
  auto at = text.find(kParameter);
  if (at == text.npos) return {};
  text.erase(0, at + kParameter.size());
  std::erase(text, '"');
  return text.substr(0, text.find_first_of("; "));
}

void HttpResponse::DecodeText() {
  auto* types = TryGetHeader(Headers::ContentType);
  if (!types) return;
  for (auto& type : *types) {
    auto charset = CharsetOf(type);
    if (charset == "utf-8") return;
    UErrorCode status = U_ZERO_ERROR;
    // An unknown name leaves the bytes alone and lets the next value try.
    if (!ucnv_countAliases(charset.c_str(), &status)) continue;
    icu::UnicodeString text(Content.data(), std::int32_t(Content.size()), charset.c_str());
    if (text.isBogus()) continue;
    // toUTF8String appends, so the old bytes must go first.
    Content.clear();
    text.toUTF8String(Content);
    return;
  }
}

}  // namespace Http
