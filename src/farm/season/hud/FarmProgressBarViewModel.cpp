/*
 * Brings the bar's view in line with the stored season and passes its clicks on. Initialize binds
 * a view and resets what counts as shown; each Update then compares the stored chapter and amount
 * with the shown ones and picks a jump, an animation or nothing. Disposing the result of
 * Initialize lets go of the view, the assets and the sound, after which the other methods do
 * nothing.
 */
#include "farm/season/hud/FarmProgressBarViewModel.h"

#include "base/Disposables.h"
#include "farm/season/api/FarmAddressablesNames.h"

namespace Features::Farm {

Ref<IDisposable> FarmProgressBarViewModel::Initialize(FarmProgressBarView& view,
                                                      Ref<Common::IAssetProvider> assetProvider,
                                                      CancellationToken token) {
  _view = view;
  _assetProvider = std::move(assetProvider);
  // No chapter counts as shown yet, so the first Update sets the numbers directly, whatever
  // _amount still holds from a former view.
  _chapterId = 0;
  _isGiftHidden = false;
  // Not awaited, so the bar works before the sound is there; until then a completed season is
  // shown in silence.
  LoadCompletedSound(std::move(token)).Forget();

  auto bound = std::make_shared<CompositeDisposable>();
  bound->Attach(view.InfoButtonClick.Subscribe(this, [this] {
    _farmAnalytics->SendInfoPopupImpressionClick();
    InfoButtonClick();
  }));
  bound->Attach(view.ProgressBarButtonClick.Subscribe(this, [this] { ProgressBarButtonClick(); }));
  // Holding the view model itself keeps it alive for as long as the binding exists.
  bound->Attach([self = Self(this)] {
    self->_view = nullptr;
    self->_assetProvider = nullptr;
    self->_completedAudioConfig = nullptr;
  });
  return bound;
}

Task<> FarmProgressBarViewModel::LoadCompletedSound(CancellationToken token) {
  auto sound = co_await Common::LoadAudioConfigAsync(
      _assetProvider, FarmAddressablesNames::ProgressBarCompletedConfigName, _logger, token);
  // The binding may have been disposed during the load, and the sound mustn't be kept after that.
  if (_view) _completedAudioConfig = sound;
}

Task<> FarmProgressBarViewModel::Update(CancellationToken token) {
  auto progress = GetPlayedSeason(*_repository);
  // A copy, because _view may be cleared while this method is suspended.
  auto view = _view;
  if (!progress || !view) co_return;
  auto& chapter = *progress->CurrentChapter;
  int chapterId = chapter.ChapterId, amount = GetCompletedTasksAmount(chapter), max = int(chapter.Tasks.size());
  bool isAllCompleted = IsRecompleteAvailable(*progress);
  // The new values are stored before the first await, so an Update that starts during the
  // animation doesn't play the same step again.
  int formerChapter = std::exchange(_chapterId, chapterId), formerAmount = std::exchange(_amount, amount);
  bool wasGiftHidden = std::exchange(_isGiftHidden, false);

  view->SetCompleted(amount >= max);
  view->GiftView().Owner().SetActive(!isAllCompleted);
  if (isAllCompleted) {
    view->SetProgress(amount, max);
    co_await view->SetAllCompleted();
    if (_completedAudioConfig) _audioManager->PlayAudio(_completedAudioConfig, token).Forget();
  } else if (chapterId != formerChapter) {
    // On the first Update after binding there is no former chapter, and the bar appears without
    // the animation of a new one.
    if (formerChapter) view->Show({}).Forget();
    view->SetProgress(amount, max);
    view->SetChapterNumberText(chapterId);
  } else if (amount != formerAmount) {
    // For example, going from 2 to 3 of 5 tasks in the same chapter moves the slider from 0.4 to
    // 0.6.
    co_await view->PlayChangeValueAnimation(amount, max, token);
  } else if (wasGiftHidden) {  // its claim was given up
    view->GiftView().Show({}).Forget();
  }
  // Comes last, so a slow icon doesn't delay the numbers. It is loaded only for a chapter not yet
  // shown, also when the season is already complete.
  if (chapterId != formerChapter) co_await ShowChapterIcon(progress->SeasonId, chapterId, token);
}

Task<> FarmProgressBarViewModel::ShowChapterIcon(int seasonId, int chapterId, CancellationToken token) {
  auto view = _view;
  if (!view) co_return;
  try {
    auto icon = co_await _assetProvider->LoadAsync<Engine::Sprite>(
        FarmAddressablesNames::GetChapterIconName(seasonId, chapterId), token);
    view->SetChapterIcon(icon);
  } catch (const OperationCanceled&) {
    // Cancellation has to reach the caller. Other failures are only logged, and the bar keeps the
    // picture it had.
    throw;
  } catch (const std::exception&) {
    _logger->Error(fmt::format("There is no such icon for ChapterId {}", chapterId));
  }
}

void FarmProgressBarViewModel::HideGiftView(CancellationToken token) {
  if (!_view) return;
  // Remembered so that the next Update brings the gift back if neither chapter nor amount has
  // changed by then.
  _isGiftHidden = true;
  _view->GiftView().Hide(std::move(token)).Forget();
}

}  // namespace Features::Farm
