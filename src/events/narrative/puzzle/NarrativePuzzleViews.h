#pragma once
#include "engine/motion/Animator.h"
#include "engine/ui/CanvasGroup.h"
#include "presentation/audio/AudioComponents.h"
#include "presentation/graphics/Shine.h"
#include "presentation/skins/DynamicView.h"

namespace Features::Narrative {

enum class NarrativePuzzleState { Undefined, Locked, Revealed };

/// One piece. Its skin gives it its place and both pictures.
class NarrativePuzzleElementView : public Engine::Component {
 public:
  Common::DynamicAssets::DynamicView& DynamicView() const { return *_dynamicView; }
  void Setup(NarrativePuzzleState state) const;
  Task<> FadeIn(CancellationToken token);
  /// Drops into its place.
  Task<> Place(CancellationToken token);

  static void Describe(Fields<NarrativePuzzleElementView>& f);

 private:
  Engine::Link<Common::DynamicAssets::DynamicView> _dynamicView;
  Engine::Link<Engine::Node> _revealedDynamicImage, _lockedDynamicImage;
  Engine::Link<Engine::CanvasGroup> _canvasGroup;
  Engine::Link<Engine::Animator> _animator;
  Engine::Link<Common::Audio> _puzzlePlaceholderRevealAudio;
};

/// What the popup's container holds; one kind for each type of event.
class NarrativeBaseFeatureView : public Engine::Component {
 public:
  virtual Task<> SetCompletedState(CancellationToken token) = 0;
  virtual void SetCompletedStateImmediately() = 0;
  /// Played when the popup opens on a finished story.
  virtual Task<> PlayFinalization() = 0;
};

class NarrativePuzzleView : public NarrativeBaseFeatureView {
 public:
  Engine::Node& PiecesParent() const { return *_piecesParent; }
  Common::DynamicAssets::DynamicView& RootDynamicView() const { return *_rootDynamicView; }
  /// Slots beyond the last sound are silent.
  void PlayPlacingSound(int slot) const;

  Task<> SetCompletedState(CancellationToken token) override;
  void SetCompletedStateImmediately() override;
  Task<> PlayFinalization() override { return _finalImageShinyAnimator->PlayOnce(Destroyed()); }

  static void Describe(Fields<NarrativePuzzleView>& f);

 private:
  void ShowFinalBackground() const;

  Engine::Link<Engine::Node> _piecesParent, _startBackground, _finalBackground;
  Engine::Link<Engine::CanvasGroup> _piecesCanvasGroup;
  Engine::Link<Common::DynamicAssets::DynamicView> _rootDynamicView;
  Engine::Link<Common::ShinyGraphicAnimator> _finalImageShinyAnimator;
  std::vector<Engine::Link<Common::Audio>> _puzzlePlacingAudios;  // by slot
};

}  // namespace Features::Narrative
