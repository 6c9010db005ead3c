/*
 * Plays the figures beside popups and picks which of them appear for a chapter.
 */
#include "farm/season/popups/PopupFigures.h"

#include "engine/scene/LinkFields.h"

namespace Features::Farm {

void FarmPopupFigureView::Describe(Fields<FarmPopupFigureView>& f) {
  f("_animation", &FarmPopupFigureView::_animation);
}

Task<> FarmPopupFigureView::Play() {
  // Cancelling throws, so a destroyed figure never reaches the idle loop.
  co_await _animation->Play("in", false, Common::AnimCancellationType::Throw, Destroyed());
  _animation->SetAnimation("idle", true);
}

void ChapterRewardPopupSpineView::Describe(Fields<ChapterRewardPopupSpineView>& f) {
  f("_figures", &ChapterRewardPopupSpineView::_figures);
  f("_popupConfig", &ChapterRewardPopupSpineView::_popupConfig);
}

void ChapterRewardPopupSpineView::Show(int chapterId) {
  // Chapters count from 1: with three entries, chapter 4 gives 3 % 3 = 0, the first entry again.
  // An empty list gives 0, which hides every figure.
  int company = _popupConfig.empty() ? 0 : _popupConfig[size_t(chapterId - 1) % _popupConfig.size()];
  for (int bit = 1; auto& figure : _figures) {
    // The lowest bit belongs to the first figure, so 5 shows the first and the third.
    figure->Owner().SetActive(company & bit);
    if (company & bit) figure->Play().Forget();
    bit <<= 1;
  }
}

}  // namespace Features::Farm
