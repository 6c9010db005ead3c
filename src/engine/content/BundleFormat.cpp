/*
 * Turns bundles and catalogues into bytes and back. Writers and readers mirror each other field by
 * field, so a change to one needs the same change to its partner. Blocks go through Pack into
 * BundleWriter::Add, which lays them end to end, and Finish puts the head and the sorted list
 * before them. On the way back ReadBundleList gives the places and Unpack the content of a packed
 * block.
 */
#include "engine/content/BundleFormat.h"

#define XXH_INLINE_ALL
#include <lz4.h>
#include <lz4hc.h>
#include <xxhash.h>
#include <zlib.h>

namespace Engine {

// Files carry these values and the cache names its files by them: with another function, existing
// bundles and catalogues would count as damaged.
std::uint64_t HashBytes(const void* bytes, std::size_t size) { return XXH3_64bits(bytes, size); }

std::vector<BundleAsset> ReadBundleList(std::span<const std::uint8_t> list) {
  ByteReader in(list);
  std::vector<BundleAsset> assets(in.GetCount(4 + 1 + 4));
  for (auto& asset : assets) {
    asset.Key = in.GetText();
    asset.Kind = in.Get<AssetKind>();
    // A block takes 33 bytes in the list: with 329 left, a count of 10 is refused, as 329 / 33 is
    // 9. Whether offsets lie inside the file is checked by Bundle::ReadList.
    asset.Blocks.resize(in.GetCount(4 * 8 + 1));
    for (auto& block : asset.Blocks) {
      for (auto* number : {&block.Offset, &block.Packed, &block.Size, &block.Hash}) *number = in.Get<std::uint64_t>();
      block.How = in.Get<Packing>();
    }
  }
  return assets;
}

std::string WriteImageHead(const ImageData& image) {
  ByteWriter out;
  // The pages come first because SizesOfPages in Bundle.cpp reads just this beginning of the head.
  out.Put(std::uint32_t(image.Pages.size()));
  for (auto& page : image.Pages) out.Put(page.Width), out.Put(page.Height);
  out.Put(std::uint32_t(image.Sprites.size()));
  for (auto& s : image.Sprites) {
    out.PutText(s.Name);
    for (int number : {s.Page, s.Rect.X, s.Rect.Y, s.Rect.Width, s.Rect.Height, s.Left, s.Top, s.Width, s.Height}) {
      out.Put(number);
    }
    out.Put(s.Border);
    for (float number : {s.PivotX, s.PivotY, s.PixelsPerUnit}) out.Put(number);
  }
  return std::move(out.Bytes);
}

void Unpack(const BundleBlock& block, std::span<const std::uint8_t> packed, std::uint8_t* to) {
  // The caller provides block.Size bytes at to. A block with Packing::None would end in the zlib
  // branch and fail, so callers keep those away.
  bool isGood = packed.size() == block.Packed && HashBytes(packed.data(), packed.size()) == block.Hash;
  if (isGood && block.How == Packing::Fast) {
    isGood = LZ4_decompress_safe(reinterpret_cast<const char*>(packed.data()), reinterpret_cast<char*>(to),
                                 int(packed.size()), int(block.Size)) == int(block.Size);
  } else if (isGood) {
    // It goes in as the room there is and comes out as the bytes written; fewer than promised is
    // damage too.
    uLongf size = block.Size;
    isGood = uncompress(to, &size, packed.data(), packed.size()) == Z_OK && size == block.Size;
  }
  if (!isGood) throw ContentError("The data is damaged.");
}

PackedBlock Pack(std::string_view bytes, Packing how) {
  std::string packed;
  if (how == Packing::Fast) {
    packed.resize(LZ4_compressBound(int(bytes.size())));
    packed.resize(LZ4_compress_HC(bytes.data(), packed.data(), int(bytes.size()), int(packed.size()), 9));
  } else if (how == Packing::Small) {
    uLongf size = compressBound(bytes.size());
    packed.resize(size);
    compress2(reinterpret_cast<Bytef*>(packed.data()), &size, reinterpret_cast<const Bytef*>(bytes.data()),
              bytes.size(), 9);
    packed.resize(size);
  }
  // Of 800 bytes, a packed form of 700 is kept and one of 701 is dropped for the bytes themselves.
  // Empty input also ends up unpacked, since its packed form is longer than nothing.
  if (how == Packing::None || packed.size() > bytes.size() * 7 / 8) {
    return {std::string(bytes), bytes.size(), Packing::None};
  }
  return {std::move(packed), bytes.size(), how};
}

PackedBlock Repack(const PackedBlock& block, Packing how) {
  if (block.How == how || block.How == Packing::None) return block;
  std::string bytes(block.Size, 0);
  // The hash is made from the very bytes at hand, so here Unpack can fail just in the unpacking or
  // on the size.
  BundleBlock place{0, block.Bytes.size(), block.Size, HashBytes(block.Bytes.data(), block.Bytes.size()), block.How};
  std::span packed(reinterpret_cast<const std::uint8_t*>(block.Bytes.data()), block.Bytes.size());
  Unpack(place, packed, reinterpret_cast<std::uint8_t*>(bytes.data()));
  return Pack(bytes, how);
}

void BundleWriter::Add(std::string key, AssetKind kind, const std::vector<PackedBlock>& blocks) {
  BundleAsset asset{std::move(key), kind, {}};
  for (auto& [bytes, size, how] : blocks) {
    // The offset is taken before the bytes are appended. When a 500-byte block at offset 0 comes
    // again, the asset gets the known entry with offset 0, and the next new block starts at 500.
    BundleBlock block{_blocks.size(), bytes.size(), size, HashBytes(bytes.data(), bytes.size()), how};
    auto [known, isNew] = _known.try_emplace(block.Hash, block);
    if (isNew) _blocks += bytes;
    asset.Blocks.push_back(known->second);
  }
  _assets.push_back(std::move(asset));
}

std::string BundleWriter::Finish() {
  // Bundle::ReadList refuses a list that isn't sorted. Offsets count from the list's end, so the
  // order of assets doesn't touch them.
  std::ranges::sort(_assets, {}, &BundleAsset::Key);
  ByteWriter list;
  list.Put(std::uint32_t(_assets.size()));
  for (auto& asset : _assets) {
    list.PutText(asset.Key);
    list.Put(asset.Kind);
    list.Put(std::uint32_t(asset.Blocks.size()));
    for (auto& block : asset.Blocks) {
      for (auto number : {block.Offset, block.Packed, block.Size, block.Hash}) list.Put(number);
      list.Put(block.How);
    }
  }
  ByteWriter file;
  file.Bytes = kBundleMark;
  file.Put(std::uint64_t(list.Bytes.size()));
  file.Put(HashBytes(list.Bytes.data(), list.Bytes.size()));
  return std::move(file.Bytes) + list.Bytes + _blocks;
}

std::string WriteCatalogue(const std::vector<ListedBundle>& bundles) {
  ByteWriter out;
  out.Put(std::uint32_t(bundles.size()));
  for (auto& bundle : bundles) {
    out.PutText(bundle.Name);
    out.Put(bundle.Size);
    out.Put(bundle.Hash);
    for (auto* names : {&bundle.Labels, &bundle.Keys}) {
      out.Put(std::uint32_t(names->size()));
      for (auto& name : *names) out.PutText(name);
    }
  }
  // The hash covers what stands before it; ReadCatalogue cuts these last 8 bytes off before
  // comparing.
  out.Put(HashBytes(out.Bytes.data(), out.Bytes.size()));
  return std::move(out.Bytes);
}

std::vector<ListedBundle> ReadCatalogue(std::span<const std::uint8_t> file) {
  if (file.size() < 8) throw ContentError("The catalogue is damaged.");
  auto list = file.first(file.size() - 8);
  if (ByteReader(file.last(8)).Get<std::uint64_t>() != HashBytes(list.data(), list.size())) {
    throw ContentError("The catalogue is damaged.");
  }
  ByteReader in(list);
  std::vector<ListedBundle> bundles(in.GetCount(4 + 8 + 8 + 4 + 4));
  for (auto& bundle : bundles) {
    bundle.Name = in.GetText();
    bundle.Size = in.Get<std::uint64_t>();
    bundle.Hash = in.Get<std::uint64_t>();
    for (auto* names : {&bundle.Labels, &bundle.Keys}) {
      names->resize(in.GetCount(4));
      for (auto& name : *names) name = in.GetText();
    }
  }
  return bundles;
}

}  // namespace Engine
