/*
 * Names texts of the sync popup; both outcome texts receive the kept level, then the lost one.
 */
#pragma once
#include "presentation/localization/Term.h"

namespace Common::MenuTerms {
using Localization::Term;
inline constexpr Term Outcome{"Outcome", "SyncPopup"};
inline constexpr Term OutcomeOverPurchase{"OutcomeOverPurchase", "SyncPopup"};
inline constexpr Term Postponed{"Postponed", "SyncPopup"};
}  // namespace Common::MenuTerms
