/*
 * Turns the bytes of a PNG or JPEG file into an image of one page with one sprite that covers it.
 * DecodePicture picks the decoder by the signature; both return RGBA, or an empty block that it
 * turns into a ContentError.
 */
#include <png.h>
#include <turbojpeg.h>

#include "engine/content/AssetData.h"

namespace Engine {

// Checked before memory is taken, which limits a picture to 8192 * 8192 * 4 bytes, 256 MiB.
static constexpr int kLongestSide = 8192;  // pixels; no graphics card that we know of takes more

// RGBA with its size, or nothing.
static AssetBlock DecodePng(std::span<const std::uint8_t> file, int& width, int& height) {
  png_image png{};
  png.version = PNG_IMAGE_VERSION;
  if (!png_image_begin_read_from_memory(&png, file.data(), file.size())) return {};
  if (png.width > kLongestSide || png.height > kLongestSide) {
    // Only finishing the read would free this otherwise.
    png_image_free(&png);
    return {};
  }
  png.format = PNG_FORMAT_RGBA;
  width = int(png.width);
  height = int(png.height);
  // Depends on the format, so that has to be set before.
  std::size_t size = PNG_IMAGE_SIZE(png);
  auto pixels = std::make_shared_for_overwrite<std::uint8_t[]>(size);
  if (!png_image_finish_read(&png, nullptr, pixels.get(), 0, nullptr)) return {};
  for (std::uint8_t* at = pixels.get(); at != pixels.get() + size; at += 4) {
    // Adding 127 rounds to the nearest: 99 at alpha 200 gives 19927 / 255 = 78, not 77.
    for (int c = 0; c < 3; ++c) at[c] = std::uint8_t((at[c] * at[3] + 127) / 255);
  }
  return {{pixels.get(), size}, pixels};
}

static AssetBlock DecodeJpeg(std::span<const std::uint8_t> file, int& width, int& height) {
  std::unique_ptr<void, int (*)(void*)> reader(tjInitDecompress(), tjDestroy);
  int sampling, colors;
  if (tjDecompressHeader3(reader.get(), file.data(), file.size(), &width, &height, &sampling, &colors) != 0) return {};
  if (width > kLongestSide || height > kLongestSide) return {};
  std::size_t size = std::size_t(width) * height * 4;
  auto pixels = std::make_shared_for_overwrite<std::uint8_t[]>(size);
  // Alpha is filled with 255, so the colours need no multiplying.
  int failed = tjDecompress2(reader.get(), file.data(), file.size(), pixels.get(), width, 0, height, TJPF_RGBA, 0);
  // After a mere warning the picture is kept.
  if (failed && tjGetErrorCode(reader.get()) == TJERR_FATAL) return {};
  return {{pixels.get(), size}, pixels};
}

Ref<ImageData> DecodePicture(std::span<const std::uint8_t> file) {
  int width = 0, height = 0;
  // Anything without the PNG signature is tried as JPEG.
  bool isPng = file.size() > 8 && png_sig_cmp(file.data(), 0, 8) == 0;
  AssetBlock pixels = isPng ? DecodePng(file, width, height) : DecodeJpeg(file, width, height);
  if (!pixels.Memory) throw ContentError("The file is no picture that can be read.");
  auto image = std::make_shared<ImageData>();
  image->Pages.push_back({width, height, pixels.Bytes, pixels.Memory, {}});
  SpriteInfo& all = image->Sprites.emplace_back();
  all.Rect = {0, 0, width, height};
  all.Width = width;
  all.Height = height;
  return image;
}

}  // namespace Engine
