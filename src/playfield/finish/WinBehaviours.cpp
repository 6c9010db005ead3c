#include "playfield/finish/WinBehaviours.h"

#include "base/Container.h"
#include "common/player/queries/CropQueries.h"
#include "farm/glade/api/GladeProgress.h"
#include "playfield/data/StartLevelConfig.h"

namespace Features::Playfield::Finish {

using Common::CropArrayIndex;
using Common::PlayerLevelProperty;

static void KeepBest(PlayerLevelProperty& level, const FinishPlayfieldEvent& finish) {
  level.NumWon = level.NumWon + 1;
  level.NumStars = std::max<std::int32_t>(level.NumStars, finish.CountStars);
  level.HighScore = std::max<std::int64_t>(level.HighScore, std::int64_t(finish.CountStarPoints));
}

static Ref<Common::BoneRewardsProperty> ToRecord(const ResultBoneRewards& results) {
  auto record = std::make_shared<Common::BoneRewardsProperty>();
  for (auto& result : results) {
    auto reward = std::make_shared<Common::BoneRewardsElementProperty>();
    reward->RewardType = result.Type;
    reward->BonesCount = result.BonesCount;
    reward->RewardsCount = result.RewardsCount;
    reward->Collected = result.CollectedInPreviousSession || result.CollectedInCurrentSession;
    record->Rewards.Add(reward);
  }
  return record;
}

void MainMapWinLevelSpecificBehaviour::UpdateLevelProperty(const CropArrayIndex& index,
                                                           const FinishPlayfieldEvent& finish) {
  auto level = GetPlayerLevelProperty(*_crops->Get(), Common::CropLevelIndex(index.CropIndex, index.Index));
  if (!finish.IsUsedAnyExtraCard && level->NumStarted == 1) {
    auto player = _player->Get();
    player->ProgressLevelsLostOnFirstPlaySinceLastWonOnFirstPlay = 0;
    player->ProgressLevelsNotWonOnFirstTryCounter = 0;
  }
  KeepBest(*level, finish);
  if (finish.ResultBoneRewards && !finish.ResultBoneRewards->empty()) {
    level->BoneRewardsProperty = ToRecord(*finish.ResultBoneRewards);
  }
}
int MainMapWinLevelSpecificBehaviour::GetOldStarsCount(const CropArrayIndex& index) {
  return GetPlayerLevelProperty(*_crops->Get(), Common::CropLevelIndex(index.CropIndex, index.Index))->NumStars;
}

void GoldenGladeWinLevelSpecificBehaviour::UpdateLevelProperty(const CropArrayIndex& index,
                                                               const FinishPlayfieldEvent& finish) {
  auto level = GetPlayerGladeLevelProperty(*_crops->Get(), Common::CropGladeIndex(index.CropIndex, index.Index));
  if (!finish.IsWon) return;
  KeepBest(*level, finish);
  if (level->NumWon == 1 && AreCropGladeFinished(*_crops->Get(), index.CropIndex)) {
    GoldenGlade::SetGoldenChestDue(*_crops->Get(), index.CropIndex);
  }
}
int GoldenGladeWinLevelSpecificBehaviour::GetOldStarsCount(const CropArrayIndex& index) {
  return GetPlayerGladeLevelProperty(*_crops->Get(), Common::CropGladeIndex(index.CropIndex, index.Index))->NumStars;
}

void InstallWinBehaviours(Container& container) {
  auto isLevelOf = [](Common::GameLevelType type) {
    return [type](const InjectContext& context) {
      return context.In.Resolve<Data::StartLevelConfig>()->LevelType == type;
    };
  };
  container.Bind<MainMapWinLevelSpecificBehaviour>().As<IWinLevelSpecificBehaviour>().Transient().When(
      isLevelOf(Common::GameLevelType::MainMap));
  container.Bind<GoldenGladeWinLevelSpecificBehaviour>().As<IWinLevelSpecificBehaviour>().Transient().When(
      isLevelOf(Common::GameLevelType::Glade));
  container.Bind<EmptyWinLevelSpecificBehaviour>().As<IWinLevelSpecificBehaviour>().Transient().When(
      isLevelOf(Common::GameLevelType::MastersLeague));
}

}  // namespace Features::Playfield::Finish
