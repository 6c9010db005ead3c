#pragma once
#include "presentation/localization/Term.h"

namespace Common::Localization::Piggy {
inline constexpr Term PiggyInfoPopup_Board1Text{"PiggyInfoPopup/Board1Text", "Piggy"};
inline constexpr Term PiggyInfoPopup_Board2Text{"PiggyInfoPopup/Board2Text", "Piggy"};
inline constexpr Term PiggyInfoPopup_Board3Text{"PiggyInfoPopup/Board3Text", "Piggy"};
inline constexpr Term PiggyInfoPopup_Icon1Text{"PiggyInfoPopup/Icon1Text", "Piggy"};
inline constexpr Term PiggyInfoPopup_Icon2Text{"PiggyInfoPopup/Icon2Text", "Piggy"};
inline constexpr Term PiggyInfoPopup_Icon3Text{"PiggyInfoPopup/Icon3Text", "Piggy"};
inline constexpr Term PiggyMainPopup_BenefitsTitleText{"PiggyMainPopup/BenefitsTitleText", "Piggy"};
inline constexpr Term PiggyMainPopup_NoInternetPopupText{"PiggyMainPopup/NoInternetPopupText", "Piggy"};
inline constexpr Term PiggyMainPopup_PurchaseButtonInactiveText{"PiggyMainPopup/PurchaseButtonInactiveText", "Piggy"};
inline constexpr Term PiggyMainPopup_ShopRedirectText{"PiggyMainPopup/ShopRedirectText", "Piggy"};
inline constexpr Term PiggyMainPopup_SleepSignTitleText{"PiggyMainPopup/SleepSignTitleText", "Piggy"};
inline constexpr Term PiggyMainPopup_TitleText{"PiggyMainPopup/TitleText", "Piggy"};
inline constexpr Term PiggyPurchasInterruptedPopup_Text{"PiggyPurchasInterruptedPopup/Text", "Piggy"};
inline constexpr Term PiggyTutorials_PiggyFirstTimeTutorialText{"PiggyTutorials/PiggyFirstTimeTutorialText", "Piggy"};
inline constexpr Term PiggyTutorials_PiggyFreemiumTutorialText{"PiggyTutorials/PiggyFreemiumTutorialText", "Piggy"};
inline constexpr Term PiggyTutorials_PiggyMaxedOutTutorialText{"PiggyTutorials/PiggyMaxedOutTutorialText", "Piggy"};
inline constexpr Term PiggyTutorials_PiggyNotAGoodDealTutorial_Footer{"PiggyTutorials/PiggyNotAGoodDealTutorial/Footer",
                                                                      "Piggy"};
inline constexpr Term PiggyTutorials_PiggyNotAGoodDealTutorial_Text{"PiggyTutorials/PiggyNotAGoodDealTutorial/Text",
                                                                    "Piggy"};
inline constexpr Term PiggyTutorials_PiggyNotAGoodDealTutorial_Title{"PiggyTutorials/PiggyNotAGoodDealTutorial/Title",
                                                                     "Piggy"};
inline constexpr Term RewardsView_TitleText{"RewardsView/TitleText", "Piggy"};
}  // namespace Common::Localization::Piggy
