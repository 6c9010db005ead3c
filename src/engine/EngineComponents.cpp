/*
 * Lists the engine's own component classes for registration, grouped by what they serve: drawing
 * and sound, canvases, layout, motion, controls and gestures. The includes supply the classes that
 * the lists name.
 */
#include "engine/EngineComponents.h"

#include "engine/graphics/Camera.h"
#include "engine/graphics/ScreenCover.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/input/CameraGestures.h"
#include "engine/input/Touch.h"
#include "engine/motion/Animator.h"
#include "engine/motion/BezierCurve.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/motion/Figure.h"
#include "engine/motion/TimelineDirector.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/sound/AudioSource.h"
#include "engine/text/Text.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/CanvasScaler.h"
#include "engine/ui/Fitters.h"
#include "engine/ui/GridLayoutGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Mask.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Slider.h"

namespace Engine {

// A class left out of these lists is not registered by this call, so a new engine component needs
// an entry here besides its include.
void RegisterEngineComponents() {
  RegisterComponents<Camera, SpriteRenderer, MeshRenderer, SortingGroup, BoxCollider, AudioSource, Text, WorldText,
                     ParticleSystem, CanvasParticles>();
  RegisterComponents<Canvas, CanvasScaler, SafeArea, CanvasGroup, RectMask, Mask, ScreenCover, Image, RawImage>();
  RegisterComponents<HorizontalLayoutGroup, VerticalLayoutGroup, GridLayoutGroup, LayoutElement, ContentSizeFitter,
                     AspectRatioFitter>();
  RegisterComponents<Animator, ClipPlayer, TimelineDirector, Figure, BezierCurve>();
  // No include above is named after Button or Toggle: they arrive through another header, so check
  // these lists before removing one that looks unused.
  RegisterComponents<Button, Toggle, Slider, InputField, ScrollView>();
  RegisterComponents<Gestures, DragPan, PinchZoom, WheelZoom, CameraBounds>();
}

}  // namespace Engine
