#pragma once
#include <cstring>

#include "engine/content/AssetData.h"

namespace Engine {

// A bundle is its mark, the length and the hash of its list, the list, then the blocks of its assets. Assets with equal
// blocks share them. Numbers lie as in memory: little-endian.

inline constexpr std::string_view kBundleMark = "FARMPK01";
inline constexpr std::size_t kBundleHead = 8 + 8 + 8;

enum class Packing : std::uint8_t {
  None,
  Fast,   ///< LZ4: what the game reads from its disk
  Small,  ///< zlib: for downloads
};

struct BundleBlock {
  std::uint64_t Offset = 0, Packed = 0, Size = 0;  // Offset counts from the end of the list
  std::uint64_t Hash = 0;                          // of the packed bytes
  Packing How = Packing::None;
};

struct BundleAsset {
  std::string Key;
  AssetKind Kind = AssetKind::File;
  std::vector<BundleBlock> Blocks;
};

std::uint64_t HashBytes(const void* bytes, std::size_t size);

class ByteWriter {
 public:
  template <class T>
  void Put(const T& value) {
    static_assert(std::is_trivially_copyable_v<T>);
    Bytes.append(reinterpret_cast<const char*>(&value), sizeof value);
  }
  void PutText(std::string_view text) {
    Put(std::uint32_t(text.size()));
    Bytes += text;
  }
  std::string Bytes;
};

/// A bundle or an asset whose bytes aren't those that were packed.
class DamagedAsset : public ContentError {
  using ContentError::ContentError;
};

/// Fails with ContentError where the bytes end too early.
class ByteReader {
 public:
  explicit ByteReader(std::span<const std::uint8_t> bytes) : _left(bytes) {}
  template <class T>
  T Get() {
    static_assert(std::is_trivially_copyable_v<T>);
    T value;
    std::memcpy(&value, Take(sizeof value).data(), sizeof value);
    return value;
  }
  std::string GetText() {
    auto text = Take(Get<std::uint32_t>());
    return {reinterpret_cast<const char*>(text.data()), text.size()};
  }
  /// A count of things that take at least so many bytes each, so that damage can't ask for all memory.
  std::size_t GetCount(std::size_t least) {
    auto count = Get<std::uint32_t>();
    if (count > _left.size() / least) throw ContentError("The data ends too early.");
    return count;
  }

 private:
  std::span<const std::uint8_t> Take(std::size_t size) {
    if (size > _left.size()) throw ContentError("The data ends too early.");
    auto taken = _left.first(size);
    _left = _left.subspan(size);
    return taken;
  }
  std::span<const std::uint8_t> _left;
};

std::vector<BundleAsset> ReadBundleList(std::span<const std::uint8_t> list);
/// Unpacks a block that is packed. Fails with ContentError when its bytes don't give exactly the block.
void Unpack(const BundleBlock& block, std::span<const std::uint8_t> packed, std::uint8_t* to);

/// What stands in an image's first block; the pages follow, one block each.
std::string WriteImageHead(const ImageData& image);
// A sound's first block: rate and channels (int32), and whether the second holds a sound file instead of samples
// (bool).

/// A block as it lies in a file.
struct PackedBlock {
  std::string Bytes;
  std::uint64_t Size = 0;
  Packing How = Packing::None;
};
/// Leaves bytes as they are that hardly get smaller.
PackedBlock Pack(std::string_view bytes, Packing how);
PackedBlock Repack(const PackedBlock& block, Packing how);

/// Puts a bundle together in memory.
class BundleWriter {
 public:
  void Add(std::string key, AssetKind kind, const std::vector<PackedBlock>& blocks);
  /// The whole file. The assets are sorted by key.
  std::string Finish();

 private:
  std::vector<BundleAsset> _assets;
  std::string _blocks;
  std::unordered_map<std::uint64_t, BundleBlock> _known;  // by hash
};

/// What the catalogue says of a bundle.
struct ListedBundle {
  std::string Name;  // of its file
  std::uint64_t Size = 0, Hash = 0;
  std::vector<std::string> Labels, Keys;
};

std::string WriteCatalogue(const std::vector<ListedBundle>& bundles);
std::vector<ListedBundle> ReadCatalogue(std::span<const std::uint8_t> file);

}  // namespace Engine
