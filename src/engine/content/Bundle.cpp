/*
 * Reads assets out of bundle files and writes bundles anew with fast packing. Opening checks the
 * head and the list once; afterwards nothing changes _assets and _start. A read finds the asset by
 * key, takes its blocks from _start plus their offset, compares hashes and unpacks them, save for
 * picture pages that are to wait packed. Repacking reads each key the same way and hands the
 * blocks to a BundleWriter.
 */
#include "engine/content/Bundle.h"

#include <fstream>

#include "base/Files.h"
#include "base/Kept.h"
#include "base/Workers.h"
#include "engine/content/BundleFormat.h"
#include "engine/content/PictureDetail.h"
#include "engine/content/PictureMemory.h"
#include "engine/content/WaitingPages.h"

namespace Engine {

static void ReadAt(const OpenFile& file, std::uint64_t offset, std::span<std::uint8_t> to) {
  if (file.ReadAt(offset, to) < to.size()) throw ContentError("The file ends too early.");
}

Ref<Bundle> Bundle::Open(const std::filesystem::path& file) {
  Ref<Bundle> bundle(new Bundle(file));
  try {
    bundle->ReadList();
  } catch (const ContentError&) {
    return nullptr;  // what the caller asked to be told
  }
  return bundle;
}

Bundle::Bundle(std::filesystem::path file) : _file(std::move(file)), _bytes(std::make_shared<OpenFile>(_file)) {}
Bundle::~Bundle() = default;

void Bundle::ReadList() {
  auto facts = _bytes->Facts();
  if (!facts) throw ContentError("It is no file.");
  auto size = std::uint64_t(facts->st_size);
  std::array<std::uint8_t, kBundleHead> head;
  ReadAt(*_bytes, 0, head);
  if (std::memcmp(head.data(), kBundleMark.data(), kBundleMark.size()) != 0) throw ContentError("It is no bundle.");
  ByteReader in(std::span(head).subspan(kBundleMark.size()));
  auto length = in.Get<std::uint64_t>(), hash = in.Get<std::uint64_t>();
  // The head was read in full, so this subtraction doesn't wrap, while a sum with a damaged length
  // could. It must come before the vector, which would ask for that much memory.
  if (length > size - kBundleHead) throw ContentError("The file ends too early.");
  std::vector<std::uint8_t> list(length);
  ReadAt(*_bytes, kBundleHead, list);
  if (HashBytes(list.data(), list.size()) != hash) throw ContentError("The list is damaged.");
  _assets = ReadBundleList(list);
  _start = kBundleHead + length;

  constexpr std::uint64_t kMostGrowth = 1100;  // no packing makes more of a byte
  // ReadBlocks relies on these numbers. Packed is compared first so that the second subtraction
  // can't wrap: with 100 bytes after the list and Packed 30, Offset may be up to 70. Size decides
  // how much memory is asked for, so it must fit Packed: 10 packed bytes may claim up to 12099, as
  // 12099 / 1100 is 10.
  for (auto& asset : _assets) {
    for (auto& block : asset.Blocks) {
      bool isInside = block.Packed <= size - _start && block.Offset <= size - _start - block.Packed;
      bool isSized = block.How == Packing::None ? block.Size == block.Packed : block.Size / kMostGrowth <= block.Packed;
      if (!isInside || !isSized) throw ContentError("The list is damaged.");
    }
  }
  // Find searches by halves and would miss keys in an unsorted list.
  if (!std::ranges::is_sorted(_assets, {}, &BundleAsset::Key)) throw ContentError("The list is damaged.");
}

const BundleAsset* Bundle::Find(std::string_view key) const {
  auto found = std::ranges::lower_bound(_assets, key, {}, [](auto& asset) -> std::string_view { return asset.Key; });
  return found != _assets.end() && found->Key == key ? &*found : nullptr;
}

std::vector<std::string> Bundle::Keys() const {
  std::vector<std::string> keys;
  for (auto& asset : _assets) keys.push_back(asset.Key);
  return keys;
}

static bool DoPagesWait() { return PictureDetail::IsHalf() || DoWholePagesWait(); }

/// Whether the block is a page that its AssetReader unpacks by itself, as it makes it smaller, or that waits packed.
static bool StaysPacked(const BundleAsset& asset, const BundleBlock& block) {
  // The first block is the picture's head, which isn't a page. It is told by its address, so block
  // must be an element of asset.Blocks and no copy.
  return asset.Kind == AssetKind::Image && &block != &asset.Blocks[0] && block.How == Packing::Fast && DoPagesWait();
}

static AssetData ReadBlocks(const Ref<const OpenFile>& file, std::uint64_t start, const BundleAsset& asset) {
  AssetData data{asset.Key, asset.Kind, {}};
  for (auto& block : asset.Blocks) {
    auto packedMemory = PictureMemory(block.Packed);
    std::span packed(packedMemory.get(), block.Packed);
    ReadAt(*file, start + block.Offset, packed);
    bool isStored = block.How == Packing::None;
    if (isStored || StaysPacked(asset, block)) {
      // Unpack compares the hash of the other blocks; these don't get there.
      if (HashBytes(packed.data(), packed.size()) != block.Hash) throw ContentError("The data is damaged.");
      auto& whole = data.Blocks.emplace_back(packed, packedMemory);
      if (isStored) whole.InFile = {file, start + block.Offset, block.Size};
      continue;
    }
    auto memory = PictureMemory(block.Size);
    Unpack(block, packed, memory.get());
    data.Blocks.push_back({{memory.get(), std::size_t(block.Size)}, memory});
  }
  return data;
}

/// Tells files apart whose assets are kept, also from what is later written over them. Empty: nothing of it is kept.
static std::string MarkOfKept(const OpenFile& file) {
  auto facts = file.Facts();
  if (!KeptContent::Since || !facts || facts->st_mtim.tv_sec >= KeptContent::Since) return {};
  std::string mark;
  for (auto part :
       {facts->st_dev, facts->st_ino, std::uint64_t(facts->st_mtim.tv_sec), std::uint64_t(facts->st_mtim.tv_nsec)})
    mark += std::to_string(part) + " ";
  return mark;
}

AssetData Bundle::Read(std::string_view key) const {
  const BundleAsset* asset = Find(key);
  if (!asset) throw ContentError(_file.string() + " has no asset " + std::string(key) + ".");
  auto read = [&] { return ReadBlocks(_bytes, _start, *asset); };
  // One store serves all bundles, so its keys begin with the file's mark. An asset may be held in
  // two forms, unpacked and with its pages packed, and "packed " keeps them apart.
  static Kept<AssetData> kept;
  try {
    auto mark = MarkOfKept(*_bytes);
    return mark.empty() ? read() : kept.Get(mark + (DoPagesWait() ? "packed " : "") + asset->Key, read);
  } catch (const ContentError& e) {
    // The type matters: Catalogue::Run answers a DamagedAsset by mending the bundle, but not the
    // plain ContentError for an absent key.
    throw DamagedAsset(asset->Key + " in " + _file.string() + " can't be read: " + e.what());
  }
}

Task<Ref<void>> Bundle::Make(std::string key, AssetMaker make) {
  if (!Has(key)) co_return nullptr;
  co_return co_await RunOnWorker([&] { return make(Read(key)); });
}

/// The sizes that a picture's pages have when they are unpacked.
static std::vector<std::size_t> SizesOfPages(const AssetData& picture) {
  ByteReader in(picture.Blocks[0].Bytes);
  std::vector<std::size_t> sizes(in.GetCount(2 * 4));
  // Four bytes a pixel: 2048 by 1024 gives 8388608. The cast comes before the product, which might
  // not fit 32 bits.
  for (auto& size : sizes) size = std::size_t(in.Get<std::uint32_t>()) * in.Get<std::uint32_t>() * 4;
  return sizes;
}

static std::vector<PackedBlock> PackBlocks(const AssetData& asset) {
  std::vector<std::size_t> pages;
  if (asset.Kind == AssetKind::Image && !asset.Blocks.empty()) pages = SizesOfPages(asset);
  std::vector<PackedBlock> blocks;
  for (auto& block : asset.Blocks) {
    std::string_view text(reinterpret_cast<const char*>(block.Bytes.data()), block.Bytes.size());
    // Block 0 is the head, so page 0 is block 1. For the head itself this wraps, which the test
    // for empty catches. Read may have left a page packed: one shorter than its pixels is taken
    // over as it is, since packing it again would lose its real size.
    std::size_t page = blocks.size() - 1;
    bool isPacked = !blocks.empty() && page < pages.size() && text.size() < pages[page];
    blocks.push_back(isPacked ? PackedBlock{std::string(text), pages[page], Packing::Fast} : Pack(text, Packing::Fast));
  }
  return blocks;
}

/// Empty when the source is no sound bundle.
static std::string Repacked(const std::filesystem::path& from) {
  auto bundle = Bundle::Open(from);
  if (!bundle) return {};
  BundleWriter writer;
  try {
    for (auto& key : bundle->Keys()) {
      AssetData asset = bundle->Read(key);
      writer.Add(key, asset.Kind, PackBlocks(asset));
    }
  } catch (const ContentError&) {
    return {};
  }
  return writer.Finish();
}

static bool CopyRepacked(const std::filesystem::path& from, const std::filesystem::path& to) {
  static Kept<std::string> kept;
  auto source = KeptContent::Since ? Files::Read(from.string()) : std::nullopt;
  auto packed = kept.Get(source.value_or(""), [&] { return Repacked(from); });
  // This comes before the target is opened, which would empty an existing file.
  if (packed.empty()) return false;
  std::ofstream file(to, std::ios::binary);
  file << packed;
  // Closing writes out what is still buffered, so a full disk shows in the test below.
  file.close();
  if (!file) throw ContentError("can't write " + to.string());
  return true;
}

Task<bool> RepackBundle(std::filesystem::path from, std::filesystem::path to) {
  co_return co_await RunOnWorker([&] { return CopyRepacked(from, to); });
}

}  // namespace Engine
