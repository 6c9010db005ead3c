/*
 * Opens the badge of the season's big prize, fills in the prize and the number of chapters, and
 * keeps its countdown running. The texts are written while it opens; after that Refresh handles
 * only visibility and the timer. It is called on a change of the farm's status, on an update of
 * the stored progress and on ticks of an active farm.
 */
#include "farm/season/hud/FarmBigPrizeBadge.h"

#include "common/numbers/ScientificNotation.h"
#include "common/rewards/Sku.h"
#include "engine/scene/LinkFields.h"
#include "engine/text/Text.h"

namespace Features::Farm {

void FarmBigPrizeBadgeView::Describe(Fields<FarmBigPrizeBadgeView>& f) {
  f("_bigPrizeText", &FarmBigPrizeBadgeView::_bigPrizeText);
  f("_chapterNumberText", &FarmBigPrizeBadgeView::_chapterNumberText);
  f("_animatedTimerView", &FarmBigPrizeBadgeView::_animatedTimerView);
}

void FarmBigPrizeBadgeView::SetBigPrizeText(int value) {
  // A value of 0 empties the text instead of showing a zero.
  _bigPrizeText->Set(value ? Common::ScientificNotation::SetScientificNotationString(value) : "");
}

void FarmBigPrizeBadgeView::SetChapterNumberText(int value) { _chapterNumberText->Set(std::to_string(value)); }

Task<> FarmBigPrizeBadgeController::OnInitialize(FarmBigPrizeBadgeArgs args, CancellationToken token) {
  _view = co_await OpenView<FarmBigPrizeBadgeView>(args.Key, args.Parent, token);
  // Awaited before the first Refresh, which already formats a time with this converter.
  co_await _timeFormatConverter->UpdateLocales();
  token.ThrowIfCancelled();
  if (auto progress = _use.Stored->Get()) {
    auto& prize = progress->SeasonCompleteRewards;
    auto found = std::ranges::find(prize, int(Common::SkuId::Credits), &Common::RewardListData::SkuId);
    // Null if the season's rewards hold no credits. The prize text is then empty, and the
    // impression is still sent, with the null.
    auto* credits = found == prize.end() ? nullptr : &*found;
    _view->SetBigPrizeText(credits ? credits->SkuData.Amount : 0);
    _view->SetChapterNumberText(progress->ChaptersCount);
    _use.Analytics->SendFinalPrizeImpression(credits);
  }
  Refresh();
  Listen(_use.Farm->UpdateStatus, [this](FarmStatus) { Refresh(); });
  Listen(_use.Stored->OnUpdated, [this](auto&) { Refresh(); });
  Listen(_use.Ticker->TickElapsed, [this] {
    if (_use.Farm->FarmStatus() == FarmStatus::Active) Refresh();
  });
}

void FarmBigPrizeBadgeController::Refresh() {
  if (!_view) return;
  auto progress = _use.Stored->Get();
  // Hidden without a stored season, and once the season can be completed again.
  _view->Owner().SetActive(progress && !IsRecompleteAvailable(*progress));
  // A parent may be hidden even if the badge itself is active; the timer isn't updated then.
  if (!_view->Owner().IsActiveInTree()) return;

  using enum FarmStatus;
  auto status = _use.Farm->FarmStatus();
  bool isAside = status == Disable || status == Exchange;
  // A disabled farm and one in exchange show the remaining time too, but keep the default
  // background however little is left. In the other statuses except Active the time is 0.
  double time = status == Active || isAside ? _use.Progress->GetTimeToEnd() : 0;
  auto& timer = _view->AnimatedTimerView();
  timer.UpdateText(_timeFormatConverter->FormatTime(time));
  timer.UpdateStateAsync(isAside ? Common::TimerBackgroundState::Default : FarmTimeFormatConverter::StateAt(time))
      .Forget();
}

}  // namespace Features::Farm
