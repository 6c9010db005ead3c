#include "events/pass/tutorials/PassPromptLayouts.h"

#include "tutorials/core/TutorialData.h"

namespace Features::Missions::PassPrompts {

using namespace Common::Tutorial;
using Common::PivotPreset;
using Engine::vec2;

constexpr float kDark = 0.82f;

static HoleLayout SquareHole(vec2 offset, vec2 startSize, vec2 endSize) {
  return {offset, startSize, endSize, kDark, TutorialHighlighterMaskType::Square};
}

static TextLayout TextAbove(vec2 offset, float fontSize = 50) {
  return {.Offset = offset,
          .FontSize = fontSize,
          .Alignment = Engine::TextAlign::Center | Engine::TextAlign::Bottom,
          .Pivot = PivotPreset::BottomCenter};
}

/// For a player who hesitates.
static HandLayout LateHand(vec2 offset) {
  return {.Offset = offset, .Angle = 45, .Animation = TutorialHandAnimationType::FadeLong, .Delay = 5};
}

PromptLayout PremiumBadge() {
  return {.Hole = HoleLayout{.StartSize = vec2(600), .EndSize = vec2(300), .Alpha = kDark},
          .Text = TextAbove({0, 200}),
          .Hand = LateHand({140, -100}),
          .Tap = PromptTap::TargetWithClick};
}

PromptLayout FreeBadge() {
  auto layout = PremiumBadge();
  layout.Text = TextAbove({0, 320});
  layout.Arrow = ArrowLayout{TutorialArrowKey::SemiStraightArrowKey, {190, 210}, {0, 180, 120}};
  return layout;
}

PromptLayout MissionsTabButton() {
  return {.Hole = SquareHole({0, 0}, {860, 280}, {430, 140}),
          .Text = TextLayout{.Offset = {80, -280}, .FontSize = 64, .Pivot = PivotPreset::TopLeft},
          .Arrow = ArrowLayout{TutorialArrowKey::SemiStraightArrowKey, {0, -210}, {0, 0, -80}},
          .Hand = LateHand({200, -80})};
}

PromptLayout MissionCells(int count) {
  vec2 size(440 * count, 150);
  return {.Hole = SquareHole({0, 0}, size, size), .Text = TextAbove({0, 150}, 64), .Tap = PromptTap::Anywhere};
}

PromptLayout PremiumSide() {
  vec2 size(1790, 420);
  return {.Hole = SquareHole({0, 190}, size, size), .Text = TextAbove({0, 440}, 64), .Tap = PromptTap::Anywhere};
}

PromptLayout FirstMilestone() {
  return {
      .Hole = SquareHole({0, 0}, {560, 1480}, {280, 740}), .Text = TextAbove({460, 400}, 64), .Tap = PromptTap::None};
}

PromptLayout FirstPremiumReward() {
  return {.Hand = HandLayout{.Offset = {80, -100}, .Angle = 30, .Delay = 1}, .Tap = PromptTap::TargetWithClick};
}

}  // namespace Features::Missions::PassPrompts
