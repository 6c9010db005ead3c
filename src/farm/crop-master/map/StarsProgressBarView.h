/*
 * Holds the numbers for one run of the stars bar and the view that shows them. The owner gives the
 * same payload to Initialize and then to Show, and can follow the count through
 * CurrentStarsUpdated.
 */
#pragma once
#include "engine/graphics/SpriteRenderer.h"
#include "engine/motion/Animator.h"
#include "engine/text/Text.h"
#include "farm/crop-master/rules/CropMasterData.h"

namespace Features::CropMaster {

// The thresholds are star totals on the same scale as the stars, not distances: the bar is empty
// at the previous one and full at the next.
struct CropMasterStarsProgressBarPayload {
  int StarsBefore = 0, StarsNow = 0;
  int PreviousStarsThreshold = 0, NextStarsThreshold = 0;
  CrateType NextCrateType{};
};

/// Counts a level's stars towards the next crate, above the player on the stone of that level.
class CropMasterStarsProgressBarView : public Engine::Component {
 public:
  // An empty bar still has a width of 30. The duration holds for both the width and the count.
  static constexpr float MinWidth = 30, MaxWidth = 130, Duration = 1;
  // Counted from the start of Show, so the entrance is under way before the stars move.
  static constexpr double ProgressDelay = 0.5;

  Event<int> CurrentStarsUpdated;
  void Initialize(const CropMasterStarsProgressBarPayload& progress);
  Task<> Show(CropMasterStarsProgressBarPayload progress, CancellationToken token);
  static float CalculateProgressBarWidth(int previousThreshold, int nextThreshold, int stars);
  static void Describe(Fields<CropMasterStarsProgressBarView>& f);

 private:
  Task<> Animate(CropMasterStarsProgressBarPayload progress, CancellationToken token);
  // For example "12/20". The second number is the whole threshold, not what is left to it.
  void SetStars(int stars, int threshold) { _text->Set(std::to_string(stars) + "/" + std::to_string(threshold)); }
  // Only the width changes; the height is read back from the sprite.
  void SetWidth(float width) { _barFilling->SetSize({width, _barFilling->Size().y}); }

  Engine::Link<Engine::Animator> _animator;
  Engine::Link<Engine::SpriteRenderer> _crate, _barFilling;
  std::vector<Engine::Sprite> _skins;  // by CrateType, without the perfect one
  Engine::Link<Engine::Text> _text;
};

}  // namespace Features::CropMaster
