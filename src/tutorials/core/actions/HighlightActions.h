#pragma once
#include "tutorials/core/TutorialAction.h"
#include "tutorials/core/TutorialCanvas.h"
#include "tutorials/core/views/HighlightViews.h"

// In the configurations of all actions TargetTransform is the parent of the view, positions are the world's, rotations
// are degrees in the parent's space, and sizes are in the parent's units.

namespace Common::Tutorial {

struct TutorialHighlighterActionConfig {
  Engine::Link<Engine::Node> TargetTransform;
  Engine::vec2 TargetPosition{0};
  Engine::vec3 TargetRotation{0};
  Engine::vec2 StartRectSize{0}, EndRectSize{0};
  TutorialHighlighterMaskType MaskType = TutorialHighlighterMaskType::Circle;
  TutorialHighlighterMaskImageType MaskImageType = TutorialHighlighterMaskImageType::Tiled;
  float TargetAlpha = 0.5f;
  bool BlockRaycasts = true;  ///< from the initialization on, and in the hole too
};

/// A hole with a seam close around an area of the screen.
TutorialHighlighterActionConfig HoleAround(const Engine::Rect& area, Engine::Node& targetTransform);

/// Darkens the screen around a hole that shrinks onto its target.
class TutorialHighlighterAction
    : public PooledTutorialAction<TutorialHighlighterActionConfig, TutorialHighlighterView> {
 public:
  TutorialHighlighterAction() : PooledTutorialAction("TutorialHighlighter") {}

 protected:
  Task<> OnInitializeAction(CancellationToken token) override;
  Task<> OnRunningAction(CancellationToken token) override;
};

struct TutorialGPURendererActionConfig {
  Engine::Link<Engine::Node> TargetTransform;
  float TargetAlpha = 0.5f;
};

/// Darkens the screen for any number of TutorialGPUHighlighterActions.
class TutorialGPURendererAction : public PooledTutorialAction<TutorialGPURendererActionConfig, TutorialGPURenderView> {
 public:
  explicit TutorialGPURendererAction(Ref<TutorialCanvas> canvas)
      : PooledTutorialAction("TutorialGPURenderer"), _canvas(std::move(canvas)) {}

 protected:
  Task<> OnInitializeAction(CancellationToken token) override;
  Task<> OnRunningAction(CancellationToken token) override;
  Task<> HideView(bool isForced) override;

 private:
  Ref<TutorialCanvas> _canvas;
};

struct TutorialGPUHighlighterActionConfig {
  Engine::vec2 TargetPosition{0};
  Engine::vec3 TargetRotation{0};
  Engine::vec2 StartRectSize{0}, EndRectSize{0};
  Engine::vec2 SpawnPosition{0};
};

/// A hole that flies onto its target. A TutorialGPURendererAction must be initialized before it runs.
class TutorialGPUHighlighterAction
    : public PooledTutorialAction<TutorialGPUHighlighterActionConfig, TutorialGPUHighlighterView> {
 public:
  explicit TutorialGPUHighlighterAction(Ref<TutorialCanvas> canvas)
      : PooledTutorialAction("TutorialGPUHighlighter", 2), _canvas(std::move(canvas)) {}

 protected:
  Task<> OnRunningAction(CancellationToken token) override;

 private:
  Ref<TutorialCanvas> _canvas;
};

struct TutorialGlowActionConfig {
  Engine::Link<Engine::Node> TargetTransform;
  Engine::vec2 TargetPosition{0};
  Engine::vec3 TargetScale{1};
};

class TutorialGlowAction : public PooledTutorialAction<TutorialGlowActionConfig, TutorialGlowView> {
 public:
  TutorialGlowAction() : PooledTutorialAction("TutorialGlow") {}

 protected:
  Task<> OnRunningAction(CancellationToken token) override;
};

}  // namespace Common::Tutorial
