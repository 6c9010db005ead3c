#pragma once
#include "presentation/localization/Terms.h"

namespace Common::MenuTerms {
using Localization::Term;
inline constexpr Term FacebookConnect_Connected{"FacebookConnect/Connected", "SettingsPopup"};
inline constexpr Term Outcome{"Outcome", "SyncPopup"};
}  // namespace Common::MenuTerms
