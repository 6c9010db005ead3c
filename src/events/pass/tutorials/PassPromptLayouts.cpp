#include "events/pass/tutorials/PassPromptLayouts.h"

#include "tutorials/core/TutorialData.h"

namespace Features::Missions::PassPrompts {

using namespace Common::Tutorial;
using Engine::vec2;

constexpr float kDark = 0.82f;

static HoleLayout SquareHole(vec2 offset, vec2 startSize, vec2 endSize) {
  return {offset, startSize, endSize, kDark, TutorialHighlighterMaskType::Square};
}

/// Helps a player who hesitates.
static HandLayout LateHand(vec2 offset) {
  return {.Offset = offset, .Angle = 45, .Animation = TutorialHandAnimationType::FadeLong, .Delay = 5};
}

PromptLayout PremiumBadge() {
  return {.Hole = HoleLayout{.Alpha = kDark}, .Hand = LateHand({140, -100}), .Tap = PromptTap::TargetWithClick};
}

PromptLayout FreeBadge() {
  auto layout = PremiumBadge();
  layout.ArrowKey = TutorialArrowKey::SemiStraightArrowKey;
  return layout;
}

PromptLayout MissionsTabButton() {
  return {.Hole = HoleLayout{.Alpha = kDark},
          .ArrowKey = TutorialArrowKey::SemiStraightArrowKey,
          .Hand = LateHand({200, -80})};
}

PromptLayout MissionCells(int count) {
  vec2 size(440 * count, 150);
  return {.Hole = SquareHole({0, 0}, size, size), .Tap = PromptTap::Anywhere};
}

PromptLayout PremiumSide() {
  vec2 size(1790, 420);
  return {.Hole = HoleLayout{{0, 190}, size, size, 0.62f, TutorialHighlighterMaskType::Square},
          .Tap = PromptTap::Anywhere};
}

PromptLayout FirstMilestone() { return {.Hole = SquareHole({0, 0}, {560, 1480}, {280, 740}), .Tap = PromptTap::None}; }

PromptLayout FirstPremiumReward() {
  return {.Hand = HandLayout{.Offset = {80, -100}, .Angle = 30, .Delay = 1}, .Tap = PromptTap::TargetWithClick};
}

}  // namespace Features::Missions::PassPrompts
