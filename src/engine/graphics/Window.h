#pragma once
#include <filesystem>
#include <string>

#include "engine/graphics/Picture.h"
#include "engine/scene/Node.h"

namespace Engine {
struct Area;
class RenderTexture;

struct WindowOptions {
  std::string Title;
  vec2 Size{1280, 720};
  bool Offscreen = false;  ///< without a display, as root too; pictures can be read back
};

/// The window and its graphics context. Everything that draws needs one, so it is made before the scene and ends after
/// it. Its size becomes the screen's.
class Window {
 public:
  explicit Window(const WindowOptions& options);
  ~Window();
  Window(const Window&) = delete;
  static Window* Current();
  /// The number of the window there is, never the same for two; 0 without one. What is on the card belongs to one
  /// window.
  static int Number();

  /// Shows what was drawn, if there is something new. Then it waits for the display where there is one.
  void Present();
  /// What the player sees. From a real window only right after drawing, before Present.
  Picture Read() const;
  /// Offscreen it takes this size; a real window asks the system how large it is now.
  void Resize(vec2 size);
  /// Fills the display, or becomes a window again.
  void ToggleFullScreen();
  /// What the system shows for the window. Without a readable file it shows its own.
  void SetIcon(const std::filesystem::path& png);

  // The drawing code calls these.
  std::uint32_t BeginPicture();  ///< the frame buffer that will be shown
  /// The same frame buffer if it keeps its picture, so that a part of it can be painted anew; else none.
  RenderTexture* Kept() const;
  /// Processors paint and no card: each pixel that stays as it is saves time. The picture is kept then.
  bool IsPaintedByProcessors() const;
  void AddChange(const Area& place);  ///< of that picture

 private:
  struct Context;
  std::unique_ptr<Context> _context;
};

}  // namespace Engine
