#pragma once
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "base/Errors.h"
#include "engine/content/ImageData.h"
#include "engine/content/StoredBytes.h"

namespace Engine {

/// A bundle or an asset that is damaged, missing or of another kind than asked for.
class ContentError : public Error {
  using Error::Error;
};

/// What the content tool makes of a file of content/.
enum class AssetKind : std::uint8_t {
  File,   ///< as it is: templates, configurations, levels, texts, fonts
  Image,  ///< an atlas, or a picture of its own
  Sound,
};

/// Unpacked bytes and what keeps them.
struct AssetBlock {
  std::span<const std::uint8_t> Bytes;
  Ref<const void> Memory;
  StoredBytes InFile = {};  // the same, where a file has them unpacked
};

/// An asset as it comes out of its bundle, before it is made into something.
struct AssetData {
  std::string Key;
  AssetKind Kind = AssetKind::File;
  std::vector<AssetBlock> Blocks;
};

/// A text or any other file.
struct FileData {
  std::string_view Text;
  Ref<const void> Memory;
  std::span<const std::uint8_t> Bytes() const {
    return {reinterpret_cast<const std::uint8_t*>(Text.data()), Text.size()};
  }
};

/// One picture of an atlas: what "Common_Cards[heart]" gives.
struct SpriteData {
  Ref<ImageData> Image;
  const SpriteInfo* Info = nullptr;  // lives in Image
};

/// Effects have samples. Music stays a packed file, in its bundle, while it plays too: see SoundStream.
struct SoundData {
  int Rate = 44100;
  int Channels = 1;
  std::span<const std::int16_t> Samples;  // of a stereo sound: left, right, left, right...
  Ref<const void> Memory;                 // keeps them
  StoredBytes Packed;
  double PackedSeconds = 0;
  bool IsPacked() const { return Packed.Size() > 0; }
  double Seconds() const { return IsPacked() ? PackedSeconds : double(Samples.size()) / Channels / Rate; }
};

/// Makes a T of an asset, on a worker: so only plain data, nothing of the scene or the graphics card. It throws when
/// the asset is of another kind or damaged. Other layers add types with a specialisation of their own.
template <class T>
struct AssetReader;
template <>
struct AssetReader<FileData> {
  static Ref<FileData> Read(const AssetData& asset);
};
template <>
struct AssetReader<ImageData> {
  static Ref<ImageData> Read(const AssetData& asset);
};
template <>
struct AssetReader<SoundData> {
  static Ref<SoundData> Read(const AssetData& asset);
};

using AssetMaker = Ref<void> (*)(const AssetData&);
template <class T>
Ref<void> MakeAsset(const AssetData& asset) {
  return AssetReader<T>::Read(asset);
}

/// A picture file (PNG or JPEG) as an image with one sprite named "". Any thread; throws when it is neither.
Ref<ImageData> DecodePicture(std::span<const std::uint8_t> file);

}  // namespace Engine
