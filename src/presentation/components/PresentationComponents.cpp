/*
 * Hands the component types from the headers below to the engine. They are template arguments, so
 * each needs its whole definition here, and a new component has to join one of the lists.
 */
#include "presentation/components/PresentationComponents.h"

#include "presentation/components/Controls.h"
#include "presentation/components/EventsBubbler.h"
#include "presentation/components/LayoutComponents.h"
#include "presentation/components/LocalizeSpriteFromAtlas.h"
#include "presentation/components/MeshEffects.h"
#include "presentation/components/MirrorImage.h"
#include "presentation/components/StageFitter.h"

void Common::RegisterPresentationComponents() {
  using Engine::RegisterComponents;
  RegisterComponents<MirrorImage, SmoothFillImage, UIMeshData, DravLightImage, ImagePivotLayout, StrikeThrough,
                     OrthoAlphaAnimatorAdapter, ChangeSkinViaSpriteOnImageView>();
  RegisterComponents<AnimatedHorizontalLayoutGroup, AnimatedVerticalLayoutGroup, SplitText, MultilayerText,
                     ProgressAmountView, AnimatorEnableAsAnimationProperty, StageFitter>();
  // EventsBubbler is in the namespace of the map's views, hence its longer name.
  RegisterComponents<LocalizeSpriteFromAtlas, SwitchableButtonView, ScrollButtonsView, TabView, TabsGroupView,
                     CanvasLocker, CanvasGroupInputLocker, Features::Map::Views::EventsBubbler>();
}
