#pragma once
#include "base/Task.h"
#include "presentation/graphics/CanvasSpriteRenderer.h"

// What lies on or below a card.

namespace Engine {
class CanvasGroup;
}
namespace Common {
class ShinyCanvasSpriteAnimator;
}

namespace Features::Playfield::Views {

/// White light over the whole card.
class CardFlashFadeView : public Engine::Component {
 public:
  void SetToFadedIn();
  Task<> DoFadeOut(float duration, CancellationToken token);
  static void Describe(Fields<CardFlashFadeView>& f);

 protected:
  void OnStarted() override { Owner().SetActive(_hasFlashed); }  // its first flash may be what starts it

 private:
  Engine::Link<Engine::CanvasGroup> _canvasGroup;
  bool _hasFlashed = false;
};

/// Light that sweeps over the card.
class BaseCardShinyView : public Engine::Component {
 public:
  Task<> Play(float duration, CancellationToken token);
  static void Describe(Fields<BaseCardShinyView>& f);

 private:
  Engine::Link<Common::ShinyCanvasSpriteAnimator> _shinyAnimator;
};

/// Keeps its size while the card below it grows.
class CardNonScalableView : public Engine::Component {
 public:
  void SetUp(Engine::Node& targetParentTransform);
  static void Describe(Fields<CardNonScalableView>&) {}

 protected:
  void OnLateUpdate() override;

 private:
  Engine::Link<Engine::Node> _targetParentTransform;
  Engine::vec3 _startScale{1};
};

/// The higher a card is lifted, the further its shadow drops, grows and pales.
class CardShadowSpriteView : public Common::CanvasSpriteRenderer {
 public:
  static void Describe(Fields<CardShadowSpriteView>& f);

 protected:
  void OnFill(Engine::MeshBuilder& mesh) override;
  void OnLateUpdate() override;

 private:
  Engine::Link<Engine::Node> _target;  // the card
  Engine::mat4 _seenAt{0};             // when its shape was made
};

}  // namespace Features::Playfield::Views
