/*
 * Holds the keys of translated texts as compile-time constants, in one namespace for messages and
 * one for personal offers. A constant is named after its key with the slash turned into an
 * underscore: "NoInternetPopup/Title" is NoInternetPopup_Title. The second string is the same
 * throughout a namespace.
 */
#pragma once
#include "presentation/localization/Term.h"

namespace Common::Localization::InApps {
inline constexpr Term InAppsLoader_LoadingText{"InAppsLoader/LoadingText", "InApps"};
inline constexpr Term NoInternetPopup_Text{"NoInternetPopup/Text", "InApps"};
inline constexpr Term NoInternetPopup_Title{"NoInternetPopup/Title", "InApps"};
}  // namespace Common::Localization::InApps

namespace Common::Localization::PersonalOffers {
inline constexpr Term PersonalOfferLayout_FreePurchaseButtonText{"PersonalOfferLayout/FreePurchaseButtonText",
                                                                 "PersonalOffers"};
inline constexpr Term PersonalOfferLoader_LoadingText{"PersonalOfferLoader/LoadingText", "PersonalOffers"};
inline constexpr Term PersonalOfferLoader_PurchasingText{"PersonalOfferLoader/PurchasingText", "PersonalOffers"};
inline constexpr Term PersonalOfferPopup_LetsGo{"PersonalOfferPopup/LetsGo", "PersonalOffers"};
}  // namespace Common::Localization::PersonalOffers
