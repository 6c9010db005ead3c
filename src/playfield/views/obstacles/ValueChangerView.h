#pragma once
#include "base/Task.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Sprite.h"
#include "engine/motion/Ease.h"
#include "engine/scene/Node.h"

namespace Engine {
class CanvasGroup;
class SortingGroup;
}  // namespace Engine
namespace Common {
class CanvasSpriteRenderer;
}

namespace Features::Playfield::Views {

class CardNonScalableView;
class CardView;

/// A frame behind a card and arrows on it, which creep the way that its face counts.
class ValueChangerView : public Engine::Component {
 public:
  Engine::SortingGroup& ParticlesViewSortingGroup() const { return *_particlesViewSortingGroup; }  ///< the arrows
  Engine::SortingGroup& ObstacleViewSortingGroup() const { return *_obstacleViewSortingGroup; }    ///< the frame
  Engine::CanvasGroup& ArrowsCanvasGroup() const { return *_arrowsCanvasGroup; }
  Engine::CanvasGroup& BackgroundCanvasGroup() const { return *_backgroundCanvasGroup; }
  Engine::Node& Obstacles() const { return *_obstacles; }  ///< the frame's outline

  /// Once, below the card's front. The card's shadow grows to the frame.
  void Setup(CardView& card);
  /// The phase, from -1 to 1, keeps the arrows of several cards out of step.
  void SetupView(bool isRed, bool countsDown, float phase);
  Task<> FadeIn(float duration, CancellationToken token);
  /// The arrows stay behind, below this parent, while the card flies off. Cancelled, they are gone at once.
  Task<> FadeOut(Engine::Link<Engine::Node> parent, float duration, CancellationToken token);
  void HideAfterPowerUp() { PutOnCard(false); }

  static void Describe(Fields<ValueChangerView>& f);

 private:
  void PutOnCard(bool isActive);
  void GrowShadow(bool isGrown);
  Task<> Fade(float alpha, float duration, Engine::Ease ease, CancellationToken token);

  Engine::Link<Engine::SortingGroup> _particlesViewSortingGroup, _obstacleViewSortingGroup;
  Engine::Link<Common::CanvasSpriteRenderer> _valueChangerArrowsImage, _valueChangerBackground;
  Ref<Engine::Material> _valueChangerArrowsRedMaterial, _valueChangerArrowsBlackMaterial;
  Engine::Sprite _backgroundCountingDown;
  Engine::Link<Engine::CanvasGroup> _arrowsCanvasGroup, _backgroundCanvasGroup;
  Engine::Link<Engine::Node> _obstacles;
  Engine::Link<CardNonScalableView> _nonScalableValueChangerFrameView, _nonScalableValueChangerArrowsView;

  Engine::Link<CardView> _card;
  Engine::Link<Engine::Node> _parent;
  int _fades = 0;  // counts them: the newest wins
};

}  // namespace Features::Playfield::Views
