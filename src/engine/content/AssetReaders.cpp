/*
 * Makes files, pictures and sounds of unpacked asset blocks, and refuses damaged ones with a
 * ContentError. Each reader first has Expect check the kind and the number of blocks; pictures and
 * sounds then read from block 0 what describes the blocks after it. Pixels, texts and samples are
 * not copied but point into the blocks, so the results carry the Memory that keeps those alive.
 */
#include "engine/content/BundleFormat.h"
#include "engine/content/PictureDetail.h"
#include "engine/content/SoundStream.h"
#include "engine/content/WaitingPages.h"

namespace Engine {

static void Expect(const AssetData& asset, AssetKind kind, std::size_t blocks, const char* name) {
  if (asset.Kind != kind) throw ContentError(asset.Key + " is no " + name + ".");
  if (asset.Blocks.size() < blocks) throw ContentError(asset.Key + " is damaged.");
}

Ref<FileData> AssetReader<FileData>::Read(const AssetData& asset) {
  Expect(asset, AssetKind::File, 1, "file");
  auto& [bytes, memory, inFile] = asset.Blocks[0];
  return std::make_shared<FileData>(std::string_view(reinterpret_cast<const char*>(bytes.data()), bytes.size()),
                                    memory);
}

Ref<ImageData> AssetReader<ImageData>::Read(const AssetData& asset) {
  Expect(asset, AssetKind::Image, 1, "picture");
  auto image = std::make_shared<ImageData>();
  ByteReader in(asset.Blocks[0].Bytes);
  image->Pages.resize(in.GetCount(2 * 4));
  // Now that the number of pages is known, this makes sure that Blocks[i + 1] exists for each of
  // them.
  Expect(asset, AssetKind::Image, 1 + image->Pages.size(), "picture");
  for (std::size_t i = 0; i < image->Pages.size(); ++i) {
    ImagePage& page = image->Pages[i];
    page.Width = in.Get<int>();
    page.Height = in.Get<int>();
    page.Pixels = asset.Blocks[i + 1].Bytes;
    page.Memory = asset.Blocks[i + 1].Memory;
    std::size_t size = page.Width > 0 && page.Height > 0 ? std::size_t(page.Width) * page.Height * 4 : 0;
    constexpr std::size_t kMostGrowth = 256;  // no packing makes more of a byte
    // Fewer bytes than the full size pass only as packed pixels, and only down to a 256th: a page
    // of 1024x1024 needs 4194304 bytes, or at least 16384 when packed.
    bool isPacked = page.Pixels.size() < size && size / kMostGrowth <= page.Pixels.size() &&
                    (PictureDetail::IsHalf() || DoWholePagesWait());
    if (size == 0 || (!isPacked && page.Pixels.size() != size)) throw ContentError(asset.Key + " is damaged.");
    PictureDetail::Reduce(page);
  }
  image->Sprites.resize(in.GetCount(4 + 9 * 4 + sizeof(SpriteBorder) + 3 * 4));
  for (auto& s : image->Sprites) {
    s.Name = in.GetText();
    for (int* number :
         {&s.Page, &s.Rect.X, &s.Rect.Y, &s.Rect.Width, &s.Rect.Height, &s.Left, &s.Top, &s.Width, &s.Height}) {
      *number = in.Get<int>();
    }
    s.Border = in.Get<SpriteBorder>();
    for (float* number : {&s.PivotX, &s.PivotY, &s.PixelsPerUnit}) *number = in.Get<float>();
    if (s.Page < 0 || s.Page >= int(image->Pages.size())) throw ContentError(asset.Key + " is damaged.");
    const ImagePage& page = image->Pages[s.Page];
    // Subtracting from the page's size can't overflow as X + Width could. On a page 100 wide, a
    // sprite at X 90 may be 10 wide but not 11.
    bool isInside = s.Rect.X >= 0 && s.Rect.Y >= 0 && s.Rect.Width >= 0 && s.Rect.Height >= 0 &&
                    s.Rect.Width <= page.Width - s.Rect.X && s.Rect.Height <= page.Height - s.Rect.Y;
    if (!isInside) throw ContentError(asset.Key + " is damaged.");
  }
  return image;
}

Ref<SoundData> AssetReader<SoundData>::Read(const AssetData& asset) {
  Expect(asset, AssetKind::Sound, 2, "sound");
  auto sound = std::make_shared<SoundData>();
  ByteReader in(asset.Blocks[0].Bytes);
  sound->Rate = in.Get<std::int32_t>();
  sound->Channels = in.Get<std::int32_t>();
  bool isPacked = in.Get<std::uint8_t>() != 0;
  auto& [bytes, memory, inFile] = asset.Blocks[1];
  if (isPacked) {
    StoredBytes file(bytes, memory);
    SoundStream stream(file);
    bool isAsTold = stream.Channels() == sound->Channels && stream.Rate() == sound->Rate;
    sound->Packed = inFile.Size() > 0 ? inFile : file;
    // A stream that contradicts the header gets a length of 0, which the check below refuses as
    // damaged.
    sound->PackedSeconds = isAsTold ? stream.Seconds() : 0;
  } else {
    sound->Memory = memory;
    sound->Samples = {reinterpret_cast<const std::int16_t*>(bytes.data()), bytes.size() / sizeof(std::int16_t)};
  }
  // Rate and Channels are checked before Seconds, which divides by both. 88200 stereo samples at
  // 44100 last 1 second.
  bool isGood = sound->Rate > 0 && (sound->Channels == 1 || sound->Channels == 2) && sound->Seconds() > 0;
  if (!isGood) throw ContentError(asset.Key + " is damaged.");
  return sound;
}

}  // namespace Engine
