#include "engine/graphics/Picture.h"

#include <png.h>

#include <cstring>

#include "base/Errors.h"

namespace Engine {

void Picture::SavePng(const std::filesystem::path& file) const {
  png_image image{};
  image.version = PNG_IMAGE_VERSION;
  image.width = png_uint_32(Width);
  image.height = png_uint_32(Height);
  image.format = PNG_FORMAT_RGBA;
  if (!png_image_write_to_file(&image, file.c_str(), 0, Pixels.data(), 0, nullptr)) {
    throw Error(file.string() + ": " + image.message);
  }
}

Picture Picture::LoadPng(const std::filesystem::path& file) {
  png_image image{};
  image.version = PNG_IMAGE_VERSION;
  if (!png_image_begin_read_from_file(&image, file.c_str())) throw Error(file.string() + ": " + image.message);
  image.format = PNG_FORMAT_RGBA;
  Picture picture{int(image.width), int(image.height), std::vector<std::uint8_t>(PNG_IMAGE_SIZE(image))};
  if (!png_image_finish_read(&image, nullptr, picture.Pixels.data(), 0, nullptr)) {
    throw Error(file.string() + ": " + image.message);
  }
  return picture;
}

Picture TurnUpsideDown(Picture picture) {
  size_t row = size_t(picture.Width) * 4;
  for (int y = 0; y < picture.Height / 2; ++y) {
    auto* upper = &picture.Pixels[size_t(y) * row];
    std::swap_ranges(upper, upper + row, &picture.Pixels[size_t(picture.Height - 1 - y) * row]);
  }
  return picture;
}

double Difference(const Picture& a, const Picture& b, int tolerance) {
  if (a.Width != b.Width || a.Height != b.Height) return 1;
  size_t differ = 0;
  for (size_t i = 0; i < a.Pixels.size(); i += 4) {
    for (size_t channel = i; channel < i + 4; ++channel) {
      if (std::abs(a.Pixels[channel] - b.Pixels[channel]) <= tolerance) continue;
      ++differ;
      break;
    }
  }
  return double(differ) * 4 / double(a.Pixels.size());
}

}  // namespace Engine
