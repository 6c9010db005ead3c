#pragma once

#include "base/WhenAll.h"
#include "engine/text/Text.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "events/pass/api/MissionIcons.h"

// What several views of the farmer pass do alike.

namespace Features::Missions {

inline std::int64_t GetDisplayProgress(const Common::RegularMissionDto& mission) {
  return std::min(mission.Progress, mission.MissionAmount);
}

/// The bar as a share, and "3/10".
void ShowMissionProgress(Engine::Slider& bar, Engine::Text& text, float progress, std::int64_t limit);
/// A type without a picture leaves the icon as it is.
void ShowMissionIcon(Engine::Image& icon, const MissionIcons& icons, Common::MissionType type);
/// Empty for a reward that isn't counted.
std::string AmountTextOf(const Common::IReward& reward);

/// Starts the animation of each view, and ends when all have ended.
template <class Views, class Animate>
Task<> AnimateEach(const Views& views, Animate animate) {
  std::vector<Task<>> running;
  for (auto& view : views) running.push_back(animate(view));
  return WhenAll(std::move(running));
}

}  // namespace Features::Missions
