#include "farm/hall/service/HallOfFarmsAnalytics.h"

#include "common/analytics/EventExtensions.h"

namespace Features::HallOfFarms {

void HallOfFarmsAnalytics::SendSwitchBookSeason(int seasonId) {
  Send(Common::AddImpressionAdditionalData(Click("hall_of_farm_switch_book_season"), "cta",
                                           "farm_season_number_" + std::to_string(seasonId)));
}

}  // namespace Features::HallOfFarms
