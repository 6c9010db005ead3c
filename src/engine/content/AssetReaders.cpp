#include <sndfile.h>

#include "engine/content/BundleFormat.h"
#include "engine/content/PictureDetail.h"

namespace Engine {

static void Expect(const AssetData& asset, AssetKind kind, std::size_t blocks, const char* name) {
  if (asset.Kind != kind) throw ContentError(asset.Key + " is no " + name + ".");
  if (asset.Blocks.size() < blocks) throw ContentError(asset.Key + " is damaged.");
}

Ref<FileData> AssetReader<FileData>::Read(const AssetData& asset) {
  Expect(asset, AssetKind::File, 1, "file");
  auto& [bytes, memory] = asset.Blocks[0];
  return std::make_shared<FileData>(std::string_view(reinterpret_cast<const char*>(bytes.data()), bytes.size()),
                                    memory);
}

Ref<ImageData> AssetReader<ImageData>::Read(const AssetData& asset) {
  Expect(asset, AssetKind::Image, 1, "picture");
  auto image = std::make_shared<ImageData>();
  ByteReader in(asset.Blocks[0].Bytes);
  image->Pages.resize(in.GetCount(2 * 4));
  Expect(asset, AssetKind::Image, 1 + image->Pages.size(), "picture");
  for (std::size_t i = 0; i < image->Pages.size(); ++i) {
    ImagePage& page = image->Pages[i];
    page.Width = in.Get<int>();
    page.Height = in.Get<int>();
    page.Pixels = asset.Blocks[i + 1].Bytes;
    page.Memory = asset.Blocks[i + 1].Memory;
    std::size_t size = page.Width > 0 && page.Height > 0 ? std::size_t(page.Width) * page.Height * 4 : 0;
    constexpr std::size_t kMostGrowth = 256;  // no packing makes more of a byte
    bool isPacked = PictureDetail::IsHalf() && page.Pixels.size() < size && size / kMostGrowth <= page.Pixels.size();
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
    bool isInside = s.Rect.X >= 0 && s.Rect.Y >= 0 && s.Rect.Width >= 0 && s.Rect.Height >= 0 &&
                    s.Rect.Width <= page.Width - s.Rect.X && s.Rect.Height <= page.Height - s.Rect.Y;
    if (!isInside) throw ContentError(asset.Key + " is damaged.");
  }
  return image;
}

namespace {
/// A sound file in memory, as the library reads it.
struct OpenBytes {
  std::span<const std::uint8_t> Bytes;
  sf_count_t At = 0;

  static OpenBytes& Of(void* user) { return *static_cast<OpenBytes*>(user); }
  static sf_count_t Length(void* user) { return sf_count_t(Of(user).Bytes.size()); }
  static sf_count_t Tell(void* user) { return Of(user).At; }
  static sf_count_t Seek(sf_count_t offset, int from, void* user) {
    sf_count_t base = from == SEEK_SET ? 0 : from == SEEK_CUR ? Of(user).At : Length(user);
    return Of(user).At = std::clamp(base + offset, sf_count_t(0), Length(user));
  }
  static sf_count_t Read(void* to, sf_count_t count, void* user) {
    count = std::min(count, Length(user) - Of(user).At);
    std::memcpy(to, Of(user).Bytes.data() + Of(user).At, std::size_t(count));
    Of(user).At += count;
    return count;
  }
};
}  // namespace

static AssetBlock Unpack(std::span<const std::uint8_t> file, int channels) {
  OpenBytes bytes{file};
  SF_VIRTUAL_IO io{OpenBytes::Length, OpenBytes::Seek, OpenBytes::Read, nullptr, OpenBytes::Tell};
  SF_INFO info{};
  std::unique_ptr<SNDFILE, int (*)(SNDFILE*)> sound(sf_open_virtual(&io, SFM_READ, &info, &bytes), sf_close);
  if (!sound || info.channels != channels || info.frames <= 0 || info.frames > sf_count_t(1) << 28) return {};
  auto count = std::size_t(info.frames) * info.channels;
  auto samples = std::make_shared_for_overwrite<std::int16_t[]>(count);
  if (sf_read_short(sound.get(), samples.get(), sf_count_t(count)) != sf_count_t(count)) return {};
  return {{reinterpret_cast<const std::uint8_t*>(samples.get()), count * sizeof(std::int16_t)}, samples};
}

Ref<SoundData> AssetReader<SoundData>::Read(const AssetData& asset) {
  Expect(asset, AssetKind::Sound, 2, "sound");
  auto sound = std::make_shared<SoundData>();
  ByteReader in(asset.Blocks[0].Bytes);
  sound->Rate = in.Get<std::int32_t>();
  sound->Channels = in.Get<std::int32_t>();
  bool isPacked = in.Get<std::uint8_t>() != 0;
  AssetBlock samples = isPacked ? Unpack(asset.Blocks[1].Bytes, sound->Channels) : asset.Blocks[1];
  bool isGood = samples.Memory && sound->Rate > 0 && (sound->Channels == 1 || sound->Channels == 2);
  if (!isGood) throw ContentError(asset.Key + " is damaged.");
  sound->Samples = {reinterpret_cast<const std::int16_t*>(samples.Bytes.data()),
                    samples.Bytes.size() / sizeof(std::int16_t)};
  sound->Memory = samples.Memory;
  return sound;
}

}  // namespace Engine
