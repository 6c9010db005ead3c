/*
 * Collects the shapes of images in named off-screen textures and gives these to raw images to
 * show. Writers add draw calls and renderers add readers to the entry that Masks keeps for their
 * id and mip level. The first entry asked for attaches a callback that runs after the screen is
 * drawn and repaints only the stale pictures. Removing the last writer and reader of an entry
 * drops it, and with the last entry the painter and the callback go too.
 */
#include "presentation/graphics/GPUMask.h"

#include <glm/gtc/matrix_transform.hpp>

#include "base/FrameLoop.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Painter.h"
#include "engine/graphics/Screen.h"
#include "engine/graphics/Window.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"

namespace Common {
using Engine::mat4;
using Engine::vec2;
using Engine::vec4;

// ---- the pictures

namespace {
struct DrawCall {
  Engine::Link<Engine::Image> What;
  bool IsInverted;
  // The zero matrix also stands for an image that is gone or has no canvas, so losing either
  // counts as a move and repaints the mask.
  mat4 Place{0};  // as it was drawn last
};
struct MaskPicture {
  Ref<Engine::RenderTexture> Texture;
  std::vector<DrawCall> Calls;
  std::vector<Engine::Link<Engine::RawImage>> Readers;
  // True from the start, so a new picture is cleared even if nothing is drawn into it.
  bool IsStale = true;
};

class Masks {
 public:
  static Masks& All() {
    static Masks masks;
    return masks;
  }

  MaskPicture& Get(const std::string& id, int mipMap) {
    // Makes the entry if there is none. A std::map doesn't move its entries, so the reference
    // holds until this entry is erased.
    auto& mask = _masks[{id, mipMap}];
    FitToScreen(mask, mipMap);
    if (!_drawing) _drawing = FrameLoop::Main().Attach(FramePoint::AfterDraw, [this] { DrawAll(); });
    return mask;
  }

  /// Removes a writer or a reader. The picture stays as long as it has one of either.
  void Remove(const std::string& id, int mipMap, const Engine::Graphic& image) {
    auto found = _masks.find({id, mipMap});
    if (found == _masks.end()) return;
    std::erase_if(found->second.Calls, [&](auto& call) { return call.What.Get() == &image; });
    std::erase_if(found->second.Readers, [&](auto& reader) { return reader.Get() == &image; });
    // Set before the sweep below, which may erase this very entry.
    found->second.IsStale = true;
    std::erase_if(_masks, [](auto& mask) { return mask.second.Calls.empty() && mask.second.Readers.empty(); });
    if (!_masks.empty()) return;
    _painter.reset();  // the window may end now
    _drawing.reset();
  }

 private:
  static void FitToScreen(MaskPicture& mask, int mipMap) {
    // Each level halves the size, and no side falls below one pixel: a screen of 1600 by 900 gives
    // 800 by 450 at level 1 and 6 by 3 at level 8.
    auto size = glm::max(Engine::ivec2(Engine::Screen::Size()) >> std::clamp(mipMap, 0, 8), Engine::ivec2(1));
    if (mask.Texture && mask.Texture->Size() == size) return;
    mask.Texture = std::make_shared<Engine::RenderTexture>(size);
    mask.IsStale = true;
    // A new size means a new texture object, so readers still holding the old one are given the
    // new one.
    for (auto& reader : mask.Readers) reader->SetPicture(mask.Texture);
  }

  /// Leads from the node's space to that of the picture, which shows the whole canvas.
  static mat4 PlaceOf(const Engine::Node& node) {
    auto* canvas = Engine::Canvas::Around(node);
    if (!canvas) return mat4(0);
    auto& root = canvas->Root().Owner();
    auto area = root.Bounds();
    auto view = glm::ortho(area.Min.x, area.Max.x, area.Min.y, area.Max.y, -1e5f, 1e5f);
    // Read from right to left: from the node to the world, from there to the canvas root, then to
    // the root's rectangle as clip space.
    return view * glm::inverse(root.World()) * node.World();
  }

  void DrawAll() {
    // The stale flags stay set without a window, so the pictures are painted once there is one.
    if (!Engine::Window::Current()) return;
    for (auto& [id, mask] : _masks) {
      FitToScreen(mask, id.second);
      for (auto& call : mask.Calls) {
        auto place = call.What ? PlaceOf(call.What->Owner()) : mat4(0);
        if (place != call.Place) mask.IsStale = true;
        call.Place = place;
      }
      if (std::exchange(mask.IsStale, false)) Draw(mask);
    }
  }

  void Draw(MaskPicture& mask) {
    static const Ref<Engine::Material> material = [] {
      // Writes the shape's alpha to all four channels. An alpha of 0.25 stays 0.25 with _Invert at
      // 0 and becomes 0.75 with _Invert at 1.
      Engine::Shaders::Add("Hidden/Screen_Mask_R8", R"(
uniform float _Invert;
void main() {
  float shape = Common().a;
  result = vec4(mix(shape, 1.0 - shape, _Invert));
})");
      return std::make_shared<Engine::Material>("Hidden/Screen_Mask_R8");
    }();
    if (!_painter) _painter = std::make_unique<Engine::Painter>();
    Engine::PropertyBlock plain, inverted;
    inverted.Set(Engine::PropertyId("_Invert"), 1.f);
    Engine::PaintPass pass;
    pass.Target = mask.Texture.get();
    pass.Pixels = {vec2(0), vec2(mask.Texture->Size())};
    pass.Clears = true;
    _painter->Begin(pass);
    for (auto& call : mask.Calls) {
      if (!call.What) continue;
      _painter->Paint(call.What->Mesh(), call.Place, 1, material.get(), call.IsInverted ? &inverted : &plain);
    }
    _painter->Finish();
    Engine::Scene::Current().Root().Touch(Engine::Change::Look);  // the pictures that show it have to be drawn again
  }

  std::map<std::pair<std::string, int>, MaskPicture> _masks;
  std::unique_ptr<Engine::Painter> _painter;
  std::optional<Subscription> _drawing;
};
}  // namespace

Ref<Engine::Texture> GPUMaskLoop::GetMaskTexture(const std::string& id, int mipMap) {
  return Masks::All().Get(id, mipMap).Texture;
}

// ---- components

void ImageGPUMaskWriter::Describe(Fields<ImageGPUMaskWriter>& f) {
  f("_maskId", &ImageGPUMaskWriter::_maskId);
  f("_mipMapLevel", &ImageGPUMaskWriter::_mipMapLevel);
  f("_invertMask", &ImageGPUMaskWriter::_invertMask);
}

void ImageGPUMaskWriter::OnEnabled() {
  auto& image = Owner().GetOrAdd<Engine::Image>();
  using enum Engine::Image::Mode;
  // Checked before the image is hidden and the call is added, so a refused mode leaves the mask as
  // it was.
  if (image.DrawMode() != Simple && image.DrawMode() != Sliced) {
    throw InvalidOperation("The mesh type " + ToText(image.DrawMode()) + " does not support in GPU Mask Writer");
  }
  // Keeps the image off the screen; Draw still paints its mesh into the mask.
  image.SetEnabled(false);
  auto& mask = Masks::All().Get(_maskId, _mipMapLevel);
  mask.Calls.push_back({image, _invertMask});
  mask.IsStale = true;
}

void ImageGPUMaskWriter::OnDisabled() {
  if (auto* image = Owner().Get<Engine::Image>()) Masks::All().Remove(_maskId, _mipMapLevel, *image);
}

void ImageGPUMaskWriter::OnSizeChanged() {
  // A new size changes the mesh but not necessarily the node's matrix, which is all that DrawAll
  // compares.
  if (IsActiveAndEnabled()) Masks::All().Get(_maskId, _mipMapLevel).IsStale = true;
}

void GPUMaskRenderer::Describe(Fields<GPUMaskRenderer>& f) {
  f("_maskId", &GPUMaskRenderer::_maskId);
  f("_mipMapLevel", &GPUMaskRenderer::_mipMapLevel);
}

void GPUMaskRenderer::OnEnabled() {
  auto& image = Owner().GetOrAdd<Engine::RawImage>();
  auto& mask = Masks::All().Get(_maskId, _mipMapLevel);
  mask.Readers.emplace_back(image);
  // Get ran before this reader was in the list, so it has to be given the texture here.
  image.SetPicture(mask.Texture);
}

void GPUMaskRenderer::OnDisabled() {
  auto* image = Owner().Get<Engine::RawImage>();
  if (!image) return;
  image->SetPicture(nullptr);
  Masks::All().Remove(_maskId, _mipMapLevel, *image);
}

}  // namespace Common
