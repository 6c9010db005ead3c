#include "events/narrative/lessons/NarrativeBadgeTutorials.h"

namespace Features::Narrative {

using namespace Common;

static ButtonLessonLayout BadgeLessonLayout(bool isShownAtOnce) { return {.IsShownAtOnce = isShownAtOnce}; }

Engine::Node* NarrativeBadgeTutorial::Badge() const {
  bool isRunning = _use.Feature->IsFeatureActiveAndEnabled() && _base.Configs->IsPuzzle();
  return isRunning ? _use.Aligner->GetAlignedBadge(BadgeType::Narrative) : nullptr;
}

void NarrativeBadgeTutorial::RequestNarrativeState(NarrativeRequestSource source) const {
  _use.Impressions->SendLobbyBadgeTutorialClickEvent();
  _use.Requests->RequestNarrativeState({source, _use.Canvas->OwnerLink()});
}

bool TutorialNarrativeFirstImpressionBadgeController::IsEnabledTutorial() {
  return !IsPuzzleKnown() && Badge() && Badge() != _use.Introduced->Badge.Get() && _use.Data->EnergyBalance() == 0 &&
         _use.ActiveMissions->HasRewardInActiveMissions(RewardSkuId::NarrativeEnergy);
}

Task<bool> TutorialNarrativeFirstImpressionBadgeController::OnRunningTutorial(CancellationToken token) {
  _use.Introduced->Badge = Badge();
  bool isTapped = co_await PointAt(Badge(), BadgeLessonLayout(true),
                                   Localization::Tutorial::NarrativeBadgeFirstImpressionText, token);
  if (isTapped) RequestNarrativeState(NarrativeRequestSource::TutorialBadgeFirstImpression);
  co_return isTapped;
}

bool TutorialNarrativeFirstProgressionBadgeController::IsEnabledTutorial() {
  return !IsCollectionKnown() && Badge() && _use.Data->NotCollectedPiecesCount() > 0;
}

Task<bool> TutorialNarrativeFirstProgressionBadgeController::OnRunningTutorial(CancellationToken token) {
  bool isTapped = co_await PointAt(Badge(), BadgeLessonLayout(false),
                                   Localization::Tutorial::NarrativeMissionsFirstProgressionText, token);
  if (!isTapped) co_return false;
  MarkCollectionKnown();
  RequestNarrativeState(NarrativeRequestSource::Badge);
  co_return true;
}

}  // namespace Features::Narrative
