#pragma once
#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Assets {

// ---- addresses

/// The part before the first ":", in small letters; none when the text isn't an absolute address.
std::optional<std::string> SchemeOf(std::string_view uri);
/// "?name=value&..."; a space becomes "+", every other byte that needs it "%" and two digits.
std::string ToQueryString(const std::vector<std::pair<std::string, std::string>>& arguments);
/// The arguments behind the "?" in their order, decoded. Fails when the text isn't an absolute address.
std::vector<std::pair<std::string, std::string>> ReadQuery(std::string_view uri);

// ---- keys

/// A file by its address.
struct AssetLoaderKey {
  std::string Key;  ///< whose file it is
  std::string Url;
  std::string Hash;         ///< of the wanted version, as it was told; never computed
  bool IgnoreHash = false;  ///< any version on the device will do, and nothing is downloaded
  std::int64_t Priority = 0;

  std::string ToString() const;
  static AssetLoaderKey FromString(std::string_view key);
  bool operator==(const AssetLoaderKey&) const = default;
};

inline constexpr std::string_view kDefaultInstance = "default";

/// An item of an asset of the assets service.
struct AssetServiceKey {
  std::string AssetId, ItemId, Version;
  bool ReadFromCache = false;  ///< the service isn't asked
  std::int64_t Priority = 0;
  std::string InstanceId = std::string(kDefaultInstance);  ///< of the provider; not read back from a text

  std::string ToString() const;
  static AssetServiceKey FromString(std::string_view key);
  /// The priority doesn't count.
  bool operator==(const AssetServiceKey& other) const;

  /// The file of the item: as it may be on the device, and as it is downloaded.
  AssetLoaderKey GetKeyInCache(std::string_view instance) const;
  AssetLoaderKey GetDownloadingKey(std::string url, std::string_view instance) const;

 private:
  std::string GetKey(std::string_view instance) const;
};

}  // namespace Assets
