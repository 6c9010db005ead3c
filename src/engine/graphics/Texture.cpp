#include "engine/graphics/Texture.h"

#include <epoxy/gl.h>

#include "base/Errors.h"
#include "engine/content/PictureDetail.h"
#include "engine/graphics/Window.h"

namespace Engine {

static GLenum Channels(PixelFormat format) { return format == PixelFormat::Red ? GL_RED : GL_RGBA; }

/// Half and a quarter of the size. The driver could make them too, but one without a graphics card takes 90 ms to
/// prepare for that, before the first picture.
static void AddSmallForms(ivec2 size, std::span<const std::uint8_t> pixels) {
  constexpr int kSmallest = 2;  // further down the sprites of an atlas would mix
  Ref<const void> memory;
  for (int level = 1; level <= kSmallest && size.x > 1 && size.y > 1; ++level) {
    PictureDetail::Half half(pixels, size.x, size.y, false);
    size = {half.Width, half.Height};
    glTexImage2D(GL_TEXTURE_2D, level, GL_RGBA8, size.x, size.y, 0, GL_RGBA, GL_UNSIGNED_BYTE, half.Pixels().data());
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAX_LEVEL, level);
    pixels = half.Pixels();
    memory = half.Memory;
  }
}

Texture::Texture(ivec2 size, const TextureOptions& options, std::span<const std::uint8_t> pixels)
    : _size(size), _options(options), _window(Window::Number()) {
  if (!Window::Current()) return;  // games without a picture still have sprites
  if (!pixels.empty() && pixels.size() < size_t(size.x) * size.y * (options.Format == PixelFormat::Red ? 1 : 4)) {
    throw ArgumentError("There are fewer pixels than the texture has.", "pixels");
  }
  glGenTextures(1, &_id);
  glBindTexture(GL_TEXTURE_2D, _id);
  glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
  glTexImage2D(GL_TEXTURE_2D, 0, options.Format == PixelFormat::Red ? GL_R8 : GL_RGBA8, size.x, size.y, 0,
               Channels(options.Format), GL_UNSIGNED_BYTE, pixels.empty() ? nullptr : pixels.data());
  int wrap = options.Repeats ? GL_REPEAT : GL_CLAMP_TO_EDGE;
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, wrap);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, wrap);
  int filter = options.IsSharp ? GL_NEAREST : GL_LINEAR;
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, filter);
  if (options.HasSmallForms && !pixels.empty()) {
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_NEAREST);
    AddSmallForms(size, pixels);
  } else {
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, filter);
  }
}

Texture::~Texture() {
  if (Id()) glDeleteTextures(1, &_id);
}

std::uint32_t Texture::Id() const { return _window == Window::Number() ? _id : 0; }

void Texture::Write(ivec2 from, ivec2 size, std::span<const std::uint8_t> pixels) {
  if (!Id()) return;
  glBindTexture(GL_TEXTURE_2D, _id);
  glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
  glTexSubImage2D(GL_TEXTURE_2D, 0, from.x, from.y, size.x, size.y, Channels(_options.Format), GL_UNSIGNED_BYTE,
                  pixels.data());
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
  glGenRenderbuffers(1, &_depth);
  glBindRenderbuffer(GL_RENDERBUFFER, _depth);
  glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH24_STENCIL8, size.x, size.y);
  glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_STENCIL_ATTACHMENT, GL_RENDERBUFFER, _depth);
  glBindFramebuffer(GL_FRAMEBUFFER, 0);
}

RenderTexture::~RenderTexture() {
  if (!Id()) return;
  glDeleteFramebuffers(1, &_frame);
  glDeleteRenderbuffers(1, &_depth);
}

}  // namespace Engine
