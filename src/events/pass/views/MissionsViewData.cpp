/*
 * Turns mission and reward data into the texts, bar values and pictures that the pass views share.
 */
#include "events/pass/views/MissionsViewData.h"

#include <cmath>

#include "common/finance/RewardTexts.h"
#include "common/numbers/ScientificNotation.h"

namespace Features::Missions {

// The text is rounded but the bar is not: 2.6 of 10 gives "3/10" and a share of 0.26. A limit of
// zero gives an empty bar instead of a division by zero.
void ShowMissionProgress(Engine::Slider& bar, Engine::Text& text, float progress, std::int64_t limit) {
  text.Set(std::to_string(std::llrint(progress)) + "/" + std::to_string(limit));
  bar.SetValue(limit > 0 ? progress / float(limit) : 0);
}

void ShowMissionIcon(Engine::Image& icon, const MissionIcons& icons, Common::MissionType type) {
  if (auto found = icons.SpriteByType.find(type); found != icons.SpriteByType.end()) icon.SetPicture(found->second);
}

std::string AmountTextOf(const Common::IReward& reward) {
  auto* counted = dynamic_cast<const Common::RewardWithAmount*>(&reward);
  if (!counted) return "";
  return IsDecoType(reward) ? Common::ScientificNotation::ToShortString(counted->Amount)
                            : GetStringToShowBySkuId(*counted);
}

}  // namespace Features::Missions
