/*
 * Keeps pictures on the graphics card, either written at once or held back as a page until Id is
 * first called. Make does the creating for both ways and leaves the texture bound, which Upload
 * relies on. Each texture remembers the number of the window it was made under, and Id gives 0
 * under another, so the other methods ask Id before they touch the card. RenderTexture adds a
 * frame buffer and, on request, a stencil.
 */
#include "engine/graphics/Texture.h"

#include <epoxy/gl.h>

#include <bit>

#include "base/Errors.h"
#include "engine/content/PictureDetail.h"
#include "engine/content/WaitingPages.h"
#include "engine/graphics/Window.h"

namespace Engine {

static GLenum Channels(PixelFormat format) { return format == PixelFormat::Red ? GL_RED : GL_RGBA; }

// Writes into whichever texture is bound. Rows are packed without gaps: at GL's usual alignment of
// 4, a red row 5 pixels wide would be read as 8 bytes.
static void Upload(ivec2 from, ivec2 size, PixelFormat format, std::span<const std::uint8_t> pixels) {
  glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
  glTexSubImage2D(GL_TEXTURE_2D, 0, from.x, from.y, size.x, size.y, Channels(format), GL_UNSIGNED_BYTE, pixels.data());
}

Texture::Texture(ivec2 size, const TextureOptions& options, std::span<const std::uint8_t> pixels)
    : _size(size), _options(options), _window(Window::Number()) {
  MarkChanged();
  if (!Window::Current()) return;  // games without a picture still have sprites
  // GL reads as many bytes as the size asks for and can't check the span. 10 by 10 pixels need 100
  // bytes in red and 400 in colour; more than that is accepted.
  if (!pixels.empty() && pixels.size() < size_t(size.x) * size.y * (options.Format == PixelFormat::Red ? 1 : 4)) {
    throw ArgumentError("There are fewer pixels than the texture has.", "pixels");
  }
  auto upload = [&] { Upload({0, 0}, size, options.Format, pixels); };
  Make(pixels.empty() ? nullptr : std::function<void()>(upload));
}

// The size is known before anything is uploaded: a page of 2048 by 1024 with a reduction of 2
// counts as 1024 by 512.
Texture::Texture(ImagePage page, const TextureOptions& options)
    : _size(ivec2(page.Width, page.Height) / PictureDetail::ReductionOf(page)),
      _options(options),
      _window(Window::Number()),
      _waiting(std::move(page)) {
  MarkChanged();
}

void Texture::Make(const std::function<void()>& upload) const {
  constexpr int kMostSmallForms = 2;  // further down the sprites of an atlas would mix
  // Small forms are computed from the pixels, so a texture that starts without them gets none.
  bool hasSmallForms = _options.HasSmallForms && upload;
  // How often the longer side can be halved: 256 gives 8, 2 gives 1 and 1 gives 0.
  int smallest = std::bit_width(unsigned(std::max(_size.x, _size.y))) - 1;  // a single pixel
  int smallForms = hasSmallForms ? std::min(kMostSmallForms, smallest) : 0;
  glGenTextures(1, &_id);
  glBindTexture(GL_TEXTURE_2D, _id);
  // Said before the pixels come: otherwise drivers make room for all forms there could be, and move the picture later.
  auto format = _options.Format == PixelFormat::Red ? GL_R8 : GL_RGBA8;
  glTexStorage2D(GL_TEXTURE_2D, 1 + smallForms, format, _size.x, _size.y);
  if (upload) upload();
  if (smallForms) glGenerateMipmap(GL_TEXTURE_2D);
  int wrap = _options.Repeats ? GL_REPEAT : GL_CLAMP_TO_EDGE;
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, wrap);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, wrap);
  int filter = _options.IsSharp ? GL_NEAREST : GL_LINEAR;
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, filter);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, hasSmallForms ? GL_LINEAR_MIPMAP_NEAREST : filter);
}

Texture::~Texture() {
  // Dropped first, or Id would upload a page that nobody has used just to delete it again.
  _waiting.reset();
  if (Id()) glDeleteTextures(1, &_id);
}

std::uint32_t Texture::Id() const {
  // Names on the card belong to one window. A texture made under window 1 gives 0 under window 2,
  // where the same name could mean something else.
  if (_window != Window::Number()) return 0;
  // The exchange empties `_waiting`, so the page is uploaded once and later calls go straight to
  // `_id`. The pixels arrive in bands of whole rows, each written below `first` rows.
  if (auto page = std::exchange(_waiting, std::nullopt)) {
    Make([&] {
      ReadWaiting(*page, [this](int first, int rows, std::span<const std::uint8_t> pixels) {
        Upload({0, first}, {_size.x, rows}, _options.Format, pixels);
      });
    });
  }
  return _id;
}

void Texture::MarkChanged() {
  // One count for all textures: if one gets 7, the next change to any of them gives 8, and 7
  // doesn't come back.
  static std::uint64_t last = 0;
  _version = ++last;
}

void Texture::Write(ivec2 from, ivec2 size, std::span<const std::uint8_t> pixels) {
  // Id also brings a waiting page to the card, so the rectangle is written over the page's pixels
  // and not lost beneath them.
  if (!Id()) return;
  MarkChanged();
  glBindTexture(GL_TEXTURE_2D, _id);
  Upload(from, size, _options.Format, pixels);
}

// Reads the bound frame buffer as RGBA, which GL ES accepts for either format. A red pixel arrives
// as 90, 0, 0, 255 and is spread to the grey 90, 90, 90, 255.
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

// GL ES can't read a texture directly, so it is attached to a passing frame buffer. Afterwards
// frame buffer 0 is bound, whatever was bound before.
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

void RenderTexture::AddStencil(bool withDepth) {
  // Only ever grows: a stencil with depth also serves a call without. Going from masks to depth
  // gives the same buffer new storage, and the masks drawn so far are lost.
  if (_stencil && (_hasDepth || !withDepth)) return;
  _hasDepth = withDepth;
  if (!_stencil) glGenRenderbuffers(1, &_stencil);
  glBindRenderbuffer(GL_RENDERBUFFER, _stencil);
  glRenderbufferStorage(GL_RENDERBUFFER, withDepth ? GL_DEPTH24_STENCIL8 : GL_STENCIL_INDEX8, _size.x, _size.y);
  auto place = withDepth ? GL_DEPTH_STENCIL_ATTACHMENT : GL_STENCIL_ATTACHMENT;
  glFramebufferRenderbuffer(GL_FRAMEBUFFER, place, GL_RENDERBUFFER, _stencil);
}

RenderTexture::~RenderTexture() {
  // Runs before the base destructor, while Id can still tell whether the frame belongs to the
  // present window.
  if (!Id()) return;
  glDeleteFramebuffers(1, &_frame);
  if (_stencil) glDeleteRenderbuffers(1, &_stencil);
}

}  // namespace Engine
