/*
 * Declares the badge for the season's big prize: a passive view with two texts and a timer, and
 * the controller that opens and feeds it. The controller takes the prize and chapters from the
 * stored progress, the remaining time from the progress service and the status from the farm. The
 * view decides nothing itself.
 */
#pragma once
#include "common/lifecycle/ITickerProvider.h"
#include "farm/season/api/IFarmAnalytics.h"
#include "farm/season/api/IFarmProgressService.h"
#include "farm/season/api/IFarmService.h"
#include "presentation/farm/FarmTimeFormatConverter.h"
#include "presentation/timers/AnimatedTimer.h"
#include "presentation/windows/OpensViews.h"

namespace Features::Farm {

class FarmBigPrizeBadgeView : public Engine::Component {
 public:
  void SetBigPrizeText(int value);
  void SetChapterNumberText(int value);
  Common::AnimatedTimerView& AnimatedTimerView() const { return *_animatedTimerView; }
  static void Describe(Fields<FarmBigPrizeBadgeView>& f);

 private:
  Engine::Link<Engine::Text> _bigPrizeText, _chapterNumberText;
  Engine::Link<Common::AnimatedTimerView> _animatedTimerView;
};

// The key says which view to open, the parent where it is placed.
struct FarmBigPrizeBadgeArgs {
  std::string Key;
  Engine::Link<Engine::Node> Parent;
};

/// Shows what the whole season is worth and how long it lasts, until its last chapter is done.
class FarmBigPrizeBadgeController : public Controller<FarmBigPrizeBadgeArgs>, public Common::OpensViews {
 public:
  struct Needs {
    Ref<SeasonProgressRepository> Stored;
    Ref<IFarmProgressService> Progress;
    Ref<IFarmService> Farm;
    Ref<Common::ITickerProvider> Ticker;
    Ref<IFarmAnalytics> Analytics;
  };
  explicit FarmBigPrizeBadgeController(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(FarmBigPrizeBadgeArgs args, CancellationToken token) override;
  // There is nothing to await here: the listeners set up in OnInitialize do the work.
  Task<> Running(CancellationToken) override { return {}; }
  void Refresh();

  Needs _use;
  Ref<FarmTimeFormatConverter> _timeFormatConverter = std::make_shared<FarmTimeFormatConverter>();
  // Empty until OnInitialize has opened the view, and Refresh does nothing without it.
  Engine::Link<FarmBigPrizeBadgeView> _view;
};

}  // namespace Features::Farm
