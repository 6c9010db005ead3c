/*
 * Gives the leagues' texts compile-time names, so that code such as the loading board passes a
 * constant to GetTranslation instead of a bare string. Each term holds a key and the table in
 * which the key is found. A lookup therefore needs both strings to match the loaded table exactly.
 */
#pragma once
#include "presentation/localization/Term.h"

namespace Common::Localization::MasterLeagues {
// The constant repeats its key and the list is in alphabetical order, regardless of case. The
// compiler checks only the constant's name, so a misspelt key in the quotes still builds. When a
// key is renamed, the string tables have to change with it.
inline constexpr Term BadgeFinalResult{"BadgeFinalResult", "MasterLeagues"};
inline constexpr Term BadgeNextIn{"BadgeNextIn", "MasterLeagues"};
inline constexpr Term ButtonOK{"ButtonOK", "MasterLeagues"};
inline constexpr Term ChangeName{"ChangeName", "MasterLeagues"};
inline constexpr Term ChoosePrizeText{"ChoosePrizeText", "MasterLeagues"};
inline constexpr Term ChooseWinText{"ChooseWinText", "MasterLeagues"};
// The tests load a table with just this key, as {"MasterLeagues": {"ComingSoonName": "Mystery
// farmer"}}. This shows how a term is resolved: the second string selects the outer object and the
// first one the text in it.
inline constexpr Term ComingSoonName{"ComingSoonName", "MasterLeagues"};
inline constexpr Term ComingSoonText{"ComingSoonText", "MasterLeagues"};
inline constexpr Term CurrentLeague{"CurrentLeague", "MasterLeagues"};
inline constexpr Term CurrentLeagueRanking{"CurrentLeagueRanking", "MasterLeagues"};
// The masters and the monthly league have separate terms here, so a change of wording for both has
// to be made twice.
inline constexpr Term EligibleForMasterLeagueText{"EligibleForMasterLeagueText", "MasterLeagues"};
inline constexpr Term EligibleForMonthlyLeagueText{"EligibleForMonthlyLeagueText", "MasterLeagues"};
inline constexpr Term EnterYourName{"EnterYourName", "MasterLeagues"};
inline constexpr Term ErrorCalculatingText{"ErrorCalculatingText", "MasterLeagues"};
inline constexpr Term ErrorContactSupportText{"ErrorContactSupportText", "MasterLeagues"};
inline constexpr Term ErrorLoadingText{"ErrorLoadingText", "MasterLeagues"};
inline constexpr Term ErrorReOpenText{"ErrorReOpenText", "MasterLeagues"};
inline constexpr Term InfoBadge{"InfoBadge", "MasterLeagues"};
inline constexpr Term LeaderboardCredits{"LeaderboardCredits", "MasterLeagues"};
inline constexpr Term LeaderboardStars{"LeaderboardStars", "MasterLeagues"};
inline constexpr Term LeagueEndedText{"LeagueEndedText", "MasterLeagues"};
inline constexpr Term LevelCost{"LevelCost", "MasterLeagues"};
inline constexpr Term LevelCostFree{"LevelCostFree", "MasterLeagues"};
// Awaited by the loading board before it creates its loader, which receives the finished text and
// not the term.
inline constexpr Term LoadingText{"LoadingText", "MasterLeagues"};
inline constexpr Term MasterLeagueNoRewardSubtitleText{"MasterLeagueNoRewardSubtitleText", "MasterLeagues"};
inline constexpr Term MasterLeagueStartsInAFewHoursText{"MasterLeagueStartsInAFewHoursText", "MasterLeagues"};
inline constexpr Term MonthlyLeague{"MonthlyLeague", "MasterLeagues"};
inline constexpr Term MonthlyLeagueStartsInAFewHoursText{"MonthlyLeagueStartsInAFewHoursText", "MasterLeagues"};
inline constexpr Term MonthlyLeagueWaitingState{"MonthlyLeagueWaitingState", "MasterLeagues"};
inline constexpr Term MonthlyMastersRanking{"MonthlyMastersRanking", "MasterLeagues"};
inline constexpr Term PlayButtonText{"PlayButtonText", "MasterLeagues"};
inline constexpr Term PlayedLeagues{"PlayedLeagues", "MasterLeagues"};
inline constexpr Term ProfileHeader{"ProfileHeader", "MasterLeagues"};
inline constexpr Term ResultText{"ResultText", "MasterLeagues"};
inline constexpr Term RoundText{"RoundText", "MasterLeagues"};
inline constexpr Term SearchingForPlayers{"SearchingForPlayers", "MasterLeagues"};
inline constexpr Term SLWRoundText{"SLWRoundText", "MasterLeagues"};
inline constexpr Term StartsInText{"StartsInText", "MasterLeagues"};
inline constexpr Term TheNewLeagueText{"TheNewLeagueText", "MasterLeagues"};
inline constexpr Term Title{"Title", "MasterLeagues"};
inline constexpr Term TitleCollectStars{"TitleCollectStars", "MasterLeagues"};
inline constexpr Term TitleMonthlyLeague{"TitleMonthlyLeague", "MasterLeagues"};
inline constexpr Term TotalStarsCollected{"TotalStarsCollected", "MasterLeagues"};
inline constexpr Term TutorialOpenMasterLeagues{"TutorialOpenMasterLeagues", "MasterLeagues"};
inline constexpr Term WaitingForFinalResultText{"WaitingForFinalResultText", "MasterLeagues"};
inline constexpr Term YouDidItCongratulations{"YouDidItCongratulations", "MasterLeagues"};
inline constexpr Term YourName{"YourName", "MasterLeagues"};
inline constexpr Term YourWinText{"YourWinText", "MasterLeagues"};
}  // namespace Common::Localization::MasterLeagues
