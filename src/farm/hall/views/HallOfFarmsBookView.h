#pragma once
#include "engine/motion/Animator.h"
#include "presentation/animation/AnimationAdapter.h"

namespace Engine {
class ClipPlayer;
class Text;
}  // namespace Engine

namespace Features::HallOfFarms {

/// The large book. Each season has a figure of its own; one of them is shown at a time.
class HallOfFarmsBookView : public Engine::Component {
 public:
  static void Describe(Fields<HallOfFarmsBookView>& f);

  /// The parent of the seasons' books.
  Engine::Link<Engine::Node> BookParent;

  /// Takes the season's book, and hides it for now.
  void SetBook(Engine::Node& book);
  void Show() { SetShown(true); }
  void Hide() { SetShown(false); }
  void SetPosition(Engine::vec3 position) { Owner().SetWorldPosition(position); }

  /// How often the season was completed. Without that its cover has neither words nor ribbon.
  void SetRecompletionCount(std::optional<int> count);
  bool IsRecompletionCountTextEnabled() const;
  void PlayOpeningRecompletionCountTextAnimation() { PlayText("open"); }
  void PlayClosingRecompletionCountTextAnimation() { PlayText("close"); }

  bool IsAnimationComplete() const { return _bookAnimation->IsComplete(); }
  Task<> WaitForAnimationToComplete(CancellationToken token) { return _bookAnimation->WaitForComplete(token); }
  Task<> PlayOpeningAnimation(CancellationToken token) { return PlayAnimation("open", std::move(token)); }
  Task<> PlayClosingAnimation(CancellationToken token) { return PlayAnimation("close", std::move(token)); }
  Task<> PlayFlipForwardAnimation(CancellationToken token) { return PlayAnimation("flip", std::move(token)); }
  Task<> PlayFlipBackwardAnimation(CancellationToken token) { return PlayAnimation("flip_reverse", std::move(token)); }
  // These move the book between its place among the small books and the middle.
  Task<> PlayShowAnimation(CancellationToken token);
  Task<> PlayHideAnimation(CancellationToken token);
  Task<> PlayMovementAnimation(Engine::vec3 endPosition, CancellationToken token);

 private:
  Task<> PlayAnimation(std::string name, CancellationToken token);
  void PlayText(const char* clip);
  void SetShown(bool isShown);
  Task<> WriteRecompletionCount(int count);

  std::string _hideTriggerName = "Hide", _showTriggerName = "Show";
  Engine::Link<Engine::Animator> _animator;
  float _movementDuration = 0.5f;
  Engine::Link<Common::AnimationAdapter> _bookAnimation;
  Engine::Link<Engine::Text> _recompletionCount;
  Engine::Link<Engine::ClipPlayer> _recompletionAnimation;
};

}  // namespace Features::HallOfFarms
