/*
 * Runs two lessons on the map: a popup that introduces the album, and a prompt that has the player
 * tap the album badge. Both need the feature and a lesson not yet completed, and the badge lesson
 * also needs new cards and no badge introduced before.
 */
#include "events/album/lessons/AlbumMapTutorials.h"

#include "base/NextOf.h"
#include "tutorials/core/TutorialTerms.h"

namespace Features::Collectibles {

using namespace Common::Tutorial;

bool CollectiblesTutorialInfoController::IsEnabledTutorial() {
  return !_use.Tutorials->IsInfoPopupCompleted() && _use.Feature->IsFeatureAvailable();
}

Task<bool> CollectiblesTutorialInfoController::OnRunningTutorial(CancellationToken token) {
  auto popup =
      co_await OpenView<TutorialAlbumInfoPopupView>("AlbumInfoPopupFTUE", _use.Overlay->ForegroundLocation(), token);
  // Made before Show, so that a close while the popup is still appearing isn't missed.
  auto closed = NextOf(popup->OnClose, token);
  co_await popup->Show();
  co_await std::move(closed);
  // Comes after the close, so a lesson cut short before it stays enabled.
  _use.Tutorials->SetInfoPopupAsCompleted();
  co_await popup->Hide();
  co_return false;
}

bool AlbumFirstImpressionBadgeTutorialController::IsEnabledTutorial() {
  return !_use.Tutorials->IsAlbumInfoCompleted() && _use.Feature->IsFeatureAvailable() && !_use.Introduced->Badge &&
         _use.Album->HaveSetsNewCards();
}

Task<bool> AlbumFirstImpressionBadgeTutorialController::OnRunningTutorial(CancellationToken token) {
  auto text = co_await Common::GetTranslation(Common::Localization::Tutorial::CollectiblesBadgeButtonText);
  auto find = [aligner = _use.Aligner] { return aligner->GetAlignedBadge(Common::BadgeType::Album); };
  co_await WaitForBadge(find, token);
  Engine::Link<Engine::Node> badge = find();
  if (!badge) co_return false;
  LaidOutPrompt prompt(*this, _use.Prompts, *badge, Album::AlbumBadgeLayout(), text);
  if (!prompt.IsTargetOnScreen()) co_return false;
  // Set once the badge can be pointed at, but before the prompt's waits, so a prompt cut short
  // isn't repeated on this badge.
  _use.Introduced->Badge = badge;
  co_await prompt.Initialize(token);
  co_await prompt.ShowUntilTapped(token);
  co_await prompt.Kill();
  _use.Notifier->BadgeClicked();
  co_return true;
}

}  // namespace Features::Collectibles
