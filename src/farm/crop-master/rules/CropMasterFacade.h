#pragma once
#include "common/configurations/SegmentedConfigsService.h"
#include "common/finance/FinanceProcessor.h"
#include "common/flags/ISegmentationProvider.h"
#include "common/player/records/MiniGameRecords.h"
#include "common/player/records/PlayerData.h"
#include "common/player/repositories/IRepository.h"
#include "common/player/repositories/SaveNotifier.h"
#include "common/time/ITimeService.h"
#include "farm/crop-master/rules/CropMasterAnalytics.h"
#include "farm/crop-master/rules/CropMasterConfig.h"
#include "playfield/flow/LevelUpControllers.h"

namespace Features::CropMaster {

/// The prizes of a finished crop. An offer holds, whatever becomes of the feature meanwhile.
struct MiniGameOffer {
  CropProgressionData Progression;
  std::vector<PickReward> Prizes;  ///< none: the configuration has no prizes for the level
};

/// Knows where the player stands with the crate of the latest crop, and makes all changes. It keeps nothing: every
/// answer comes from the player's record and the configuration.
class CropMasterFacade : public Object, public Common::INextLevelLock {
 public:
  struct Needs {
    Ref<Common::ITimeService> Time;
    Ref<Common::ISegmentationProvider> Flags;
    Ref<Common::IOptionsMonitor<CropMasterConfig>> Options;
    Ref<Common::ISegmentedConfigsService> Configs;
    Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> Player;
    Ref<Common::IRepository<Common::ICropDataPart>> Crops;
    Ref<Common::IRepository<Common::ITutorialDataPart>> Tutorials;
    Ref<CropMasterAnalytics> Analytics;
    Ref<IRandom> Random;
    Ref<Common::IFinanceProcessor> Finance;
    Ref<Common::IRequestSaveNotifier> Save;
  };
  explicit CropMasterFacade(Needs needs);

  /// The record or the configuration has changed, also in the middle of one of the operations below.
  Event<> Updated;

  /// A game that has begun is played to its end, also when the feature is off by now.
  FeatureStatus Status() const;
  /// Until the server has answered, a feature that is off may be yet to come.
  bool IsStatusSure() const;
  /// The next level is locked until the crop's prizes are collected.
  bool IsNextLevelLocked() const override;
  /// The first crop with a crate.
  Common::CropType StartCrop() const { return _use.Options->CurrentValue()->StartCrop; }
  /// The crop whose crate is shown; NONE: there is none.
  Common::CropType GetCrateCrop() const;
  bool IsCrateOnMap(int mapIndex) const;
  /// May be asked while there is a crate and no game runs.
  CropProgressionData ProgressionData() const;
  /// May be asked in the status MiniGame only.
  CropMaster::MiniGameData MiniGameData() const;
  int MiniGameMap() const { return int(_use.Player->Get()->CropMasterRestoreData->MapIndex); }

  void OnIntroPopupCrateClicked();
  void OnCompleteCropPopupShow(CompleteCropPopupOrigin origin);
  void OnCompleteCropPopupReplayClicked();
  /// Draws the prizes.
  MiniGameOffer DrawMiniGame() const;
  /// Spends the extra picks. False: there are no prizes. The crop then counts as collected, and the next one opens.
  bool OnCompleteCropPopupGoToMiniGameClicked(const MiniGameOffer& offer);

  /// The next prize, whichever place was tapped.
  MiniGameReward PickNextMiniGameReward(int place);
  void OnVideoAdsWatched(const Common::RewardWithAmount& extraPicks);
  /// Pays the revealed prizes, and ends the game. Fails while picks are left.
  void OnCropMiniGameCollectClicked();
  /// For a game that can't be shown: the prizes that the picks left would have revealed are paid as well.
  void CollectWithoutMiniGame();
  /// A game that was left behind by its crop, as when the feature was off for a while, can't be played any more.
  void DropMiniGameOfOtherCrop();

 private:
  Common::CropLevelIndex LatestLevel() const;
  bool HasMiniGame() const;
  CropMaster::ProgressionConfig ProgressionConfigOf(Common::CropType crop) const;
  void CheckStatus(const char* operation, std::initializer_list<FeatureStatus> allowed) const;
  void MarkCollected();

  Needs _use;
  Subscription _recordUpdated, _configChanged, _flagsChanged;
};

/// The crop has a level that was won more than once.
bool IsCropContainsReplayedLevel(const Common::ICropDataPart& crops, int crop);
int GetEarnedInCropStars(const Common::ICropDataPart& crops, int crop);

}  // namespace Features::CropMaster
