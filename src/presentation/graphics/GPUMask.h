#pragma once
#include "engine/graphics/Texture.h"
#include "engine/scene/Node.h"

namespace Common {

/// The image of its node isn't shown. Its shape is drawn, white, into the picture of this name, which is as large as
/// the screen; each level halves it.
class ImageGPUMaskWriter : public Engine::Component {
 public:
  static constexpr bool kOnePerNode = true;
  static void Describe(Fields<ImageGPUMaskWriter>& f);

 protected:
  void OnEnabled() override;
  void OnDisabled() override;
  void OnSizeChanged() override;

 private:
  std::string _maskId;
  int _mipMapLevel = 0;
  bool _invertMask = false;  // what is around the shape in its rectangle
};

/// Shows such a picture in the raw image of its node.
class GPUMaskRenderer : public Engine::Component {
 public:
  static void Describe(Fields<GPUMaskRenderer>& f);

 protected:
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  std::string _maskId;
  int _mipMapLevel = 0;
};

/// The pictures. They are drawn after the screen, when something in them has moved.
namespace GPUMaskLoop {
/// Made when there is none yet; empty without a writer.
Ref<Engine::Texture> GetMaskTexture(const std::string& id, int mipMap);
}  // namespace GPUMaskLoop

}  // namespace Common
