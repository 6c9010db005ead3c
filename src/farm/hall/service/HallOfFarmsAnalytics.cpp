/*
 * Reports a switch to another season's book as a click whose Cta field names the season: season 3
 * gives "farm_season_number_3".
 */
#include "farm/hall/service/HallOfFarmsAnalytics.h"

#include "common/analytics/EventExtensions.h"
#include "common/analytics/EventFields.h"

namespace Features::HallOfFarms {

void HallOfFarmsAnalytics::SendSwitchBookSeason(int seasonId) {
  Send(Common::AddImpressionAdditionalData(Click("hall_of_farm_switch_book_season"), Common::CommonEventFields::Cta,
                                           "farm_season_number_" + std::to_string(seasonId)));
}

}  // namespace Features::HallOfFarms
