#include "common/rewards/SkuChange.h"

#include "base/EnumNames.h"

namespace Common {

std::string ConvertToString(SkuChangeSource source) {
  switch (source) {
    case SkuChangeSource::FarmerPassMilestone: return "my_trail_milestone";
    case SkuChangeSource::FarmerPassGoldenTicket: return "my_trail_perks";
    case SkuChangeSource::FarmerPassFinalMilestone: return "my_trail_completed";
    case SkuChangeSource::FarmerPassDoorMilestone: return "my_trail_door_milestone";
    case SkuChangeSource::FarmerPassTutorial: return "my_trail_tutorial";
    default: return ToText(source);
  }
}
std::string SkuChangeInfo::GetSkuChangeSourceName() const { return ConvertToString(Source); }

}  // namespace Common
