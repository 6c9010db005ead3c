#pragma once
#include "engine/graphics/Sprite.h"
#include "engine/motion/Tween.h"

namespace Engine {
class CanvasGroup;
class SortingGroup;
}  // namespace Engine
namespace Common {
class CanvasSpriteRenderer;
class VFXController;
}  // namespace Common

namespace Features::Playfield::Views {

/// The bomb on a card: its counter, fuse, fire and glow. While it is enabled it glows, and shakes now and then.
class BombView : public Engine::Component {
 public:
  bool IsShowed = true;

  Engine::SortingGroup& SortingGroup() const { return *_sortingGroup; }
  Engine::SortingGroup& ViewSortingGroup() const {
    return *_viewSortingGroup;
  }  ///< counts once ViewRoot is off the card
  Engine::CanvasGroup& CanvasGroup() const { return *_canvasGroup; }
  Engine::Node& BombRoot() const { return *_bombRoot; }  ///< shakes and swells
  Engine::Node& ViewRoot() const { return *_viewRoot; }  ///< below BombRoot; stays on the board while it fades
  Engine::Node& Fuse() const { return *_fuseTransform; }

  /// The size changes at once, the speed with the next pulse.
  void ChangeGlow(float timeScale, Engine::vec3 scale);
  /// One shake in so many seconds, counted from now.
  void ResetShake(float time);
  /// The same, and one shake at once.
  void ShakeOnUndo(float time);
  void PlayFire();
  void SetFireLooping(bool isOn);
  void StopFire();
  Task<> MoveFuse(Engine::vec3 endPosition, CancellationToken token);

  /// No second sprite: one digit.
  void ChangeCounterImage(const Engine::Sprite& first, const Engine::Sprite& second);
  void SetSkullSprite(const Engine::Sprite& skull);
  // The counter rolls round the bomb in these three steps; its digits are changed after the first.
  Task<> CounterMoveRight(CancellationToken token);
  Task<> CounterMiddleDelay(CancellationToken token);
  Task<> CounterMoveLeft(CancellationToken token);
  /// Puts the counter back after a roll that was broken off.
  void SetRotationViewAfterUndo();

  Task<> Show();
  Task<> Fade(CancellationToken token);
  /// ViewRoot is part of the bomb again.
  void TakeViewRootBack();
  Task<> HideAfterExplode(float scaleTime, float hideTime, Engine::vec3 endScale);
  void HideBeforePowerUp();

  static void Describe(Fields<BombView>& f);

 protected:
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  Engine::Sequence Shake(float rest);
  void StartShakeLoop();
  void StartGlow();
  Task<> RollCounter(float x, float width, Engine::Ease ease, CancellationToken token);
  Task<> ChangePresence(float to, CancellationToken token);

  Engine::Link<Engine::SortingGroup> _sortingGroup, _viewSortingGroup;
  Engine::Link<Engine::Node> _fuseTransform, _rootCounter, _bombRoot, _viewRoot;
  std::vector<Engine::Link<Common::CanvasSpriteRenderer>> _counterImages;
  Engine::Link<Common::CanvasSpriteRenderer> _glowImage, _skullImage;
  Engine::Link<Engine::CanvasGroup> _canvasGroup;
  Engine::Link<Common::VFXController> _vfxController;

  float _glowTimeScale = 0.5f;
  float _shakeLoopEndTime = 60;  // seconds of rest
  Engine::Tween _glowSequence, _shakeSequence, _undoShakeSequence;
};

}  // namespace Features::Playfield::Views
