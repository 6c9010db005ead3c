#include "tutorials/tournaments/TournamentBadgeTutorialStateImplementation.h"

#include "tutorials/core/TutorialTerms.h"
#include "tutorials/map/api/MapTutorials.h"

namespace Common::Tutorial {

Task<StackInstruction> TournamentBadgeTutorialStateImplementation::RunningForResult(CancellationToken token) {
  if (!IsRequireShowLobbyBadgeTutorial(*_use.Lesson.Service, *_use.Lesson.Player->Get())) co_return GoBack();
  bool isTapped = false;
  try {
    if (_use.Lesson.Switch->IsOn) isTapped = co_await PointAtBadge(token);
  } catch (const OperationCanceled&) {  // the badge has gone
    token.ThrowIfCancelled();
  }
  // Also when there was no badge to point at: else the map would lead here again and again.
  _use.Lesson.Finish(&TournamentProperties::IsBadgeTutorialRequired);
  if (isTapped) co_return GoTo(_use.Popup).WithPayload({.IsAutomaticShow = false});
  co_return GoBack();
}

Task<bool> TournamentBadgeTutorialStateImplementation::PointAtBadge(CancellationToken token) {
  static const PromptLayout kBadgeLayout{.ArrowKey = TutorialArrowKey::SemiStraightArrowKey};
  auto text = co_await GetTranslation(Localization::Tutorial::TournamentsLobbyBadgeTutorialText);
  auto find = [badges = _use.Badges] { return badges->GetAlignedBadge(BadgeType::Tournament); };
  co_await MapTutorialStep::WaitForBadge(find, token);
  auto* badge = find();
  if (!badge) co_return false;
  TournamentPointer prompt(*this, _use.Lesson, *badge, kBadgeLayout, TournamentPointer::Beside::Ends, text);
  if (!prompt.IsTargetOnScreen()) co_return false;
  prompt.LetTapTarget();
  co_return co_await prompt.Run([this] { _use.Analytics->SendLobbyBadgeImpressionTutorialEvent(); }, token);
}

}  // namespace Common::Tutorial
