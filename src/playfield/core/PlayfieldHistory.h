#pragma once
#include "base/Container.h"
#include "common/player/repositories/IRepository.h"
#include "common/player/storage/DataProvider.h"

namespace Features::Playfield::Repository {

/// The level started last, on this device. Should the game crash in it, the next start reports it with these details.
/// Flags that servers know as numbers are numbers.
struct PlayfieldHistoryData {
  bool AppCrashedInLevel = false;  ///< set while a level runs
  std::int32_t Level = 0, LevelCost = 0, LevelIdx = 0, MapIdx = 0, CropIdx = 0;
  bool HasAddCards = false, HasBigCard = false, HasBomb = false, HasChallenge = false, HasChanger = false;
  bool HasCodeBreaker = false, HasLadder = false, HasRope = false, HasScrolling = false, HasWildCards = false;
  std::int32_t IsAlternative = 0;
  bool IsFree = false;
  std::int32_t MaxCostSeenPlus5 = 0, MaxCostSeenUndo = 0, MaxCostSeenWild = 0, SimulatorDecksUsed = 0;
  bool HasSquirrel = false;
  std::int32_t HasZav = 0;
  bool HasFrog = false, IsReplayedLevel = false, IsTutorialLevel = false;
  std::int32_t IsPiggy = 0;
  bool HasSurprise = false, TournamentLevel = false;
  std::int32_t LuckyCards = 0, GemsBalanceStart = 0;
  bool HasMouse = false;
  std::int32_t CarrotCardsReceived = 0, CarrotsInStreakMeter = 0, RvIsActive = 0;
  std::int64_t ActualLevelCost = 0;
  std::int32_t Mode = 0, LevelConfigId = 0, PlayfieldConstraint = 0, DeckConstraint = 0;
  static void Describe(Fields<PlayfieldHistoryData>& f);
};

/// Stores every update at once: the next thing may be the crash.
class PlayfieldHistoryRepository : public Object, public Common::IRepository<PlayfieldHistoryData> {
 public:
  static constexpr const char* Key = "playfield_history";
  explicit PlayfieldHistoryRepository(Named<Common::IDataProvider, Common::DataProviderId::TemporaryFile> dataProvider)
      : _dataProvider(std::move(dataProvider)) {}
  /// A copy of what is stored, unlike most repositories; a new record where there is none.
  Ref<PlayfieldHistoryData> Get() override;
  void Update(Ref<PlayfieldHistoryData> data, Common::RepositoryUpdateReason reason) override;

 private:
  Ref<Common::IDataProvider> _dataProvider;
};

}  // namespace Features::Playfield::Repository
