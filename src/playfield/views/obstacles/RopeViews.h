#pragma once
#include "engine/graphics/Sprite.h"
#include "engine/motion/Tween.h"

namespace Engine {
class CanvasGroup;
}  // namespace Engine
namespace Common {
class CanvasSpriteRenderer;
class DravRope;
template <class T>
class ViewTemplate;
}  // namespace Common

namespace Features::Playfield::Views {
namespace Ropes {

/// A rope that hangs between two pins and follows them: its length is their distance times a factor. Its operations run
/// by themselves; the newest fade wins, and so does the newest change of length.
class RopeView : public Engine::Component {
 public:
  bool IsHidden() const { return _isHidden; }
  bool IsPinned() const { return _isPinned; }
  void BindPins(Engine::Node& start, Engine::Node& end, float lengthFactor);
  void StartSimulation();
  void StopSimulation();
  /// Lies above a card of this order.
  void UpdateSorting(int order);
  int SortingOrder() const;

  void FadeIn() { FadeInAsync(_duration); }
  void FadeOut() { FadeOutAsync(_duration).Forget(); }
  void FadeOutFast() { FadeOutAsync(_fadeOutFastDuration).Forget(); }
  /// Does nothing while the rope is hidden or changes its length.
  void Bounce();
  /// Taut, until it is restored or fades in again.
  void ReduceLength(float duration) { RestoreLength(_minRopeLengthFactor, duration); }
  void RestoreLength(float lengthFactor, float duration);

  static void Describe(Fields<RopeView>& f);

 protected:
  void OnUpdate() override;

 private:
  void FadeInAsync(float duration);
  Task<> FadeOutAsync(float duration);
  Task<> Fade(float alpha, float duration);
  void StopLengthMotion();
  float GetLength(const Engine::Node& start, const Engine::Node& end) const;
  Common::DravRope& Simulator() const;

  float _duration = 0.4f, _fadeOutFastDuration = 0.15f;  // seconds
  float _bounceDuration = 0.15f, _bounceLength = 50, _minRopeLengthFactor = 0.8f;
  int _bounceLoopsNum = 2;

  float _initialLengthFactor = 1, _lengthFactor = 1, _bounceLengthOffset = 0;
  bool _isHidden = false, _isPinned = false;
  Engine::Tween _lengthMotion;
  CancellationSource _fade;
};

/// The button that holds a rope to its card. Green: the pair can be played.
class RopePinView : public Engine::Component {
 public:
  bool IsHidden() const { return _isHidden; }
  bool IsGreen() const;
  void SignalRed();
  void SignalGreen();
  /// The position counts in the world.
  void UpdatePosition(Engine::vec3 position);
  /// Lies above a rope of this order.
  void UpdateSorting(int ropeOrder);
  void FadeOut() { FadeOutAsync().Forget(); }
  void FadeOutFast() { ShowAtOnce(false); }
  void FadeIn() { ShowAtOnce(true); }

  static void Describe(Fields<RopePinView>& f);

 private:
  Task<> FadeOutAsync();
  void ShowAtOnce(bool isShown);

  Engine::Sprite _redSprite, _greenSprite;
  Engine::Link<Common::CanvasSpriteRenderer> _pinRenderer;
  float _duration = 0.4f;
  bool _isHidden = false;
  CancellationSource _fade;
};

/// The turns of rope around a card; more of them are seen while the rope holds the card.
class RopeOverlayView : public Engine::Component {
 public:
  void SetVisibleRopeOverlay() { Fade(_ropeOverlayVisibleAlpha); }
  void SetInvisibleRopeOverlay() { Fade(0); }

  static void Describe(Fields<RopeOverlayView>& f);

 private:
  void Fade(float alpha);

  Engine::Link<Engine::CanvasGroup> _canvasGroup;
  float _ropeOverlayVisibleAlpha = 0.55f, _fadeDuration = 0.5f;
};

}  // namespace Ropes

/// Stands on the node of the board: ropes and pins lie among its cards, and a board with ropes slides in as a whole.
class RopesPlayfieldView : public Engine::Component {
 public:
  Ropes::RopeView& CreateRope(const Common::ViewTemplate<Ropes::RopeView>& rope);
  Ropes::RopePinView& CreateRopePin(const Common::ViewTemplate<Ropes::RopePinView>& pin);
  Task<> PlayRopesDealAnimationAsync();

  static void Describe(Fields<RopesPlayfieldView>& f);

 private:
  Engine::vec2 _startAnchorMin{0.5f, 1.5f}, _startAnchorMax{0.5f, 1.5f};
  float _duration = 1;
};

}  // namespace Features::Playfield::Views
