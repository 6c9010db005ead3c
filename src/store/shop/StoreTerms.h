#pragma once
#include "presentation/localization/Term.h"

namespace Common::Localization::DynamicStore {
inline constexpr Term Area_OffersLeft{"Area/OffersLeft", "DynamicStore"};
inline constexpr Term ProductChanged_Text{"ProductChanged/Text", "DynamicStore"};
inline constexpr Term ProductChanged_Title{"ProductChanged/Title", "DynamicStore"};
}  // namespace Common::Localization::DynamicStore
