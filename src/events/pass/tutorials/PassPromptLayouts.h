#pragma once

#include "tutorials/core/LaidOutPrompt.h"

// What the lessons of the farmer pass show around their targets.

namespace Features::Missions::PassPrompts {

using Common::Tutorial::PromptLayout;

PromptLayout FreeBadge();
PromptLayout PremiumBadge();

// These point into the popup.
PromptLayout MissionsTabButton();
/// Lies around the middle of the missions' rewards.
PromptLayout MissionCells(int count);
/// Lies around the trail.
PromptLayout PremiumSide();
PromptLayout FirstMilestone();
PromptLayout FirstPremiumReward();

}  // namespace Features::Missions::PassPrompts
