#include "common/player/repositories/PlayerDataAnalytics.h"

#include "common/flags/FeaturesID.h"

namespace Common {

void PlayerDataAnalytics::Report(const std::string& reason, const std::string& failType) {
  if (!_use.Segmentation->IsActiveFeature(FeaturesID::PlayerDataTechEventsEnabled)) return;
  _use.Stream->SendAsync(_use.Events->Create("player_data_tech_event")
                             .With("reason", reason)
                             .With("fail_type", failType)
                             .With("is_online", _use.OnlineStatus->IsOnline()));
}

}  // namespace Common
