#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <span>

#include "engine/graphics/PictureChanges.h"

namespace Engine {
class RenderTexture;

/// Copies only what has changed of a kept picture into the window. All of it at each step of an animation took a third
/// of the time on a computer without a graphics card.
class WindowParts {
 public:
  /// None where the window forgets what it has shown. Tries that out with one dark pixel; `show` shows the window.
  static std::unique_ptr<WindowParts> MakeIfPossible(const std::function<void()>& show);
  ~WindowParts();

  /// The first time, and after the window has changed its size, `changes` have to cover all of it.
  void Copy(const RenderTexture& picture, std::span<const Area> changes) const;

 private:
  WindowParts();
  std::uint32_t _program, _corners = 0, _layout = 0;
  int _size;
};

}  // namespace Engine
