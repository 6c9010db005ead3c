/*
 * Names the localized texts of the free and the paid wheel, each by its own key, with "LuckyWheel"
 * as the second argument throughout.
 */
#pragma once
#include "presentation/localization/Term.h"

namespace Common::Localization::LuckyWheel {
inline constexpr Term LuckyWheel_Spin{"LuckyWheel/Spin", "LuckyWheel"};
inline constexpr Term LuckyWheel_YouWin{"LuckyWheel/YouWin", "LuckyWheel"};
inline constexpr Term SuperLuckyWheel_Price{"SuperLuckyWheel/Price", "LuckyWheel"};
inline constexpr Term SuperLuckyWheel_SpinNow{"SuperLuckyWheel/SpinNow", "LuckyWheel"};
inline constexpr Term SuperLuckyWheel_YouWin{"SuperLuckyWheel/YouWin", "LuckyWheel"};
}  // namespace Common::Localization::LuckyWheel
