/*
 * Hands the graphics components to the engine's registry, so that a tree can name them as the
 * "type" of a component, such as "DravRope" or "GPUMaskRenderer". It keeps no state of its own.
 * Trees that use these names have to be read after it has run, which is why the test fixtures call
 * it first in their constructors.
 */
#include "presentation/graphics/GraphicsComponents.h"

#include "presentation/graphics/BooleanGraphic.h"
#include "presentation/graphics/BoundBox.h"
#include "presentation/graphics/DravLight.h"
#include "presentation/graphics/GPUMask.h"
#include "presentation/graphics/ImageGroup.h"
#include "presentation/graphics/MaterialAdapters.h"
#include "presentation/graphics/ParticleHelpers.h"
#include "presentation/graphics/ParticleMoving.h"
#include "presentation/graphics/Ropes.h"
#include "presentation/graphics/ScreenComponents.h"
#include "presentation/graphics/Shine.h"
#include "presentation/graphics/SkuGraphics.h"
#include "presentation/graphics/TextComponents.h"
#include "presentation/graphics/Tiles.h"

namespace Common {

// The fixtures call this anew for each test case in the same process, so it has to bear being
// repeated.
void RegisterGraphicsComponents() {
  using namespace Engine;
  RegisterComponents<CanvasSpriteRenderer, CanvasSpriteUVMapper, SDFGraphic, SDFCanvasSpriteRenderer, SDFMeshRenderer,
                     SkuGraphic, SkuCanvasSpriteRenderer, SkuMeshRenderer, TileGraphic, TileRenderer, BooleanGraphic>();
  RegisterComponents<SpriteGroup, SpriteRendererAdapter, ImageGroup, GLXGroup, GLXCanvasGroupAdapter,
                     GLXLinkClickHandler, GLXOutlineCorrector, SpriteRendererText>();
  RegisterComponents<CameraScaler, CanvasScalerRatioAdapter, CanvasScalerSize, OrthographicProjection,
                     ClearRenderTarget, SortingAxis, BoundBoxView>();
  // A mask needs both of its components in a tree: ImageGPUMaskWriter fills the picture and
  // GPUMaskRenderer shows it.
  RegisterComponents<TextureSTAnimationAdapter, DravDirectionalLight, DravLightRenderer, MeshAlphaAdapter,
                     ImageGPUMaskWriter, GPUMaskRenderer>();
  RegisterComponents<ShinyCanvasSpriteAnimator, ShinyGraphicAnimator, ShinySpriteRendererAnimator, ShinyGLXAnimator,
                     ShinyAnimation>();
  RegisterComponents<DravRope, Rope>();
  RegisterComponents<ParticleMoving, ParticleMovingTarget, VFXController, ParticleShapeRectScaler,
                     SpriteAtlasAdapterForParticleSystem>();
}

}  // namespace Common
