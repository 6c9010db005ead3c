/*
 * Turns keys into addresses with a query and back. Both kinds of key share the helpers for
 * schemes, encoding and arguments, so a text written by ToString can be read by the FromString of
 * its type. The scheme tells AssetManager which provider gets the text, while the arguments carry
 * the fields. A service key also makes the loader keys under which its file is stored, and these
 * must be the same whether the file is looked up or downloaded.
 */
#include "assets/manager/AssetKeys.h"

#include <charconv>

#include "base/Errors.h"
#include "base/Utf8.h"

namespace Assets {

// ---- addresses

std::optional<std::string> SchemeOf(std::string_view uri) {
  auto end = uri.find(':');
  if (end == 0 || end == uri.npos || !std::isalpha(uri[0])) return std::nullopt;
  std::string scheme(uri.substr(0, end));
  for (char& c : scheme) {
    // One foreign character rules out the whole text, so "a/b:c" has no scheme.
    if (!std::isalnum(c) && c != '+' && c != '-' && c != '.') return std::nullopt;
    c = char(std::tolower(c));
  }
  return scheme;
}

static void Encode(std::string& out, std::string_view text) {
  for (unsigned char c : text) {
    // Bytes from 128 up are encoded one by one whatever the locale says. "a b/c" becomes
    // "a+b%2fc".
    if ((c < 128 && std::isalnum(c)) || std::string_view("-_.!*()").contains(char(c))) {
      out += char(c);
    } else if (c == ' ') {
      out += '+';
    } else {
      char bytes[4];
      std::snprintf(bytes, sizeof bytes, "%%%02x", c);
      out += bytes;
    }
  }
}

static std::string Decode(std::string_view text) {
  std::string out;
  for (size_t i = 0; i < text.size(); ++i) {
    unsigned byte = 0;
    auto* digits = text.data() + i + 1;
    // Both characters must be hex digits and lie inside the text. A percent sign without them
    // stays as it is: "5%" and "%4z" come out unchanged.
    if (text[i] == '%' && i + 2 < text.size() && std::from_chars(digits, digits + 2, byte, 16).ptr == digits + 2) {
      out += char(byte);
      i += 2;
    } else {
      out += text[i] == '+' ? ' ' : text[i];
    }
  }
  return out;
}

std::string ToQueryString(const std::vector<std::pair<std::string, std::string>>& arguments) {
  std::string query;
  for (auto& [name, value] : arguments) {
    query += query.empty() ? '?' : '&';
    Encode(query, name);
    query += '=';
    Encode(query, value);
  }
  return query.empty() ? "?" : query;
}

std::vector<std::pair<std::string, std::string>> ReadQuery(std::string_view uri) {
  if (!SchemeOf(uri)) throw ArgumentError("This is no absolute address: " + std::string(uri), "key");
  std::vector<std::pair<std::string, std::string>> arguments;
  auto begin = uri.find('?');
  auto query = begin == uri.npos ? "" : uri.substr(begin + 1);
  // A fragment behind the query doesn't belong to the last value.
  query = query.substr(0, query.find('#'));
  // Splitting comes before decoding, so an encoded "&" or "=" stays part of its value.
  for (auto part : query | std::views::split('&')) {
    std::string_view pair(part);
    // The first "=" divides: "a=b=c" is "a" with "b=c", and "a" alone has an empty value. The
    // bounds keep the second substr inside the text when there is no "=".
    auto equals = std::min(pair.find('='), pair.size());
    if (!pair.empty())
      arguments.emplace_back(Decode(pair.substr(0, equals)), Decode(pair.substr(std::min(equals + 1, pair.size()))));
  }
  return arguments;
}

using Arguments = std::vector<std::pair<std::string, std::string>>;

/// The values of that name in any letters, joined with commas.
static std::string Find(const Arguments& arguments, std::string_view name) {
  std::string found;
  for (auto& [each, value] : arguments) {
    // Just the argument's letters are lowered, so the name asked for must be in small letters
    // already.
    bool isSame = std::ranges::equal(each, name, [](char a, char b) { return std::tolower(a) == b; });
    if (isSame) found += (found.empty() ? "" : ",") + value;
  }
  return found;
}

// Accepts blanks around the number and a plus sign, which from_chars would refuse. " +5 " gives 5;
// "5x", an empty text and a number beyond 64 bits give none.
static std::optional<std::int64_t> ReadInteger(std::string_view text) {
  auto isBlank = [](char c) { return std::isspace(c); };
  while (!text.empty() && isBlank(text.front())) text.remove_prefix(1);
  while (!text.empty() && isBlank(text.back())) text.remove_suffix(1);
  if (text.starts_with('+')) text.remove_prefix(1);
  std::int64_t value;
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
  return error == std::errc() && end == text.data() + text.size() ? std::optional(value) : std::nullopt;
}

// ---- keys

std::string AssetLoaderKey::ToString() const {
  return "assetloader://asset-loader" + ToQueryString({{"url", Url},
                                                       {"key", Key},
                                                       {"priority", std::to_string(Priority)},
                                                       {"hash", Hash},
                                                       {"ignore-hash", IgnoreHash ? "1" : "0"}});
}

AssetLoaderKey AssetLoaderKey::FromString(std::string_view key) {
  auto query = ReadQuery(key);
  auto priority = ReadInteger(Find(query, "priority"));
  // A missing priority fails too, since Find then gives an empty text.
  if (!priority) throw ArgumentError("priority has incorrect format, expecting Long value", "key");
  // Compares whole pairs, so a repeated argument still counts, where Find would give "1,1". The
  // name must be in small letters here.
  bool ignoresHash = std::ranges::count(query, std::pair<std::string, std::string>("ignore-hash", "1")) > 0;
  return {Find(query, "key"), Find(query, "url"), Find(query, "hash"), ignoresHash, *priority};
}

std::string AssetServiceKey::ToString() const {
  std::string scheme = "assetsservice";
  // A blank instance counts as the default one and adds nothing to the scheme; "eu" gives
  // "assetsservice-eu".
  bool isDefault = InstanceId == kDefaultInstance || IsBlank(InstanceId);
  if (!isDefault) scheme += "-" + InstanceId;
  return scheme + "://assets-service" +
         ToQueryString({{"assetid", AssetId},
                        {"itemid", ItemId},
                        {"version", Version},
                        {"priority", std::to_string(Priority)},
                        {"read-from-cache", ReadFromCache ? "1" : "0"}});
}

// Unlike a loader key, this one takes a missing or unreadable priority as 0.
AssetServiceKey AssetServiceKey::FromString(std::string_view key) {
  auto query = ReadQuery(key);
  return {Find(query, "assetid"), Find(query, "itemid"), Find(query, "version"), Find(query, "read-from-cache") == "1",
          ReadInteger(Find(query, "priority")).value_or(0)};
}

bool AssetServiceKey::operator==(const AssetServiceKey& other) const {
  return AssetId == other.AssetId && ItemId == other.ItemId && Version == other.Version &&
         ReadFromCache == other.ReadFromCache && InstanceId == other.InstanceId;
}

std::string AssetServiceKey::GetKey(std::string_view instance) const {
  // Asset "12", item "3" and version "4" of "default" give "default-12-3-4". Since the version is
  // in the name, a new version gets a file of its own.
  return std::string(instance) + "-" + AssetId + "-" + ItemId + "-" + Version;
}

AssetLoaderKey AssetServiceKey::GetKeyInCache(std::string_view instance) const {
  // There is no address to load from, so the hash must be ignored: the provider then reports a
  // missing file instead of trying a download.
  return {.Key = GetKey(instance), .IgnoreHash = true};
}

AssetLoaderKey AssetServiceKey::GetDownloadingKey(std::string url, std::string_view instance) const {
  // With ReadFromCache the address is carried along, but the loader provider won't download from
  // it.
  return {.Key = GetKey(instance), .Url = std::move(url), .IgnoreHash = ReadFromCache};
}

}  // namespace Assets
