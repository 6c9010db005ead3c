#include "engine/graphics/Texture.h"

#include <epoxy/gl.h>

#include <bit>

#include "base/Errors.h"
#include "engine/content/PictureDetail.h"
#include "engine/content/WaitingPages.h"
#include "engine/graphics/Window.h"

namespace Engine {

static GLenum Channels(PixelFormat format) { return format == PixelFormat::Red ? GL_RED : GL_RGBA; }

Texture::Texture(ivec2 size, const TextureOptions& options, std::span<const std::uint8_t> pixels)
    : _size(size), _options(options), _window(Window::Number()) {
  MarkChanged();
  if (Window::Current()) Make(pixels);  // games without a picture still have sprites
}

Texture::Texture(ImagePage page, const TextureOptions& options)
    : _size(ivec2(page.Width, page.Height) / PictureDetail::ReductionOf(page)),
      _options(options),
      _window(Window::Number()),
      _waiting(std::move(page)) {
  MarkChanged();
}

static void Upload(ivec2 from, ivec2 size, PixelFormat format, std::span<const std::uint8_t> pixels) {
  glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
  glTexSubImage2D(GL_TEXTURE_2D, 0, from.x, from.y, size.x, size.y, Channels(format), GL_UNSIGNED_BYTE, pixels.data());
}

void Texture::Make(std::span<const std::uint8_t> pixels) const {
  size_t length = size_t(_size.x) * _size.y * (_options.Format == PixelFormat::Red ? 1 : 4);
  if (!pixels.empty() && pixels.size() < length) {
    throw ArgumentError("There are fewer pixels than the texture has.", "pixels");
  }
  constexpr int kMostSmallForms = 2;  // further down the sprites of an atlas would mix
  bool hasSmallForms = _options.HasSmallForms && !pixels.empty();
  int smallest = std::bit_width(unsigned(std::max(_size.x, _size.y))) - 1;  // a single pixel
  int smallForms = hasSmallForms ? std::min(kMostSmallForms, smallest) : 0;
  glGenTextures(1, &_id);
  glBindTexture(GL_TEXTURE_2D, _id);
  // Said before the pixels come: otherwise drivers make room for all forms there could be, and move the picture later.
  auto format = _options.Format == PixelFormat::Red ? GL_R8 : GL_RGBA8;
  glTexStorage2D(GL_TEXTURE_2D, 1 + smallForms, format, _size.x, _size.y);
  if (!pixels.empty()) Upload({0, 0}, _size, _options.Format, pixels);
  if (smallForms) glGenerateMipmap(GL_TEXTURE_2D);
  int wrap = _options.Repeats ? GL_REPEAT : GL_CLAMP_TO_EDGE;
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, wrap);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, wrap);
  int filter = _options.IsSharp ? GL_NEAREST : GL_LINEAR;
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, filter);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, hasSmallForms ? GL_LINEAR_MIPMAP_NEAREST : filter);
}

Texture::~Texture() {
  _waiting.reset();
  if (Id()) glDeleteTextures(1, &_id);
}

std::uint32_t Texture::Id() const {
  if (_window != Window::Number()) return 0;
  if (auto page = std::exchange(_waiting, std::nullopt)) {
    UnpackWaiting(*page);
    Make(page->Pixels);
  }
  return _id;
}

void Texture::MarkChanged() {
  static std::uint64_t last = 0;
  _version = ++last;
}

void Texture::Write(ivec2 from, ivec2 size, std::span<const std::uint8_t> pixels) {
  if (!Id()) return;
  MarkChanged();
  glBindTexture(GL_TEXTURE_2D, _id);
  Upload(from, size, _options.Format, pixels);
}

static Picture ReadBound(ivec2 size, PixelFormat format) {
  Picture picture{size.x, size.y, std::vector<std::uint8_t>(size_t(size.x) * size.y * 4)};
  glPixelStorei(GL_PACK_ALIGNMENT, 1);
  glReadPixels(0, 0, size.x, size.y, GL_RGBA, GL_UNSIGNED_BYTE, picture.Pixels.data());
  if (format == PixelFormat::Red) {
    for (size_t i = 0; i < picture.Pixels.size(); i += 4) {
      picture.Pixels[i + 1] = picture.Pixels[i + 2] = picture.Pixels[i];
    }
  }
  return picture;
}

Picture Texture::Read() const {
  std::uint32_t frame = 0;
  glGenFramebuffers(1, &frame);
  glBindFramebuffer(GL_FRAMEBUFFER, frame);
  glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, Id(), 0);
  auto picture = ReadBound(_size, _options.Format);
  glBindFramebuffer(GL_FRAMEBUFFER, 0);
  glDeleteFramebuffers(1, &frame);
  return picture;
}

RenderTexture::RenderTexture(ivec2 size, PixelFormat format) : Texture(size, {format}) {
  if (!Id()) return;
  glGenFramebuffers(1, &_frame);
  glBindFramebuffer(GL_FRAMEBUFFER, _frame);
  glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, Id(), 0);
  glBindFramebuffer(GL_FRAMEBUFFER, 0);
}

void RenderTexture::AddDepth() {
  if (_depth) return;
  glGenRenderbuffers(1, &_depth);
  glBindRenderbuffer(GL_RENDERBUFFER, _depth);
  glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH24_STENCIL8, _size.x, _size.y);
  glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_STENCIL_ATTACHMENT, GL_RENDERBUFFER, _depth);
}

RenderTexture::~RenderTexture() {
  if (!Id()) return;
  glDeleteFramebuffers(1, &_frame);
  if (_depth) glDeleteRenderbuffers(1, &_depth);
}

}  // namespace Engine
