/*
 * Works out how far the crate of the latest crop has come, and carries out what the player does
 * with it. Status() derives the stage from the player's and the crop's records, the flag and the
 * configuration, and guards the operations directly or through CheckStatus. A mini game starts
 * when an offer from DrawMiniGame is written into the player's record. Picks then mark its prizes
 * one by one, and collecting pays them before MarkCollected clears the game and marks the crop.
 * Since nothing is cached, an answer taken before an update may no longer hold after it.
 */
#include "farm/crop-master/rules/CropMasterFacade.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include <ranges>

#include "base/Errors.h"
#include "common/player/queries/CropQueries.h"
#include "common/player/world/MapIndex.h"
#include "common/rewards/RewardKinds.h"
#include "farm/crop-master/api/CropMasterFlags.h"

namespace Features::CropMaster {

using namespace Common;

// Finds the record through the crop's level 0. The result can be null, which the two functions
// below treat as a crop without played levels.
static Ref<PlayerCropProperty> RecordOf(const ICropDataPart& crops, int crop) {
  return TryGetPlayerCropProperty(crops, CropLevelIndex{crop, 0});
}

bool IsCropContainsReplayedLevel(const ICropDataPart& crops, int crop) {
  auto record = RecordOf(crops, crop);
  return record && std::ranges::any_of(record->LevelsPlayed, [](auto& level) { return level->NumWon > 1; });
}
int GetEarnedInCropStars(const ICropDataPart& crops, int crop) {
  int stars = 0;
  if (auto record = RecordOf(crops, crop)) {
    for (auto& level : record->LevelsPlayed) stars += level->NumStars;
  }
  return stars;
}

// The lambdas capture this, so the subscriptions are kept as members. _use is declared before them
// and is therefore filled when they read it.
CropMasterFacade::CropMasterFacade(Needs needs)
    : _use(std::move(needs)),
      _recordUpdated(_use.Player->OnUpdated.Subscribe([this](const RepositoryUpdateReason&) { Updated(); })),
      _configChanged(_use.Options->OnChange([this](const CropMasterConfig&) { Updated(); })),
      _flagsChanged(_use.Flags->OnUpdateFeatures.Subscribe([this] { Updated(); })) {}

// ---- where the player stands

CropLevelIndex CropMasterFacade::LatestLevel() const {
  return GetLatestLevelIndex(*_use.Crops->Get(), *_use.Player->Get());
}

// A stored game counts only if it is in progress, belongs to the latest crop and that crop isn't
// collected yet. A game of crop 4 is ignored once the latest level lies in crop 5.
bool CropMasterFacade::HasMiniGame() const {
  auto player = _use.Player->Get();
  auto game = player ? player->CropMasterRestoreData : nullptr;
  if (!game || !game->IsInProgress || game->CropIndex != LatestLevel().CropIndex) return false;
  auto crop = RecordOf(*_use.Crops->Get(), int(game->CropIndex));
  return crop && !crop->StarChaseCollected;
}

// A configuration with a hash is enough; without one, the answer has to wait for the server.
bool CropMasterFacade::IsStatusSure() const {
  return !_use.Options->CurrentValue()->GetHash().empty() || _use.Configs->HasServerAnswered();
}

FeatureStatus CropMasterFacade::Status() const {
  using enum FeatureStatus;
  // Comes before the flag and the configuration, so that switching the feature off doesn't take a
  // begun game away.
  if (HasMiniGame()) return MiniGame;
  auto config = _use.Options->CurrentValue();
  bool isUsable = config->HasActiveValue(_use.Time->GetCurrentTime()) && config->IsValid();
  if (!_use.Flags->IsActiveFeature(FeaturesID::CropMaster) || !isUsable) return Disabled;

  auto crops = _use.Crops->Get();
  int crop = LatestLevel().CropIndex;
  // With StartCrop 3, a player in crop 2 gets Locked and one in crop 3 goes on to the checks
  // below.
  if (crop < int(config->StartCrop)) return Locked;
  if (IsLastLevelFinished(*_use.Player->Get(), *crops)) return EndOfMaps;
  if (!_use.Tutorials->Get()->TutorialCropMasterShown) return Introduction;
  if (!AreCropLevelsFinished(*crops, crop)) return CropInProgress;
  // Read without a null check: this line relies on finished levels implying a record.
  auto record = RecordOf(*crops, crop);
  if (record->StarChaseCollected) return MiniGamePlayed;
  // OnCompleteCropPopupReplayClicked sets StarChaseCrateReady, which is all that tells these two
  // stages apart.
  return record->StarChaseCrateReady ? CropCompletion : AllLevelsFinished;
}

// MiniGamePlayed isn't in the list, so collecting the prizes opens the next level. Disabled isn't
// either, so a feature that is off holds nobody back.
bool CropMasterFacade::IsNextLevelLocked() const {
  auto status = Status();
  return status == FeatureStatus::AllLevelsFinished || status == FeatureStatus::CropCompletion ||
         status == FeatureStatus::MiniGame;
}

CropType CropMasterFacade::GetCrateCrop() const {
  auto status = Status();
  // While the feature is Locked, the crate shown is that of the start crop, which still lies ahead
  // of the player.
  if (status == FeatureStatus::Disabled || status == FeatureStatus::EndOfMaps) return CropType::NONE;
  return status == FeatureStatus::Locked ? StartCrop() : CropType(LatestLevel().CropIndex);
}
bool CropMasterFacade::IsCrateOnMap(int mapIndex) const {
  auto crop = GetCrateCrop();
  return crop != CropType::NONE && GetMapIndexByCropIndex(int(crop)) == mapIndex;
}

// Throws InvalidOperation, naming the current status and the allowed ones, before the caller has
// changed anything.
void CropMasterFacade::CheckStatus(const char* operation, std::initializer_list<FeatureStatus> allowed) const {
  auto status = Status();
  if (std::ranges::find(allowed, status) != allowed.end()) return;
  throw InvalidOperation(fmt::format("{} is not available in current status ({}). It's only for usage in {}.",
                                     operation, ToText(status),
                                     fmt::join(allowed | std::views::transform(&ToText<FeatureStatus>), ",")));
}

ProgressionConfig CropMasterFacade::ProgressionConfigOf(CropType crop) const {
  auto config = _use.Options->CurrentValue();
  CropMaster::ProgressionConfig ladder;
  // Both arrays are indexed by the number of the CrateType, 0 to 5. The star thresholds depend on
  // the crop, the picks don't.
  for (int crate = 0; crate < kCrateTypes; ++crate) {
    ladder.StarsThresholds[size_t(crate)] = config->GetStarsForCrate(CrateType(crate), crop);
    ladder.Picks[size_t(crate)] = config->GetPicksForCrate(CrateType(crate));
  }
  return ladder;
}

CropProgressionData CropMasterFacade::ProgressionData() const {
  using enum FeatureStatus;
  // MiniGame is missing on purpose of the check: once a game runs, its own data counts. Whoever
  // starts a game must therefore take the progression from the offer drawn before.
  CheckStatus("ProgressionData", {Introduction, CropInProgress, AllLevelsFinished, CropCompletion, MiniGamePlayed});
  auto crops = _use.Crops->Get();
  auto player = _use.Player->Get();
  int crop = LatestLevel().CropIndex;
  auto ladder = ProgressionConfigOf(CropType(crop));
  int stars = GetEarnedInCropStars(*crops, crop);
  return {.Crate = ladder.GetCrateByStars(stars),
          .ProgressionConfig = ladder,
          .TotalEarnedStars = stars,
          .StarsInCrop = GetCapNumberOfStarsInCrop(CropType(crop)),
          .IsCropCompleted = AreCropLevelsFinished(*crops, crop),
          .LatestLevel = GetLatestLevel(*crops, *player),
          .LatestCompletedLevel = GetLatestCompletedLevel(*crops, *player),
          .SupportExtraPicks = player->StarChasePlayerData ? int(player->StarChasePlayerData->ExtraPicks) : 0,
          .CropContainsReplayedLevels = IsCropContainsReplayedLevel(*crops, crop)};
}

MiniGameData CropMasterFacade::MiniGameData() const {
  CheckStatus("MiniGameData", {FeatureStatus::MiniGame});
  // The check above guarantees a stored game, because only HasMiniGame() leads to the status
  // MiniGame.
  auto& game = *_use.Player->Get()->CropMasterRestoreData;
  auto crop = CropType(game.CropIndex);
  int stars = GetEarnedInCropStars(*_use.Crops->Get(), int(crop));
  // The game stores the crate as GetVisualCrateType gave it, so the perfect one is told by the
  // stars again. If the crop's cap were 45, 45 stars would give PerfectDiamond and 44 the stored
  // crate.
  CropMaster::MiniGameData data{
      .CropType = crop,
      .Crate = stars >= GetCapNumberOfStarsInCrop(crop) ? CrateType::PerfectDiamond : CrateType(game.CrateType),
      .TotalEarnedStars = stars,
      .PicksEarned = int(game.TotalPicks),
      .VideoAdsWatched = game.PlayerWatchedVideoAd};
  // The order of the record is kept, so that an index into this list also fits the stored one.
  for (auto& reward : game.Rewards) {
    data.Rewards.push_back({reward.SortIndex, reward.PickIndex, ToRewardSkuId(reward.Type), reward.Count});
  }
  return data;
}

// ---- what the player does

void CropMasterFacade::OnIntroPopupCrateClicked() {
  Update(*_use.Tutorials, [](auto& tutorials) { tutorials.TutorialCropMasterShown = true; });
  _use.Save->RequestSave();
}

void CropMasterFacade::OnCompleteCropPopupShow(CompleteCropPopupOrigin origin) {
  // Throws in a wrong status, before anything is tracked.
  auto progression = ProgressionData();
  _use.Analytics->TrackEndOfCropPopup(progression.LatestLevel);
  if (origin == CompleteCropPopupOrigin::EndOfCrop) _use.Analytics->TrackCompleteCropPopup(progression);
}

void CropMasterFacade::OnCompleteCropPopupReplayClicked() {
  // Moves the status from AllLevelsFinished to CropCompletion. The next level stays locked in
  // both.
  Update(*_use.Crops, [this](auto& crops) { RecordOf(crops, LatestLevel().CropIndex)->StarChaseCrateReady = true; });
  _use.Save->RequestSave();
  _use.Analytics->TrackCompleteCropPopupReplayClicked();
}

// Changes no record. The prizes are drawn at random, so the caller has to keep this offer and hand
// the same one back when the player starts the game.
MiniGameOffer CropMasterFacade::DrawMiniGame() const {
  MiniGameOffer offer{ProgressionData(), {}};
  auto config = _use.Options->CurrentValue();
  if (auto* prizes = config->DrawMiniGameRewards(offer.Progression.LatestLevel, *_use.Random)) offer.Prizes = *prizes;
  return offer;
}

bool CropMasterFacade::OnCompleteCropPopupGoToMiniGameClicked(const MiniGameOffer& offer) {
  auto& progression = offer.Progression;
  if (offer.Prizes.empty()) {
    GetLogger<CropMasterFacade>()->Warning("The configuration has no prizes for level " +
                                           std::to_string(progression.LatestLevel.Number()));
    // Without this mark the next level would stay locked behind a game that has nothing to give.
    MarkCollected();
    return false;
  }
  auto game = std::make_shared<CropMasterData>();
  game->MapIndex = GetMapIndex(progression.LatestLevel);
  game->CropIndex = int(GetCropType(progression.LatestLevel));
  game->TotalPicks = progression.GetPicksForCrate(progression.Crate);
  game->CrateType = StarChaseType(GetVisualCrateType(progression.Crate));
  for (auto& prize : offer.Prizes) {
    CropMasterReward reward;
    reward.Type = prize.Type;
    reward.Count = prize.Value;
    // The size before the insertion serves as the index, so the prizes are numbered 0, 1, 2 in the
    // order of the offer.
    reward.SortIndex = int(game->Rewards.size());
    game->Rewards.push_back(std::move(reward));
  }
  game->IsInProgress = true;

  // The amount comes from the offer, as does TotalPicks above, so a balance that has changed since
  // the draw doesn't make the two differ.
  if (progression.SupportExtraPicks > 0) {
    _use.Finance->Process(
        std::make_shared<PriceWithAmount>(RewardSkuId::CropMasterExtraPicks, progression.SupportExtraPicks),
        SkuChangeSource::CropCompleted);
  }
  // From here on Status() answers MiniGame, and ProgressionData() throws.
  Update(*_use.Player, [&](auto& player) { player.CropMasterRestoreData = game; });
  _use.Save->RequestSave();
  _use.Analytics->TrackCompleteCropPopupStartMiniGameClicked();
  return true;
}

// The place only says where the prize is shown. After two picks, a tap on place 9 reveals the
// prize with index 2 and stores 9 as its PickIndex.
MiniGameReward CropMasterFacade::PickNextMiniGameReward(int place) {
  auto game = MiniGameData();
  if (game.GetPicksLeft() <= 0) throw InvalidOperation("No more picks.");
  // The number of picks made is the index of the next prize, which holds as long as prizes are
  // revealed from the front without gaps.
  auto next = size_t(game.GetUserPicks());
  Update(*_use.Player, [&](auto& player) { player.CropMasterRestoreData->Rewards.at(next).PickIndex = place; });
  _use.Save->RequestSave();
  // Read again, so that the returned prize carries its new PickIndex.
  return MiniGameData().Rewards[next];
}

void CropMasterFacade::OnVideoAdsWatched(const RewardWithAmount& extraPicks) {
  // Both ways through the balance, which counts what was won.
  _use.Finance->Process(std::make_shared<RewardWithAmount>(extraPicks), SkuChangeSource::MiniGame, false);
  _use.Finance->Process(ToPrice(extraPicks), SkuChangeSource::MiniGame, false);
  // The balance is even again after the two bookings, and the picks go to the game itself: 5 picks
  // and 3 extra ones make 8.
  Update(*_use.Player, [&](auto& player) {
    player.CropMasterRestoreData->TotalPicks += extraPicks.Amount;
    player.CropMasterRestoreData->PlayerWatchedVideoAd = true;
  });
  _use.Save->RequestSave();
}

void CropMasterFacade::OnCropMiniGameCollectClicked() {
  // Throws unless a game runs, so a second call after MarkCollected pays nothing.
  auto game = MiniGameData();
  if (int left = game.GetPicksLeft()) throw InvalidOperation(fmt::format("There is at least {} to pick.", left));
  RewardList rewards;
  for (auto& prize : game.Rewards) {
    if (!prize.IsPicked()) continue;
    // Prizes of one kind are added up: 100 and 50 of the same kind become a single reward of 150.
    auto same = std::ranges::find(rewards, prize.Kind, [](auto& reward) { return reward->Kind; });
    if (same == rewards.end()) {
      rewards.push_back(std::make_shared<RewardWithAmount>(prize.Kind, prize.Amount));
    } else {
      // The cast holds because this loop puts nothing but RewardWithAmount into the list.
      static_cast<RewardWithAmount&>(**same).Amount += prize.Amount;
    }
  }
  _use.Finance->Process(std::make_shared<RewardListContainer>(rewards), SkuChangeSource::StarChase, false);
  _use.Analytics->TrackMiniGameBonus(game.Crate, game.PicksEarned, rewards);
  MarkCollected();
  // The game is a copy taken at the start, so its crate is still known after the record was
  // cleared.
  _use.Analytics->TrackMiniGameFinished(game.Crate);
}

void CropMasterFacade::CollectWithoutMiniGame() {
  if (Status() != FeatureStatus::MiniGame) return;
  Update(*_use.Player, [](auto& player) {
    auto& game = *player.CropMasterRestoreData;
    // More picks than prizes could never be used up, and collecting would throw. With 8 picks and
    // 6 prizes, 6 remain.
    game.TotalPicks = std::min<std::int64_t>(game.TotalPicks, std::ssize(game.Rewards));
    for (auto place = 0; place < game.TotalPicks; ++place) {
      auto& prize = game.Rewards[size_t(place)];
      // Prizes already revealed keep their place. With 3 picks, of which the first went to place
      // 9, the places become 9, 1 and 2, and no pick is left.
      if (prize.PickIndex == -1) prize.PickIndex = place;
    }
  });
  OnCropMiniGameCollectClicked();
}

// The prizes, the end of the game and the crop's mark go into one save, so that nothing is paid twice.
void CropMasterFacade::MarkCollected() {
  // Taken before the records change, so that the mark goes to the crop that was played. Between
  // the two updates the game is gone and the crop not yet marked, which a listener of Updated can
  // see.
  int crop = LatestLevel().CropIndex;
  Update(*_use.Player, [](auto& player) { player.CropMasterRestoreData = nullptr; });
  Update(*_use.Crops, [&](auto& crops) { RecordOf(crops, crop)->StarChaseCollected = true; });
  _use.Save->RequestSave();
}

// A game of the latest crop stays untouched. This asks for no save itself.
void CropMasterFacade::DropMiniGameOfOtherCrop() {
  auto game = _use.Player->Get()->CropMasterRestoreData;
  if (!game || game->CropIndex == LatestLevel().CropIndex) return;
  Update(*_use.Player, [](auto& player) { player.CropMasterRestoreData = nullptr; });
}

}  // namespace Features::CropMaster
