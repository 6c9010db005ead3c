/*
 * Names the localized texts of the retention screens as compile-time constants. Each Term holds
 * the text's own name and a group, and the group repeats the namespace around it. Both are plain
 * strings, so the compiler notices a misspelt constant but not a misspelt string. Being inline,
 * the constants can be included in many source files without clashing.
 */
#pragma once
#include "presentation/localization/Term.h"

namespace Common::Localization::DailyGoodies {
inline constexpr Term Day{"Day", "DailyGoodies"};
inline constexpr Term TitleSmall{"TitleSmall", "DailyGoodies"};
inline constexpr Term Week{"Week", "DailyGoodies"};
}  // namespace Common::Localization::DailyGoodies

namespace Common::Localization::RateUs {
inline constexpr Term ContactUsBtn{"ContactUsBtn", "RateUs"};
inline constexpr Term HereIsAGift{"HereIsAGift", "RateUs"};
inline constexpr Term RateYourExperience{"RateYourExperience", "RateUs"};
inline constexpr Term ReviewUsBtn{"ReviewUsBtn", "RateUs"};
inline constexpr Term SpreadTheJoy{"SpreadTheJoy", "RateUs"};
inline constexpr Term ThanksForSharing{"ThanksForSharing", "RateUs"};
inline constexpr Term WeLoveToHearFeedback{"WeLoveToHearFeedback", "RateUs"};
inline constexpr Term Yay{"Yay", "RateUs"};
}  // namespace Common::Localization::RateUs

namespace Common::Localization::RecognitionPopup {
inline constexpr Term RecognitionDescription{"RecognitionDescription", "RecognitionPopup"};
inline constexpr Term RecognitionHeader{"RecognitionHeader", "RecognitionPopup"};
}  // namespace Common::Localization::RecognitionPopup

namespace Common::Localization::WhatsNewPopup {
inline constexpr Term BottomText{"BottomText", "WhatsNewPopup"};
inline constexpr Term FbGiftText{"FbGiftText", "WhatsNewPopup"};
inline constexpr Term NewInfo{"NewInfo", "WhatsNewPopup"};
inline constexpr Term SaGiftText{"SaGiftText", "WhatsNewPopup"};
inline constexpr Term TakeItButton{"TakeItButton", "WhatsNewPopup"};
// So general a name is told apart by its group, which is why the group has to be given with each
// term.
inline constexpr Term Title{"Title", "WhatsNewPopup"};
}  // namespace Common::Localization::WhatsNewPopup
