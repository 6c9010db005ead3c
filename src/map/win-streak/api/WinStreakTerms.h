/*
 * Names the streak's texts as compile-time terms, so that callers pass an identifier the compiler
 * checks instead of a bare string. Each identifier is its key with the slashes turned into
 * underscores, which lets a key be found from the code and the other way round. The terms hold no
 * text themselves: GetTranslation fetches it, as the lessons and the popup's transition do before
 * they show anything.
 */
#pragma once
#include "presentation/localization/Term.h"

namespace Common::Localization::WinStreak {
inline constexpr Term AreYouSureWithCarrotsPopup_TextContainer{"AreYouSureWithCarrotsPopup/TextContainer", "WinStreak"};
inline constexpr Term CarrotTipPermanent_Text{"CarrotTipPermanent/Text", "WinStreak"};
inline constexpr Term CarrotTipTimer_Text{"CarrotTipTimer/Text", "WinStreak"};
inline constexpr Term InfoPopup_Footer_Text{"InfoPopup/Footer/Text", "WinStreak"};
inline constexpr Term InfoPopup_IconBoost_InfoText{"InfoPopup/IconBoost/InfoText", "WinStreak"};
inline constexpr Term InfoPopup_IconBoost_Text{"InfoPopup/IconBoost/Text", "WinStreak"};
inline constexpr Term InfoPopup_IconCollect_InfoText{"InfoPopup/IconCollect/InfoText", "WinStreak"};
inline constexpr Term InfoPopup_IconCollect_Text{"InfoPopup/IconCollect/Text", "WinStreak"};
inline constexpr Term InfoPopup_IconWin_InfoText{"InfoPopup/IconWin/InfoText", "WinStreak"};
inline constexpr Term InfoPopup_IconWin_Text{"InfoPopup/IconWin/Text", "WinStreak"};
inline constexpr Term InfoPopup_InfoIconCarrot_Text{"InfoPopup/InfoIconCarrot/Text", "WinStreak"};
inline constexpr Term InfoPopup_InfoIconStreak_Text{"InfoPopup/InfoIconStreak/Text", "WinStreak"};
inline constexpr Term LevelStartModes_TutorialBubbleCarrots_Text{"LevelStartModes/TutorialBubbleCarrots/Text",
                                                                 "WinStreak"};
// Set together with its title by WinStreakTransitionPartView::Show, which picks either this pair
// or the TipTimer one.
inline constexpr Term TipPermanent_Text{"TipPermanent/Text", "WinStreak"};
inline constexpr Term TipPermanent_TitleText{"TipPermanent/TitleText", "WinStreak"};
inline constexpr Term TipTimer_Text{"TipTimer/Text", "WinStreak"};
inline constexpr Term TipTimer_TitleText{"TipTimer/TitleText", "WinStreak"};
// Differs from the next key by a single letter, so a mix-up of the two compiles and shows the
// wrong text.
inline constexpr Term WinStreakAreYouSureWithCarrotsPopup_CarrotsText{"WinStreakAreYouSureWithCarrotsPopup/CarrotsText",
                                                                      "WinStreak"};
inline constexpr Term WinStreakAreYouSureWithCarrotsPopup_CarrotText{"WinStreakAreYouSureWithCarrotsPopup/CarrotText",
                                                                     "WinStreak"};
inline constexpr Term WinStreakAreYouSureWithCarrotsPopup_Header{"WinStreakAreYouSureWithCarrotsPopup/Header",
                                                                 "WinStreak"};
inline constexpr Term WinStreakMainPopup_Button_Text{"WinStreakMainPopup/Button/Text", "WinStreak"};
inline constexpr Term WinStreakMainPopup_Frame_Text{"WinStreakMainPopup/Frame/Text", "WinStreak"};
inline constexpr Term WinStreakMainPopup_GoldBadge_Text{"WinStreakMainPopup/GoldBadge/Text", "WinStreak"};
inline constexpr Term WinStreakMainPopup_WoodBadge_Text{"WinStreakMainPopup/WoodBadge/Text", "WinStreak"};
// The lesson joins this with the text below into one block: the header first, at 130% size, then a
// line break, then the text.
inline constexpr Term WinStreakTutorials_AfterFifthWin_HeaderText{"WinStreakTutorials/AfterFifthWin/HeaderText",
                                                                  "WinStreak"};
inline constexpr Term WinStreakTutorials_AfterFifthWin_Text{"WinStreakTutorials/AfterFifthWin/Text", "WinStreak"};
// Belongs to the lesson that is due at one carrot; the CarrotWin text comes at four.
inline constexpr Term WinStreakTutorials_AfterFirstWin_Text{"WinStreakTutorials/AfterFirstWin/Text", "WinStreak"};
inline constexpr Term WinStreakTutorials_CarrotCard_Text{"WinStreakTutorials/CarrotCard/Text", "WinStreak"};
inline constexpr Term WinStreakTutorials_CarrotWin_Text{"WinStreakTutorials/CarrotWin/Text", "WinStreak"};
// The popup's half of this lesson adds no text of its own, so only the badge has a term.
inline constexpr Term WinStreakTutorials_FirstImpression_BadgeText{"WinStreakTutorials/FirstImpression/BadgeText",
                                                                   "WinStreak"};
inline constexpr Term WinStreakTutorials_PlayfieldMeter_Text{"WinStreakTutorials/PlayfieldMeter/Text", "WinStreak"};
}  // namespace Common::Localization::WinStreak
