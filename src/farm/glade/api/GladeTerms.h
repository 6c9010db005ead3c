/*
 * Names the golden glade's localized texts as compile-time constants, so that callers use an
 * identifier the compiler checks instead of a loose string. Each Term pairs a text key with the
 * group "GoldenGlade", which is the same throughout. The C++ name is the key itself, with an
 * underscore wherever the key has a slash. The constants are inline, so the source files that
 * include them share one object per term. The list runs in alphabetical order of the keys.
 */
#pragma once
#include "presentation/localization/Term.h"

namespace Common::Localization::GoldenGlade {
inline constexpr Term BtnOk{"BtnOk", "GoldenGlade"};
inline constexpr Term BtnPlay{"BtnPlay", "GoldenGlade"};
inline constexpr Term BtnQuit{"BtnQuit", "GoldenGlade"};
inline constexpr Term BtnRetry{"BtnRetry", "GoldenGlade"};
inline constexpr Term BtnToMap{"BtnToMap", "GoldenGlade"};
inline constexpr Term Challenge{"Challenge", "GoldenGlade"};
inline constexpr Term ChallengeCompleted{"ChallengeCompleted", "GoldenGlade"};
// A slash cannot stand in a C++ identifier, so the key "ChallengeMeter/Info" is named
// ChallengeMeter_Info. The string must keep its slash, since the string is what Term receives.
inline constexpr Term ChallengeMeter_Info{"ChallengeMeter/Info", "GoldenGlade"};
inline constexpr Term ChallengeMeter_Title{"ChallengeMeter/Title", "GoldenGlade"};
inline constexpr Term ChallengeUnlockGolden{"ChallengeUnlockGolden", "GoldenGlade"};
// Info and Title under one prefix form a pair, so a popup added in this style needs both keys.
inline constexpr Term ComingSoonPopup_Info{"ComingSoonPopup/Info", "GoldenGlade"};
inline constexpr Term ComingSoonPopup_Title{"ComingSoonPopup/Title", "GoldenGlade"};
inline constexpr Term CompletedPopup_VipPoints{"CompletedPopup/VipPoints", "GoldenGlade"};
inline constexpr Term Credits{"Credits", "GoldenGlade"};
inline constexpr Term Gems{"Gems", "GoldenGlade"};
inline constexpr Term GladeChestInfo{"GladeChestInfo", "GoldenGlade"};
inline constexpr Term GladeLocked_Info{"GladeLocked/Info", "GoldenGlade"};
inline constexpr Term GladeLocked_Title{"GladeLocked/Title", "GoldenGlade"};
inline constexpr Term GladePyramidInfo{"GladePyramidInfo", "GoldenGlade"};
inline constexpr Term GladeUpdated{"GladeUpdated", "GoldenGlade"};
inline constexpr Term GoldenGladeName{"GoldenGladeName", "GoldenGlade"};
// The LosePopup keys are written without a slash, unlike the WinPopup ones, so name and key are
// identical here.
inline constexpr Term LosePopupOhNo{"LosePopupOhNo", "GoldenGlade"};
inline constexpr Term LosePopupRemoveAllCards{"LosePopupRemoveAllCards", "GoldenGlade"};
inline constexpr Term LosePopupTryAgain{"LosePopupTryAgain", "GoldenGlade"};
inline constexpr Term NotYetPopup_Info{"NotYetPopup/Info", "GoldenGlade"};
inline constexpr Term NotYetPopup_Title{"NotYetPopup/Title", "GoldenGlade"};
inline constexpr Term PyramidComplete_Info{"PyramidComplete/Info", "GoldenGlade"};
inline constexpr Term PyramidComplete_Title{"PyramidComplete/Title", "GoldenGlade"};
inline constexpr Term QuitPopup_Info{"QuitPopup/Info", "GoldenGlade"};
inline constexpr Term QuitPopup_Title{"QuitPopup/Title", "GoldenGlade"};
// Name and key agree letter for letter here too. Changing the string alone would change the key
// that is looked up.
inline constexpr Term ReplayBnt{"ReplayBnt", "GoldenGlade"};
inline constexpr Term RowCompletePopup_Info{"RowCompletePopup/Info", "GoldenGlade"};
inline constexpr Term RowCompletePopup_Title{"RowCompletePopup/Title", "GoldenGlade"};
inline constexpr Term SecretCarrotPopup_Info{"SecretCarrotPopup/Info", "GoldenGlade"};
inline constexpr Term SecretCarrotPopup_Title{"SecretCarrotPopup/Title", "GoldenGlade"};
inline constexpr Term ToFarm{"ToFarm", "GoldenGlade"};
inline constexpr Term TopInfoPopup_Info{"TopInfoPopup/Info", "GoldenGlade"};
inline constexpr Term TopInfoPopup_Title{"TopInfoPopup/Title", "GoldenGlade"};
inline constexpr Term TutorialButtonForcedIntro{"TutorialButtonForcedIntro", "GoldenGlade"};
inline constexpr Term TutorialButtonIntro{"TutorialButtonIntro", "GoldenGlade"};
inline constexpr Term TutorialChallengeFirst{"TutorialChallengeFirst", "GoldenGlade"};
inline constexpr Term TutorialChallengeFirstGold{"TutorialChallengeFirstGold", "GoldenGlade"};
inline constexpr Term TutorialMoreIntro{"TutorialMoreIntro", "GoldenGlade"};
// These four keys share a prefix but follow no Info and Title pattern.
inline constexpr Term WinPopup_CardsClearedText{"WinPopup/CardsClearedText", "GoldenGlade"};
inline constexpr Term WinPopup_ChallengeCompletedText{"WinPopup/ChallengeCompletedText", "GoldenGlade"};
inline constexpr Term WinPopup_CreditsCollectedText{"WinPopup/CreditsCollectedText", "GoldenGlade"};
inline constexpr Term WinPopup_YouWon{"WinPopup/YouWon", "GoldenGlade"};
}  // namespace Common::Localization::GoldenGlade
