/*
 * Shows a finished chapter's photo before the reward. SnapshotStateEntry::Make decides whether one
 * is due and picks the state for a plain or a last chapter. That state runs
 * HallOfFarmsSnapshotController, which loads picture and caption and hands back a filled view, or
 * null if it couldn't. The state then plays the view's animations and goes back. Failures are
 * logged on the way, while cancellation is passed on.
 */
#include "farm/hall/snapshot/FarmSnapshotStates.h"

#include "base/WhenAll.h"
#include "farm/hall/data/HallOfFarmsNames.h"
#include "farm/season/api/FarmAddressablesNames.h"
#include "presentation/animation/VellochAnimation.h"
#include "presentation/localization/TermBuilders.h"

namespace Features::HallOfFarms {

namespace FarmNames = Farm::FarmAddressablesNames;

// Takes chapter ids to count from 1: of 6 chapters, the one with id 6 is the last. CurrentChapter
// must be set.
static bool IsLastChapter(const Farm::SeasonProgress& data) {
  return data.CurrentChapter->ChapterId == data.ChaptersCount;
}

const char* HallOfFarmsSnapshotController::GetKey(const Farm::SeasonProgress& data) {
  if (Farm::IsRecompleteState(data))
    return IsLastChapter(data) ? FarmNames::SnapshotViewRecompletionFinal : FarmNames::SnapshotViewRecompletion;
  return IsLastChapter(data) ? FarmNames::SnapshotViewDefaultFinal : FarmNames::SnapshotViewDefault;
}

Task<> HallOfFarmsSnapshotController::OnInitialize(CancellationToken token) {
  std::exception_ptr failure;
  try {
    co_await MakeView(token);
  } catch (const OperationCanceled&) {
    throw;
  } catch (...) {
    failure = std::current_exception();
  }
  // _view is still null here, and the states take that as nothing to show.
  if (failure) Logger().Warning("The chapter's photo could not be made", failure);
}

Task<> HallOfFarmsSnapshotController::MakeView(CancellationToken token) {
  auto data = Farm::GetPlayedSeason(*_repository);
  // The badge is checked before the loads, so nothing is fetched for a photo that would have
  // nowhere to fly.
  if (!data || !_badges->GetAlignedBadge(Common::BadgeType::HallOfFarms)) co_return;
  int chapter = data->CurrentChapter->ChapterId;
  auto picture = co_await Assets().LoadAsync<Common::TileTexture>(
      HallOfFarmsAssetNames::GetChapterSnapshotKey(data->SeasonId, chapter), token);
  auto caption = co_await Common::GetTranslation(
      Common::Localization::HallOfFarms::GetLocalizedChapterName(data->SeasonId, chapter));
  // Opened only when picture and caption are there, so the view never waits on screen for its
  // content.
  auto view = co_await OpenView<HallOfFarmsSnapshotView>(GetKey(*data), _farmCanvas->OwnerLink(), token);
  _farmCanvas->Show().Forget();  // with the badge, to which the photo flies
  // The badge is asked for afresh, because the awaits above leave time for it to change.
  view->Init(picture, caption, Engine::Link(_badges->GetAlignedBadge(Common::BadgeType::HallOfFarms)));
  // Set last, so RunningForResult never returns a view that wasn't initialised.
  _view = view;
}

Task<StackInstruction> FarmSnapshotState::RunningForResult(CancellationToken token) {
  try {
    co_await Show(GetCancellationToken(token));
  } catch (const OperationCanceled&) {
    throw;
  } catch (...) {
    Logger().Warning("The chapter's picture could not be shown", std::current_exception());
  }
  // Reached after a logged failure as well as after a normal end, so a broken photo can't hold the
  // player here.
  co_return GoBack();
}

Task<> FarmChapterSnapshotState::Show(CancellationToken token) {
  auto view = co_await Children().RunForQuickResult(_snapshot, {}, token);
  auto progress = Farm::GetPlayedSeason(*_repository);
  if (!view || !progress) co_return;
  // Copied before the animation, so that the mark names the chapter whose photo was shown even if
  // the stored progress moves on meanwhile.
  int season = progress->SeasonId, chapter = progress->CurrentChapter->ChapterId;
  int loop = progress->RecompletionLoopCount;
  co_await view->StartSnapshotSequence(token);
  // Marked only after the whole sequence. If it is cancelled or fails, or there was no view, the
  // photo stays due.
  _service->SetSnapshotShowed(season, chapter, loop);
}

Task<> FarmSeasonSnapshotState::Show(CancellationToken token) {
  auto view = co_await Children().RunForQuickResult(_use.Snapshot, {}, token);
  auto progress = Farm::GetPlayedSeason(*_use.Repository);
  auto* badge = _use.Badges->GetAlignedBadge(Common::BadgeType::HallOfFarms);
  if (!view || !progress || !badge) co_return;
  // Linked before the awaits below, instead of keeping the raw badge pointer across them.
  Engine::Link badgeView = badge->GetBelow<HallOfFarmsBadgeView>();
  auto canvas = _use.Canvas->OwnerLink();
  auto season = co_await OpenView<HallOfFarmSeasonCompleteView>(FarmNames::HallOfFarmSeasonComplete, canvas, token);
  // The book hangs under the season view's SpineParent, so that view has to be opened first.
  auto book = co_await OpenView<Common::VellochAnimation>(HallOfFarmsAssetNames::GetSnapshotBookKey(progress->SeasonId),
                                                          season->SpineParent, token);
  season->Init(*badgeView, *book);
  view->Owner().SetSiblingIndex(season->Owner().SiblingIndex());  // the photo flies in front of the book

  co_await view->Show(token);
  // MakeView aimed the photo at the badge. It is turned to the book after the flash and before
  // Hide starts.
  view->ResetTargetPosition(book->OwnerLink());
  // The three run side by side: the photo leaves, the book plays, and the badge shakes after its
  // own delay. The state ends when the slowest is done.
  co_await WhenAll(TaskList(view->Hide(token), season->PlayShowBookAnimation(token),
                            season->PlayBadgeShakeAnimationWithDelay(token)));
}

// A null entry means that no photo is due. With 6 chapters, chapter 3 leads to the Chapter state
// and chapter 6 to the Season state, provided the chapter waits for its reward and has no mark for
// this round.
StackEntry SnapshotStateEntry::Make() {
  auto progress = Farm::GetPlayedSeason(*_use.Repository);
  if (!progress || !_use.Service->IsFeatureAvailable()) return nullptr;
  // An interrupted claim brings the end of a chapter again when the next one has begun.
  if (progress->CurrentChapter->State != Common::FarmChapterState::ClaimReward) return nullptr;
  if (_use.Service->IsSnapshotShowed(progress->SeasonId, progress->CurrentChapter->ChapterId,
                                     progress->RecompletionLoopCount))
    return nullptr;
  using StateMachineTools::GoTo;
  return IsLastChapter(*progress) ? GoTo(_use.Season).WithoutPayload() : GoTo(_use.Chapter).WithoutPayload();
}

}  // namespace Features::HallOfFarms
