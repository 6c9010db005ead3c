#pragma once
#include "presentation/localization/Term.h"

namespace Common::Localization::StoreCoupons {
inline constexpr Term Ended_Text{"Ended/Text", "StoreCoupons"};
inline constexpr Term Ended_Title{"Ended/Title", "StoreCoupons"};
}  // namespace Common::Localization::StoreCoupons
