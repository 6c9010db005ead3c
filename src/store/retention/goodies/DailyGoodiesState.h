#pragma once
#include <string>

#include "base/Cancellation.h"
#include "common/finance/RewardFormats.h"
#include "common/flags/ISegmentationProvider.h"
#include "common/flags/IUserOnlineStatusProvider.h"
#include "common/texts/UpperCaseGuid.h"
#include "common/time/ITimeService.h"
#include "map/scene/canvas/MapCanvas.h"
#include "presentation/audio/AudioManager.h"
#include "presentation/finance/TransactionParticleProvider.h"
#include "presentation/windows/WindowState.h"
#include "store/retention/goodies/DailyGoodiesAnalytics.h"
#include "store/retention/goodies/DailyGoodiesController.h"
#include "store/retention/goodies/DailyGoodiesMainPopupView.h"
#include "store/retention/streak/DailyStreakController.h"

namespace Features::DailyGoodies {

/// Brings the board up to date and, when today's gift is still to be had, shows the board and hands the gift over.
class DailyGoodiesState : public Common::WindowState<DailyGoodiesMainPopupView> {
 public:
  static constexpr auto PrefabKey = "DailyGoodiesMainPopup", WeekKey = "DailyGoodiesWeek";

  struct Needs {
    Ref<DailyGoodiesController> Goodies;
    Ref<DailyGoodiesAnalytics> Analytics;
    Ref<Common::DailyStreak::DailyStreakController> Streak;
    Ref<Common::ISegmentationProvider> Flags;
    Ref<Common::IUserOnlineStatusProvider> Online;
    Ref<Common::ITimeService> Time;
    Ref<Common::IRewardFormatConverterFacade> Formats;
    Ref<Common::ITransactionParticleProvider> Particles;
    Ref<Common::AudioManager> Audio;
    Ref<Map::Views::MapCanvas> Canvas;
  };
  explicit DailyGoodiesState(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnOpen(CancellationToken token) override;
  Task<> OnShow(CancellationToken token) override;
  /// The back key presses the button that is offered: the board has no way out without its gift.
  Task<> OnClose() override { return _isGiftShown ? Collect() : OpenCrate(); }
  Task<> OnStop(bool isForced) override;

  bool IsAvailableToBeShown() const;
  Task<> OpenCrate();
  Task<> Collect();
  void RestoreMusic();

  Needs _use;
  DailyGoodiesDescriptionData _board;
  std::string _boardId = Common::NewUpperCaseGuid();
  bool _isMusicLowered = false, _isGiftShown = false;
};

}  // namespace Features::DailyGoodies
