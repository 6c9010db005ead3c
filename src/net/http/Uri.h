#pragma once
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "base/Fields.h"

namespace Http {

std::string ToLowerAscii(std::string_view text);

namespace UriUtil {
/// Escapes all but letters, digits and "-._~". A blank is "%20", in a form "+".
std::string Encode(std::string_view data, bool isFormData = false);
/// Leaves what is no escape sequence as it stands.
std::string Decode(std::string_view data, bool isFormData = false);
/// The arguments that have a name and one value, by their names in lower case.
std::map<std::string, std::string> ParseQueryString(std::string_view query, bool isFormData = false);
bool IsValidUrl(std::string_view url);

/// Both with exactly one "/" between them.
std::string Combine(std::string_view baseUrl, std::string_view path);
/// Logs, errors and events name addresses so, as a query may hold a token.
std::string WithoutQuery(std::string_view url);
/// What stands between the host's "/" and the query.
std::string_view PathOf(std::string_view url);
/// Whether the address names this machine.
bool IsLoopback(std::string_view url);
}  // namespace UriUtil

/// Builds an address with a query, or without a base address the body of a form.
///   UriQueryBuilder(CompleteUrl("page")).AppendArgument("ids", ids).AppendArgument("all", true).Build()
class UriQueryBuilder {
 public:
  explicit UriQueryBuilder(std::string baseUri = {}, bool isFormData = false);

  /// Texts, numbers and enumerations as numbers, "True" and "False". An empty optional adds nothing, a list an argument
  /// for each element.
  template <class T>
  UriQueryBuilder& AppendArgument(std::string_view key, const T& value) {
    if constexpr (std::is_convertible_v<const T&, std::string_view>) {
      AppendText(key, value);
    } else {
      AppendJson(key, ToJson(value));
    }
    return *this;
  }
  template <class T>
  UriQueryBuilder& AppendArgumentIf(bool condition, std::string_view key, const T& value) {
    return condition ? AppendArgument(key, value) : *this;
  }
  const std::string& Build() const { return _text; }
  /// Adds an argument for each member of a record, or for each entry of a map, in their order.
  template <class T>
  static std::string Build(std::string baseUri, const T& request, bool isFormData = false) {
    UriQueryBuilder builder(std::move(baseUri), isFormData);
    builder.AppendMembers(ToJson(request));
    return builder.Build();
  }

 private:
  void AppendText(std::string_view key, std::string_view value);
  void AppendJson(std::string_view key, const std::string& json);
  void AppendValue(std::string_view key, JsonReader& value);
  void AppendMembers(const std::string& json);

  std::string _text;
  std::string_view _separator;
  bool _isFormData;
};

}  // namespace Http
