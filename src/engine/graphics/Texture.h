#pragma once
#include <cstdint>
#include <glm/vec2.hpp>
#include <optional>
#include <span>

#include "base/Object.h"
#include "engine/content/ImageData.h"
#include "engine/graphics/Picture.h"

namespace Engine {
using glm::ivec2;

enum class PixelFormat : std::uint8_t {
  Rgba,  ///< 8 bits each, colour multiplied by alpha
  Red,   ///< one channel of 8 bits
};

struct TextureOptions {
  PixelFormat Format = PixelFormat::Rgba;
  bool Repeats = false;        ///< outside 0..1
  bool HasSmallForms = false;  ///< smooth when drawn much smaller than it is
  bool IsSharp = false;        ///< without mixing neighbouring pixels
};

/// A picture on the graphics card. Lives at most as long as the window; later it is empty.
class Texture : public Object {
 public:
  /// Rows from the top; none: undefined until something is written.
  Texture(ivec2 size, const TextureOptions& options = {}, std::span<const std::uint8_t> pixels = {});
  /// The page goes to the card when its Id is first asked for.
  Texture(ImagePage page, const TextureOptions& options);
  ~Texture() override;
  Texture(const Texture&) = delete;

  ivec2 Size() const { return _size; }
  PixelFormat Format() const { return _options.Format; }
  /// `pixels` holds the rectangle only.
  void Write(ivec2 from, ivec2 size, std::span<const std::uint8_t> pixels);
  Picture Read() const;
  std::uint32_t Id() const;  ///< 0: it isn't on the card
  /// No other picture has the same number, nor had this one before it was changed.
  std::uint64_t Version() const { return _version; }

 protected:
  void MarkChanged();
  ivec2 _size;
  TextureOptions _options;

 private:
  /// Without `upload` its pixels are undefined.
  void Make(const std::function<void()>& upload) const;
  mutable std::uint32_t _id = 0;
  int _window;
  mutable std::optional<ImagePage> _waiting;
  std::uint64_t _version;
};

/// A texture that is drawn into.
class RenderTexture : public Texture {
 public:
  explicit RenderTexture(ivec2 size, PixelFormat format = PixelFormat::Rgba);
  ~RenderTexture() override;
  std::uint32_t Frame() const { return _frame; }
  /// Masks and depth need more than colours, and most pictures have neither: the first one calls this, while the frame
  /// is bound. Masks alone need a quarter of the room.
  void AddStencil(bool withDepth);
  using Texture::MarkChanged;  ///< called after drawing into it

 private:
  std::uint32_t _frame = 0, _stencil = 0;
  bool _hasDepth = false;
};

}  // namespace Engine
