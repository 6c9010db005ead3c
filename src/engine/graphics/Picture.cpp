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
  image.flags = PNG_IMAGE_FLAG_FAST;  // a fifth of the time for a fifth more bytes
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
  auto alike = [&](int x, int y, int otherX, int otherY) {
    if (otherX < 0 || otherY < 0 || otherX >= b.Width || otherY >= b.Height) return false;
    auto* one = &a.Pixels[size_t(y * a.Width + x) * 4];
    auto* other = &b.Pixels[size_t(otherY * b.Width + otherX) * 4];
    return std::equal(one, one + 4, other, [&](int p, int q) { return std::abs(p - q) <= tolerance; });
  };
  auto differs = [&](int x, int y) {
    if (alike(x, y, x, y)) return false;
    for (int around = 0; around < 9; ++around) {
      if (alike(x, y, x + around % 3 - 1, y + around / 3 - 1)) return false;
    }
    return true;
  };
  size_t count = 0;
  for (int y = 0; y < a.Height; ++y) {
    for (int x = 0; x < a.Width; ++x) count += differs(x, y);
  }
  return double(count) / (double(a.Width) * a.Height);
}

}  // namespace Engine
