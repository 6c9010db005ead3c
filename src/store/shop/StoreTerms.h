#pragma once
#include "presentation/localization/Term.h"

namespace Common::Localization::DynamicStore {
inline constexpr Term Area_OffersLeft{"Area/OffersLeft", "DynamicStore"};
}  // namespace Common::Localization::DynamicStore
