/*
 * Compile-time keys for the tournament's texts, which let code hand a checked constant to
 * GetTranslation instead of spelling out a string. A Term here pairs a key with the string
 * "Tournament", and the constant bears the name of its key, with an underscore where the key has a
 * slash. The timer and the badge look up the texts for an ended tournament here and keep the
 * translation for later updates. The compiler checks the constant's name but not the key inside
 * it, so a misspelt key still builds.
 */
#pragma once
#include "presentation/localization/Term.h"

namespace Common::Localization::Tournament {
// Being inline and constexpr, a constant is one object for all sources that include this header,
// and it is ready before any code runs, so static initialisers may use it too.
inline constexpr Term ChooseLuckyCardDescription1{"ChooseLuckyCardDescription1", "Tournament"};
inline constexpr Term ChooseLuckyCardDescription2{"ChooseLuckyCardDescription2", "Tournament"};
inline constexpr Term CompeteButton{"CompeteButton", "Tournament"};
inline constexpr Term ContinueButton{"ContinueButton", "Tournament"};
inline constexpr Term EnterNameButton{"EnterNameButton", "Tournament"};
inline constexpr Term EnterNameHeaderText{"EnterNameHeaderText", "Tournament"};
inline constexpr Term EnterNameHintText{"EnterNameHintText", "Tournament"};
inline constexpr Term ErrorCloseButton{"ErrorCloseButton", "Tournament"};
inline constexpr Term ErrorOkButton{"ErrorOkButton", "Tournament"};
inline constexpr Term ErrorOops{"ErrorOops", "Tournament"};
inline constexpr Term ErrorWeAreStillCalculating{"ErrorWeAreStillCalculating", "Tournament"};
// A slash is part of the key but can't stand in a C++ name: "InfoPopup/IconCollectDescription"
// becomes InfoPopup_IconCollectDescription. Keep the slash in the string when adding a key to this
// group.
inline constexpr Term InfoPopup_IconCollectDescription{"InfoPopup/IconCollectDescription", "Tournament"};
inline constexpr Term InfoPopup_IconCollectLabel{"InfoPopup/IconCollectLabel", "Tournament"};
inline constexpr Term InfoPopup_IconPlayDescription{"InfoPopup/IconPlayDescription", "Tournament"};
inline constexpr Term InfoPopup_IconPlayLabel{"InfoPopup/IconPlayLabel", "Tournament"};
inline constexpr Term InfoPopup_IconWinDescription{"InfoPopup/IconWinDescription", "Tournament"};
inline constexpr Term InfoPopup_IconWinLabel{"InfoPopup/IconWinLabel", "Tournament"};
inline constexpr Term InfoPopup_ModePanel{"InfoPopup/ModePanel", "Tournament"};
inline constexpr Term InfoPopup_ReplayAvailable{"InfoPopup/ReplayAvailable", "Tournament"};
inline constexpr Term LeaderboardSearchingForPlayers{"LeaderboardSearchingForPlayers", "Tournament"};
inline constexpr Term LosePopupCongratsText{"LosePopupCongratsText", "Tournament"};
inline constexpr Term LosePopupSeeYouText{"LosePopupSeeYouText", "Tournament"};
// Title and description are separate keys, here as for the RemainingStackCard and Streak triggers
// below.
inline constexpr Term LuckyCardTriggerDescription{"LuckyCardTriggerDescription", "Tournament"};
inline constexpr Term LuckyCardTriggerTitle{"LuckyCardTriggerTitle", "Tournament"};
inline constexpr Term OfflineGoOnlineToCompete{"OfflineGoOnlineToCompete", "Tournament"};
inline constexpr Term OfflineYouNeedInternetConnection{"OfflineYouNeedInternetConnection", "Tournament"};
inline constexpr Term OfflineYouveGone{"OfflineYouveGone", "Tournament"};
inline constexpr Term OkButtonText{"OkButtonText", "Tournament"};
inline constexpr Term PickButton{"PickButton", "Tournament"};
inline constexpr Term RemainingStackCardTriggerDescription{"RemainingStackCardTriggerDescription", "Tournament"};
inline constexpr Term RemainingStackCardTriggerTitle{"RemainingStackCardTriggerTitle", "Tournament"};
inline constexpr Term RulesHintFirstPart{"RulesHintFirstPart", "Tournament"};
inline constexpr Term RulesHintSecondPart{"RulesHintSecondPart", "Tournament"};
inline constexpr Term StreakTriggerDescription{"StreakTriggerDescription", "Tournament"};
inline constexpr Term StreakTriggerTitle{"StreakTriggerTitle", "Tournament"};
inline constexpr Term ThresholdHiThere{"ThresholdHiThere", "Tournament"};
inline constexpr Term ThresholdKeepItUp{"ThresholdKeepItUp", "Tournament"};
inline constexpr Term ThresholdNotEnough{"ThresholdNotEnough", "Tournament"};
inline constexpr Term ThresholdPlayAndCollect{"ThresholdPlayAndCollect", "Tournament"};
inline constexpr Term ThresholdRemainingTimeToJoin{"ThresholdRemainingTimeToJoin", "Tournament"};
inline constexpr Term ThresholdToJoinText{"ThresholdToJoinText", "Tournament"};
inline constexpr Term ThresholdWereCollected{"ThresholdWereCollected", "Tournament"};
inline constexpr Term TooltipDecoItem{"TooltipDecoItem", "Tournament"};
// Used by the badge, and by timers whose _setEndedTextToUppercase is off.
inline constexpr Term TournamentEnded{"TournamentEnded", "Tournament"};
// The upper-case form is a translation of its own, not derived from TournamentEnded in code, so a
// change of wording has to be made under both keys.
inline constexpr Term TournamentEndedUppercase{"TournamentEndedUppercase", "Tournament"};
inline constexpr Term Tutorial_DecoItemTutorial{"Tutorial/DecoItemTutorial", "Tournament"};
inline constexpr Term Tutorial_InfoButton{"Tutorial/InfoButton", "Tournament"};
inline constexpr Term Tutorial_LuckyCardInLevelBottomText{"Tutorial/LuckyCardInLevelBottomText", "Tournament"};
inline constexpr Term Tutorial_LuckyCardInLevelTopLeftText{"Tutorial/LuckyCardInLevelTopLeftText", "Tournament"};
inline constexpr Term Tutorial_LuckyCardInLevelTopRightText{"Tutorial/LuckyCardInLevelTopRightText", "Tournament"};
// This card has a bottom and a top left text but no top right one, unlike the lucky card above.
inline constexpr Term Tutorial_RemainingStackCardInLevelBottomText{"Tutorial/RemainingStackCardInLevelBottomText",
                                                                   "Tournament"};
inline constexpr Term Tutorial_RemainingStackCardInLevelTopLeftText{"Tutorial/RemainingStackCardInLevelTopLeftText",
                                                                    "Tournament"};
inline constexpr Term Tutorial_SwitchCardButton{"Tutorial/SwitchCardButton", "Tournament"};
inline constexpr Term YouAreTheBest{"YouAreTheBest", "Tournament"};
}  // namespace Common::Localization::Tournament
