/*
 * Holds the template keys and the tuning values of the event as inline constants, so that all
 * files that include them share one definition.
 */
#pragma once

namespace Features::Narrative {

/// The keys of the templates.
namespace NarrativeKeys {
// One auto covers the whole list, so each entry must deduce to the same type, here const char*.
// Comparing two of them with == would compare addresses, not text.
inline constexpr auto MainPopupName = "NarrativePopup", InfoPopupPrefabName = "NarrativeInfoPopup",
                      LobbyBadgePrefabName = "NarrativeLobbyBadge", MilestoneIconName = "NarrativeMilestoneIcon",
                      PuzzleContainerPrefabName = "NarrativePuzzleContainer", PuzzleElementPrefabName = "PuzzleElement",
                      TooltipPrefabName = "NarrativeTooltip",
                      TooltipBoosterRewardPrefabName = "NarrativeTooltipBoosterReward",
                      TooltipHeaderRewardPrefabName = "NarrativeTooltipCreditsReward",
                      TooltipDecoRewardPrefabName = "NarrativeTooltipDecoReward",
                      RewardsPopupPrefabKey = "NarrativeRewardsPopup",
                      RegularGiftBoxPrefabKey = "NarrativeMilestoneGiftBox",
                      FinalGiftBoxPrefabKey = "NarrativeFinalGiftBox";
}

/// Times are seconds.
namespace NarrativeConstants {
// The threshold for the red timer is five hours: 18'000 / 3'600 = 5.
inline constexpr double RedTimerThresholdSeconds = 18'000, ConfigTimeout = 5, TooltipShowingTime = 3;
inline constexpr float TooltipOffsetFactorX = 3, ProgressBarFillTime = 4, PopupFadeAnimationTime = 1;
inline constexpr double DelayAfterPlacingFirstPuzzle = 0.5, DelayAfterPlacingSequentialPuzzle = 0.1;
// These two are counts, not times.
inline constexpr int TooltipMaxBoostersAmount = 5, PuzzlesAmountToCollectToShowImmediately = 3;
}  // namespace NarrativeConstants

}  // namespace Features::Narrative
