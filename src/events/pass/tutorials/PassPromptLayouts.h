#pragma once

#include "tutorials/core/LaidOutPrompt.h"

// What the lessons of the farmer pass show around their targets.

namespace Features::Missions::PassPrompts {

using Common::Tutorial::PromptLayout;

// Around the badge.
PromptLayout FreeBadge();
PromptLayout PremiumBadge();

// In the popup.
PromptLayout MissionsTabButton();
/// Around the middle of their rewards.
PromptLayout MissionCells(int count);
/// Around the trail.
PromptLayout PremiumSide();
PromptLayout FirstMilestone();
PromptLayout FirstPremiumReward();

}  // namespace Features::Missions::PassPrompts
