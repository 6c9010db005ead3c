/*
 * Opens the one window with its GL context and shows what was drawn. Where processors paint,
 * drawing goes into a kept frame, and Present copies it to the window, by changed parts if the
 * window allows. BeginPicture marks a new picture, AddChange collects places, and Present uses up
 * both. Resize renews the kept frame and tells Screen the size.
 */
#include "engine/graphics/Window.h"

#include <SDL2/SDL.h>
#include <epoxy/gl.h>

#include "base/Errors.h"
#include "engine/graphics/Display.h"
#include "engine/graphics/Screen.h"
#include "engine/graphics/Texture.h"
#include "engine/graphics/WindowParts.h"

namespace Engine {

static Window* gWindow = nullptr;
static int gWindows = 0;
Window* Window::Current() { return gWindow; }
// The first window is 1; after it closes this is 0, and the next window is 2. Textures compare it
// to learn whether their names still hold.
int Window::Number() { return gWindow ? gWindows : 0; }

struct Window::Context {
  Engine::Display Display;
  SDL_Window* Handle = nullptr;
  SDL_GLContext Gl = nullptr;
  bool IsOffscreen = false, IsPaintedByProcessors = false;
  std::unique_ptr<RenderTexture> Frame;  // keeps what was shown; the window's own would forget it
  bool IsNew = false;                    // something was drawn since it was shown last
  std::unique_ptr<WindowParts> Parts;    // none: the window takes only whole pictures
  std::vector<Area> Changes;             // of the kept picture since it was shown last

  // Parts and Frame delete objects on the card, so they go while the context still exists.
  ~Context() {
    Parts = nullptr;
    Frame = nullptr;
    if (Gl) SDL_GL_DeleteContext(Gl);
    if (Handle) SDL_DestroyWindow(Handle);
  }
};

static bool IsProcessorsDriver() {
  std::string_view name = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
  return name.contains("llvmpipe") || name.contains("softpipe") || name.contains("SwiftShader");
}

Window::Window(const WindowOptions& options) : _context(new Context{Display(options.Offscreen)}) {
  if (gWindow) throw InvalidOperation("There is a window already.");
  auto check = [](bool worked) {
    if (!worked) throw Error(std::string("There is no picture: ") + SDL_GetError());
  };
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
  // Without a graphics card the picture is kept in a frame of its own, and the window's needs no more than colours.
  bool hasCard = std::filesystem::exists("/dev/dri") || std::filesystem::exists("/dev/nvidiactl");
  SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, hasCard ? 24 : 0);
  SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, hasCard ? 8 : 0);
  // Offscreen the window itself stays tiny, because drawing goes into the kept frame, which Resize
  // makes in the size asked for.
  auto size = options.Offscreen ? vec2(16) : options.Size;
  _context->Handle =
      SDL_CreateWindow(options.Title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, int(size.x), int(size.y),
                       SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
  check(_context->Handle);
  _context->Gl = SDL_GL_CreateContext(_context->Handle);
  check(_context->Gl);
  SDL_GL_SetSwapInterval(options.Offscreen ? 0 : 1);
  int stencil = 0;
  SDL_GL_GetAttribute(SDL_GL_STENCIL_SIZE, &stencil);
  _context->IsOffscreen = SDL_strcmp(SDL_GetCurrentVideoDriver(), "offscreen") == 0;
  // `stencil` is what the window really got. Without one it can't hold masks, while a kept frame
  // can be given a stencil later.
  _context->IsPaintedByProcessors = _context->IsOffscreen || stencil == 0 || IsProcessorsDriver();
  // Set after both checks: a constructor that throws runs no destructor, and the pointer would
  // stay behind. Set before Resize, because a RenderTexture needs a current window.
  gWindow = this;
  ++gWindows;
  Resize(options.Size);
  if (_context->IsPaintedByProcessors && !_context->IsOffscreen) {
    _context->Parts = WindowParts::MakeIfPossible([this] { SDL_GL_SwapWindow(_context->Handle); });
  }
}

Window::~Window() {
  // While this runs gWindow is still set, so the kept frame sees its own window's number and
  // deletes itself from the card.
  _context = nullptr;
  gWindow = nullptr;
}

void Window::Resize(vec2 size) {
  if (!_context->IsOffscreen) {
    int width, height;
    // Counted in pixels, which on a dense display can be more than the window's size: 1280 may be
    // 2560 here.
    SDL_GL_GetDrawableSize(_context->Handle, &width, &height);
    size = vec2(width, height);
  }
  // The new frame's pixels are undefined until the whole picture is drawn again.
  if (_context->IsPaintedByProcessors) _context->Frame = std::make_unique<RenderTexture>(ivec2(size));
  Screen::SetSize(size);
}

RenderTexture* Window::Kept() const { return _context->Frame.get(); }
bool Window::IsPaintedByProcessors() const { return _context->IsPaintedByProcessors; }

void Window::ToggleFullScreen() {
  // SDL's desktop flag contains this bit, so the test also finds the mode set below.
  bool isFull = SDL_GetWindowFlags(_context->Handle) & SDL_WINDOW_FULLSCREEN;
  SDL_SetWindowFullscreen(_context->Handle, isFull ? 0 : SDL_WINDOW_FULLSCREEN_DESKTOP);
}

void Window::SetIcon(const std::filesystem::path& png) {
  Picture picture;
  try {
    picture = Picture::LoadPng(png);
  } catch (const Error&) {  // the game is played without it
    return;
  }
  // The surface borrows the pixels without copying them, so `picture` has to outlive it.
  auto* surface = SDL_CreateRGBSurfaceWithFormatFrom(picture.Pixels.data(), picture.Width, picture.Height, 32,
                                                     picture.Width * 4, SDL_PIXELFORMAT_RGBA32);
  SDL_SetWindowIcon(_context->Handle, surface);
  SDL_FreeSurface(surface);
}

std::uint32_t Window::BeginPicture() {
  _context->IsNew = true;
  auto* kept = Kept();
  return kept ? kept->Frame() : 0;
}

void Window::AddChange(const Area& place) {
  if (_context->Parts) _context->Changes.push_back(place);
}

void Window::Present() {
  // Without a BeginPicture since the last time there is nothing to show. Changes reported
  // meanwhile stay listed for the next picture.
  if (!std::exchange(_context->IsNew, false)) return;
  auto changes = std::exchange(_context->Changes, {});
  if (_context->IsOffscreen) return glFlush();  // or the driver hoards what it was given
  if (auto* kept = Kept()) {
    ivec2 size = kept->Size(), room = size;
    // A window that was resized since the frame began is empty now. Until the next frame it shows this one, stretched.
    SDL_PumpEvents();
    SDL_GL_GetDrawableSize(_context->Handle, &room.x, &room.y);
    // Copy takes each window pixel from the same place in the picture, so both must be equally
    // large. If 800 by 600 was kept and the window is now 1000 by 600, the whole picture is
    // stretched instead.
    if (_context->Parts && room == size) {
      _context->Parts->Copy(*kept, changes);
    } else {
      glBindFramebuffer(GL_READ_FRAMEBUFFER, kept->Frame());
      glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
      glBlitFramebuffer(0, 0, size.x, size.y, 0, 0, room.x, room.y, GL_COLOR_BUFFER_BIT, GL_LINEAR);
    }
  }
  SDL_GL_SwapWindow(_context->Handle);
}

Picture Window::Read() const {
  ivec2 size(Screen::Size());
  Picture picture{size.x, size.y, std::vector<std::uint8_t>(size_t(size.x) * size.y * 4)};
  auto* kept = Kept();
  glBindFramebuffer(GL_FRAMEBUFFER, kept ? kept->Frame() : 0);
  glPixelStorei(GL_PACK_ALIGNMENT, 1);
  glReadPixels(0, 0, size.x, size.y, GL_RGBA, GL_UNSIGNED_BYTE, picture.Pixels.data());
  // GL delivers the bottom row first.
  picture = TurnUpsideDown(std::move(picture));
  // Blending leaves all sorts of alpha in the frame, but a window is opaque. Alpha is each fourth
  // byte, from index 3.
  for (size_t i = 3; i < picture.Pixels.size(); i += 4) picture.Pixels[i] = 255;
  return picture;
}

}  // namespace Engine
