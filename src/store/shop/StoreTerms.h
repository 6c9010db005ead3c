#pragma once
#include "presentation/localization/Term.h"

namespace Common::Localization::DynamicStore {
inline constexpr Term Area_OffersLeft{"Area/OffersLeft", "DynamicStore"};
inline constexpr Term PricesChanged_Text{"PricesChanged/Text", "DynamicStore"};
inline constexpr Term PricesChanged_Title{"PricesChanged/Title", "DynamicStore"};
}  // namespace Common::Localization::DynamicStore
