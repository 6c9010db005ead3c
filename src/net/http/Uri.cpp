/*
 * Escapes, takes apart and builds addresses and form bodies. The functions that need the host
 * share one helper, which returns a view into the caller's text, so nothing is copied until a
 * result is made. The builder turns each value into JSON first and then walks it, so texts, lists
 * and records all end in the same escaping step.
 */
#include "net/http/Uri.h"

#include <algorithm>
#include <charconv>
#include <ranges>

namespace Http {

std::string ToLowerAscii(std::string_view text) {
  std::string lower(text);
  for (char& c : lower) c = c >= 'A' && c <= 'Z' ? char(c + 32) : c;
  return lower;
}

std::string UriUtil::Encode(std::string_view data, bool isFormData) {
  constexpr std::string_view kDigits = "0123456789ABCDEF", kMarks = "-._~";
  std::string text;
  for (unsigned char c : data) {
    // The check for ASCII keeps a locale from letting other bytes through as letters.
    if ((c < 0x80 && std::isalnum(c)) || kMarks.contains(char(c))) {
      text += char(c);
    } else if (c == ' ' && isFormData) {
      text += '+';
    } else {
      // The byte is unsigned, so 0xC3 gives the digits 12 and 3, thus "%C3"; a signed one would
      // index below zero.
      text += {'%', kDigits[c / 16], kDigits[c % 16]};
    }
  }
  return text;
}

std::string UriUtil::Decode(std::string_view data, bool isFormData) {
  std::string text;
  for (size_t i = 0; i < data.size(); ++i) {
    const char* at = data.data() + i;
    unsigned char byte;
    // Both digits must be there and be hexadecimal. "%4g" stops the parser after one digit and
    // stays as text.
    if (*at == '%' && i + 2 < data.size() && std::from_chars(at + 1, at + 3, byte, 16).ptr == at + 3) {
      text += char(byte);
      i += 2;
    } else {
      text += *at == '+' && isFormData ? ' ' : *at;
    }
  }
  return text;
}

std::map<std::string, std::string> UriUtil::ParseQueryString(std::string_view query, bool isFormData) {
  // A failed find gives the largest size_t, and adding 1 wraps it to 0.
  query.remove_prefix(query.find('?') + 1);  // nothing where there is none
  std::map<std::string, std::string> arguments;
  for (auto argument : std::views::split(query, '&')) {
    std::vector<std::string_view> pieces;
    for (auto piece : std::views::split(argument, '=')) {
      if (!piece.empty()) pieces.emplace_back(piece.begin(), piece.end());
    }
    // Decoding comes after the split, so an escaped "&" or "=" stays inside its value. "a=" and
    // "a=b=c" are dropped, having one and three pieces; of equal names the last wins.
    if (pieces.size() == 2) arguments[ToLowerAscii(Decode(pieces[0], isFormData))] = Decode(pieces[1], isFormData);
  }
  return arguments;
}

/// The host with its port; empty where the address has no scheme.
static std::string_view AuthorityOf(std::string_view url) {
  auto scheme = url.find("://");
  // The empty view still points at the start of the address, which PathOf needs for its pointer
  // arithmetic.
  if (scheme == url.npos || scheme == 0) return url.substr(0, 0);
  url.remove_prefix(scheme + 3);
  return url.substr(0, url.find_first_of("/?#"));
}

bool UriUtil::IsValidUrl(std::string_view url) {
  // Blanks and control characters are refused anywhere in the address; bytes from 0x80 pass
  // because they are compared unsigned.
  return !AuthorityOf(url).empty() && std::ranges::none_of(url, [](unsigned char c) { return c <= ' '; });
}

std::string UriUtil::Combine(std::string_view baseUrl, std::string_view path) {
  while (baseUrl.ends_with('/')) baseUrl.remove_suffix(1);
  while (path.starts_with('/')) path.remove_prefix(1);
  return std::string(baseUrl).append("/").append(path);
}

std::string UriUtil::WithoutQuery(std::string_view url) { return std::string(url.substr(0, url.find_first_of("?#"))); }

std::string_view UriUtil::PathOf(std::string_view url) {
  auto authority = AuthorityOf(url);
  url.remove_prefix(size_t(authority.data() - url.data()) + authority.size());
  while (url.starts_with('/')) url.remove_prefix(1);
  return url.substr(0, url.find_first_of("?#"));
}

bool UriUtil::IsLoopback(std::string_view url) {
  auto authority = AuthorityOf(url);
  if (authority.contains('@')) return false;
  auto host = authority.substr(0, authority.starts_with('[') ? authority.find(']') + 1 : authority.find(':'));
  return host == "127.0.0.1" || host == "localhost" || host == "[::1]";
}

UriQueryBuilder::UriQueryBuilder(std::string baseUri, bool isFormData)
    : _text(std::move(baseUri)), _isFormData(isFormData) {
  // With no base the separator stays empty, so a form body starts with its first key.
  if (!_text.empty()) _separator = _text.contains('?') ? "&" : "?";
}

void UriQueryBuilder::AppendText(std::string_view key, std::string_view value) {
  _text.append(std::exchange(_separator, "&"));
  _text.append(UriUtil::Encode(key, _isFormData)).append("=").append(UriUtil::Encode(value, _isFormData));
}

void UriQueryBuilder::AppendValue(std::string_view key, JsonReader& value) {
  switch (value.Kind()) {
    case JsonKind::Null: return;
    case JsonKind::Bool: return AppendText(key, value.Bool() ? "True" : "False");
    // Each element comes back under the same key: [3,5] for "pageIds" gives "pageIds=3&pageIds=5",
    // and an empty list adds nothing.
    case JsonKind::List: return value.Elements([&](JsonReader& element) { AppendValue(key, element); });
    // A record inside a value becomes one argument that holds its escaped JSON.
    case JsonKind::Object: return AppendText(key, value.Raw());
    default: return AppendText(key, value.Text());
  }
}

void UriQueryBuilder::AppendJson(std::string_view key, const std::string& json) {
  ReadJson(json, [&](JsonReader& value) { AppendValue(key, value); });
}

void UriQueryBuilder::AppendMembers(const std::string& json) {
  ReadJson(json, [&](JsonReader& record) {
    record.Members([&](JsonReader& value, std::string_view name) { AppendValue(std::string(name), value); });
  });
}

}  // namespace Http
