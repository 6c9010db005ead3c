#pragma once
#include "presentation/localization/Term.h"

namespace Common::Localization::Contests {
inline constexpr Term NameRefusedTitle{"NameRefusedTitle", "Contests"};
inline constexpr Term NameRefused{"NameRefused", "Contests"};
}  // namespace Common::Localization::Contests
