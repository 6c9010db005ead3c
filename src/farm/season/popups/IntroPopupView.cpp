/*
 * Fills the popup that opens a chapter with its texts and rewards, and starts the figures when the
 * window shows. Init ends when the rewards view has finished showing.
 */
#include "farm/season/popups/IntroPopupView.h"

#include "engine/scene/LinkFields.h"
#include "engine/text/Text.h"
#include "presentation/localization/TermBuilders.h"
#include "presentation/localization/Terms.h"
#include "presentation/rewards/RewardOrder.h"

namespace Features::Farm {

void IntroPopupView::Describe(Fields<IntroPopupView>& f) {
  f.Base<ClosableWindow>();
  f("_rewardsView", &IntroPopupView::_rewardsView);
  f("_chapterCounterText", &IntroPopupView::_chapterCounterText);
  f("_chapterNameText", &IntroPopupView::_chapterNameText);
  f("_chapterDescriptionText", &IntroPopupView::_chapterDescriptionText);
}

Task<> IntroPopupView::Init(Common::RewardList rewards, int seasonNumber, int chapterNumber, int totalChaptersAmount) {
  namespace Terms = Common::Localization::Farm;
  namespace Chapters = Common::Localization::FarmChaptersInfo;
  using Common::GetTranslation;
  // Chapter 2 of 5 gets the counter with both numbers; chapter 5 of 5 is no longer below the total
  // and gets the final chapter's text, which takes no numbers.
  auto counter = co_await (chapterNumber < totalChaptersAmount
                               ? GetTranslation(Terms::IntroPopup_ChapterCounter, {chapterNumber, totalChaptersAmount})
                               : GetTranslation(Terms::IntroPopup_FinalChapterCounter));
  auto name = co_await GetTranslation(Chapters::GetLocalizedChapterName(seasonNumber, chapterNumber));
  auto description =
      co_await GetTranslation(Chapters::GetLocalizedChapterIntroDescription(seasonNumber, chapterNumber));
  // The texts are set together once all three translations have come, so the popup doesn't show a
  // new counter beside an old name.
  _chapterCounterText->Set(counter);
  _chapterNameText->Set(name);
  _chapterDescriptionText->Set(description);
  co_await _rewardsView->Show(Common::GetSortedRewards(std::move(rewards)), Destroyed());
}

void IntroPopupView::OnShow() {
  // Figures are looked up below the window rather than linked, so a template may hold none or
  // several. They play side by side, and nobody waits for them.
  for (auto* figure : Owner().AllBelow<FarmPopupFigureView>()) figure->Play().Forget();
}

}  // namespace Features::Farm
