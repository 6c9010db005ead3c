/*
 * Leads the player from the map to the narrative popup by way of its badge. Each lesson decides in
 * IsEnabledTutorial whether it is due, waits for the badge, points at it with PointAt, and after
 * the tap requests the popup itself, because that tap doesn't press the badge.
 */
#include "events/narrative/lessons/NarrativeBadgeTutorials.h"

#include "tutorials/core/TutorialTerms.h"

namespace Features::Narrative {

using namespace Common;

static ButtonLessonLayout BadgeLessonLayout(bool isShownAtOnce) { return {.IsShownAtOnce = isShownAtOnce}; }

Task<Engine::Link<Engine::Node>> NarrativeBadgeTutorial::FindBadge(CancellationToken token) const {
  // Captures the aligner rather than this, so the search needs nothing else from the lesson while
  // it is repeated.
  auto find = [aligner = _use.Aligner] { return aligner->GetAlignedBadge(BadgeType::Narrative); };
  co_await WaitForBadge(find, token);
  co_return find();
}

void NarrativeBadgeTutorial::RequestNarrativeState(NarrativeRequestSource source) const {
  _use.Impressions->SendLobbyBadgeTutorialClickEvent();
  _use.Requests->RequestNarrativeState({source, _use.Canvas->OwnerLink()});
}

bool TutorialNarrativeFirstImpressionBadgeController::IsEnabledTutorial() {
  // Asks for an empty balance and an active mission that pays energy, so the missions popup
  // further on has cells to light up.
  return !IsPuzzleKnown() && IsPuzzleRunning() && !_use.Introduced->Badge && _use.Data->EnergyBalance() == 0 &&
         _use.ActiveMissions->HasRewardInActiveMissions(RewardSkuId::NarrativeEnergy);
}

Task<bool> TutorialNarrativeFirstImpressionBadgeController::OnRunningTutorial(CancellationToken token) {
  auto badge = co_await FindBadge(token);
  // Noted before the pointing starts, so the lesson isn't offered again for this badge even when
  // the tap never comes.
  _use.Introduced->Badge = badge;
  bool isTapped = co_await PointAt(badge, BadgeLessonLayout(true),
                                   Localization::Tutorial::NarrativeBadgeFirstImpressionText, token);
  if (isTapped) RequestNarrativeState(NarrativeRequestSource::TutorialBadgeFirstImpression);
  co_return isTapped;
}

bool TutorialNarrativeFirstProgressionBadgeController::IsEnabledTutorial() {
  return !IsCollectionKnown() && IsPuzzleRunning() && _use.Data->NotCollectedPiecesCount() > 0;
}

Task<bool> TutorialNarrativeFirstProgressionBadgeController::OnRunningTutorial(CancellationToken token) {
  auto badge = co_await FindBadge(token);
  bool isTapped = co_await PointAt(badge, BadgeLessonLayout(false),
                                   Localization::Tutorial::NarrativeMissionsFirstProgressionText, token);
  if (!isTapped) co_return false;
  // Stored only after a tap; an untapped lesson stays due. The missions popup's progression lesson
  // reads the same flag, so it won't teach this a second time.
  MarkCollectionKnown();
  RequestNarrativeState(NarrativeRequestSource::Badge);
  co_return true;
}

}  // namespace Features::Narrative
