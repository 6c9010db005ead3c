#pragma once
#include <optional>

#include "base/Cancellation.h"
#include "base/Need.h"
#include "common/finance/FinanceProcessor.h"
#include "common/flags/IUserOnlineStatusProvider.h"
#include "common/lifecycle/ITickerProvider.h"
#include "common/player/records/PlayerData.h"
#include "common/player/repositories/IRepository.h"
#include "common/player/repositories/SaveNotifier.h"
#include "common/rewards/RewardRecords.h"
#include "engine/scene/Link.h"
#include "map/level-start/api/ILevelDiscount.h"
#include "map/level-start/api/IModesFacade.h"
#include "map/level-start/popup/LevelProposalJoints.h"
#include "map/level-start/popup/views/LevelProposalBaseView.h"
#include "map/level-start/popup/views/LevelProposalCostView.h"
#include "map/level-start/popup/views/LevelProposalSectionViews.h"
#include "store/videos/api/IVideoAdService.h"
#include "store/videos/offers/PlayMorePopupController.h"

namespace Common::VideoAdService {

/// In the level-start popup: the badge that offers cheaper levels for a video, or the discount that the player has,
/// with its countdown. The countdown stands still while the player has free rounds.
class LevelStartDiscountController : public Features::LevelProposal::LevelProposalPart {
 public:
  struct Needs {
    Ref<IVideoAdService> Videos;
    Ref<IVideoAdPlacementAnalytics> Analytics;
    Ref<IUserOnlineStatusProvider> Online;
    Factory<PlayMorePopupController> PlayMore;
    Ref<Features::Map::Data::LevelCost::ILevelDiscount> Discount;
    Ref<Features::Map::Data::LevelCost::ILevelDiscountTimer> Timer;
    Ref<Features::Map::Data::LevelCost::ILevelCostNotifier> CostNotifier;
    Ref<Features::Modes::IModesFacade> Modes;
    Ref<ITickerProvider> Ticker;
    Ref<IFinanceProcessor> Finance;
    Ref<IRepository<ICropDataPart>> Crops;
    Ref<IRequestSaveNotifier> Save;
  };
  explicit LevelStartDiscountController(Needs needs) : _use(std::move(needs)) {}

  bool TakesBackKey() override;

 private:
  Task<> OnInitialize(Features::LevelProposal::ILevelProposalPopup* popup, CancellationToken token) override;
  Task<> Running(CancellationToken token) override;

  bool HasFreeRounds() const;
  void RefreshLevelCost();
  void UpdateDiscountViews();
  void ShowOffer();
  void ShowDiscount();
  void UpdateDiscountTimer() const;
  void OnProcessTick();
  void OnOnlineStatusChanged(bool isOnline);
  Task<> OnOfferButtonClick();
  /// None when the popup was taken away.
  Task<std::optional<VideoAdPlayMoreButtonType>> ShowPlayMorePopup(SkuRewardData discount);

  Needs _use;
  Engine::Link<Features::LevelProposal::LevelProposalBaseView> _view;
  std::int64_t _levelCost = 0;  // without the discount
  bool _isAnyTutorialActive = false, _prevDiscountState = false, _isDiscountShown = false;
  bool _isOfferTaken = false;  // from the badge's tap to the video's end
  RewardsDto _videoAdRewards;
  VideoAdAvailability _currentVideoAdAvailability = VideoAdAvailability::Available;  // until it was asked for
  Ref<PlayMorePopupController> _playMore;                                            // while it is open
  CancellationSource _playMoreCancellation;
};

}  // namespace Common::VideoAdService
