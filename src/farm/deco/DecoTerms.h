/*
 * Names the localized texts of the deco collection as compile-time constants, so that a mistyped
 * name fails to compile instead of showing a missing text. Each term has a key and the shared
 * group "DecoCollection".
 */
#pragma once
#include "presentation/localization/Term.h"

namespace Common::Localization::DecoCollection {
// The constant's name repeats its key, with an underscore for the slash:
// ConfirmationPopup_AvailableNow stands for "ConfirmationPopup/AvailableNow". Keep both alike, or
// a search for one misses the other.
inline constexpr Term ConfirmationPopup_AvailableNow{"ConfirmationPopup/AvailableNow", "DecoCollection"};
inline constexpr Term ConfirmationPopup_GetNow{"ConfirmationPopup/GetNow", "DecoCollection"};
inline constexpr Term ConfirmationPopup_WillAvailable{"ConfirmationPopup/WillAvailable", "DecoCollection"};
// The only key without a part before a slash, as it belongs to no single popup.
inline constexpr Term DecoDefaultName{"DecoDefaultName", "DecoCollection"};
inline constexpr Term IntroducingDecoPopup_BtnCollect{"IntroducingDecoPopup/BtnCollect", "DecoCollection"};
inline constexpr Term IntroducingDecoPopup_Text{"IntroducingDecoPopup/Text", "DecoCollection"};
inline constexpr Term IntroducingDecoPopup_Title{"IntroducingDecoPopup/Title", "DecoCollection"};
inline constexpr Term LowOnCurrencyPopup_BtnPlay{"LowOnCurrencyPopup/BtnPlay", "DecoCollection"};
inline constexpr Term LowOnCurrencyPopup_Text{"LowOnCurrencyPopup/Text", "DecoCollection"};
inline constexpr Term LowOnCurrencyPopup_TextWithCurrency{"LowOnCurrencyPopup/TextWithCurrency", "DecoCollection"};
inline constexpr Term LowOnCurrencyPopup_Title{"LowOnCurrencyPopup/Title", "DecoCollection"};
inline constexpr Term MetaItem_Claim{"MetaItem/Claim", "DecoCollection"};
inline constexpr Term MetaItem_Live{"MetaItem/Live", "DecoCollection"};
inline constexpr Term MetaItem_Soon{"MetaItem/Soon", "DecoCollection"};
}  // namespace Common::Localization::DecoCollection
