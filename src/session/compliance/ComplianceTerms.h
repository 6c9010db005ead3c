/*
 * Gives the texts of the age gate and privacy policy popups compile-time names, so that a misspelt
 * name fails to build. Each term pairs a key with its group, and the namespaces follow the groups.
 */
#pragma once
#include "presentation/localization/Term.h"

namespace Common::Localization::AgeGate {
inline constexpr Term AgeGatePopupDescription{"AgeGatePopupDescription", "AgeGate"};
inline constexpr Term AgeGatePopupInputFieldText{"AgeGatePopupInputFieldText", "AgeGate"};
inline constexpr Term AgeGatePopupTitle{"AgeGatePopupTitle", "AgeGate"};
inline constexpr Term TooYoungPopupDescription{"TooYoungPopupDescription", "AgeGate"};
inline constexpr Term TooYoungPopupTitle{"TooYoungPopupTitle", "AgeGate"};
}  // namespace Common::Localization::AgeGate

namespace Common::Localization::PrivacyPolicy {
inline constexpr Term BtnTextAcceptAndPlay{"BtnTextAcceptAndPlay", "PrivacyPolicy"};
// The key has a slash, which a C++ identifier cannot hold, so the name has an underscore there.
inline constexpr Term InitialPopup_InfoText1{"InitialPopup/InfoText1", "PrivacyPolicy"};
inline constexpr Term InitialPopup_InfoText2{"InitialPopup/InfoText2", "PrivacyPolicy"};
inline constexpr Term UpdatedPopup_InfoText{"UpdatedPopup/InfoText", "PrivacyPolicy"};
}  // namespace Common::Localization::PrivacyPolicy
