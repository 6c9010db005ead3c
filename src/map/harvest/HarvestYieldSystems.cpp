/*
 * Two systems show the yield side by side, each started by its own component on the map. The first
 * reacts to CropsToHarvest, sends streams to the credits meter and reports the harvest's end
 * through the notifier. The second reacts to RequestHarvestAnimation and opens one line of credits
 * after another; a new request cancels the lines still to come.
 */
#include "map/harvest/HarvestYieldSystems.h"

#include "common/numbers/ScientificNotation.h"
#include "common/player/queries/CropQueries.h"
#include "presentation/localization/Terms.h"

namespace Features::Map {

// ---- fruits from beside the screen

PlayOutOfScreenParticlesAnimationViewSystem::PlayOutOfScreenParticlesAnimationViewSystem(Needs needs)
    : ReactiveMapSystem(needs.Map, {MapMatcher::AllOf(MapMatcher::CropsToHarvest).Added()}), _use(std::move(needs)) {}

// The map's harvestDuration must be set by the time this runs. The end is reported when both sides
// and the delay are through, so the longest decides: streams of 3 seconds in a harvest of 4 end it
// after 4.
Task<> PlayOutOfScreenParticlesAnimationViewSystem::PlayOutOfScreenParticles() {
  auto crops = _use.Map->cropsToHarvest();
  // With only coins to show, a stream of coins takes the place of the left fruits.
  bool hasOnlyCoins = Harvest::ShownCrops(*_use.Crops->Get(), *_use.Player->Get()).HasOnlyCoins;
  // Where all crops are in sight nothing comes from beside, and the harvest still takes its time.
  co_await WhenAll(TaskList(hasOnlyCoins ? PlayCoins() : PlayFruits(crops.LeftCrops, Side::Left),
                            PlayFruits(crops.RightCrops, Side::Right),
                            Delay(_use.Map->harvestDuration().Duration, DisposeCancellation())));
  _use.Notifier->OnHarvestEnded();
}

Task<> PlayOutOfScreenParticlesAnimationViewSystem::PlayCoins() {
  auto stream = co_await OpenView<Stream>("CropsOutsideCoinParticles", _use.Canvas->HarvestLeftParticlesRoot,
                                          DisposeCancellation());
  co_await Fly(stream);
}

Task<> PlayOutOfScreenParticlesAnimationViewSystem::PlayFruits(std::vector<int> crops, Side side) {
  auto token = DisposeCancellation();
  bool isLeft = side == Side::Left;
  auto key = isLeft ? "CropsOutsideLeftParticles" : "CropsOutsideRightParticles";
  auto root = isLeft ? _use.Canvas->HarvestLeftParticlesRoot : _use.Canvas->HarvestRightParticlesRoot;
  // Grouped by map because each stream gets its own fruits and its share is measured against the
  // size of its map.
  std::map<Common::MapIndex, std::vector<int>> cropsByMap;
  for (int crop : crops) cropsByMap[Common::MapIndex(Common::GetMapIndexByCropIndex(crop))].push_back(crop);

  std::vector<Task<>> flights;
  for (auto& [map, ofMap] : cropsByMap) {
    auto fruits = co_await Harvest::LoadCropFruits(Assets(), ofMap, token);
    auto stream = co_await OpenView<Stream>(key, root, token);
    stream->SetFruits(std::move(fruits));
    // Half of a map's crops make a full stream; all streams on the left together make no more than one.
    int half = (Common::GetEndCropIndexFromAssets(map) - Common::GetStartCropIndex(map) + 1) / 2;
    int count = int(ofMap.size());
    // Take a map of 10 crops, so half is 5. On the left, 8 crops split 6 and 2 over two such maps
    // give 6 of 8 and 2 of 8, together one full stream; 3 crops alone give 3 of 5. On the right
    // each map counts for itself, and 7 crops are capped at 5 of 5.
    if (isLeft) {
      stream->SetParticlesCountAsPercentOfTotal(std::max(half, int(crops.size())), count);
      // The seeds run 0, 1, 2, so streams that share the left root differ.
      stream->SetCustomSeed(int(flights.size()));
    } else {
      stream->SetParticlesCountAsPercentOfTotal(half, std::min(count, half));
    }
    flights.push_back(Fly(stream));
  }
  co_await WhenAll(std::move(flights));
}

Task<> PlayOutOfScreenParticlesAnimationViewSystem::Fly(Ref<Stream> stream) {
  co_await stream->PlayParticles(_use.Canvas->CreditsMeter->ParticleTarget(), DisposeCancellation());
  // The stream's node lives for one flight and goes once its particles are done.
  stream->Owner().Destroy();
}

// ---- the lines of credits

PlayHarvestCreditsTextAnimationViewSystem::PlayHarvestCreditsTextAnimationViewSystem(Needs needs)
    : ReactiveMapSystem(needs.Map, {MapMatcher::AllOf(MapMatcher::RequestHarvestAnimation).Added()}),
      _use(std::move(needs)) {}

void PlayHarvestCreditsTextAnimationViewSystem::Execute(MapEntities) {
  constexpr int MinimumCompletedCropIndex = 2;
  // The request may be gone again by the time the reaction runs.
  if (!_use.Map->hasRequestHarvestAnimation()) return;
  if (!Common::AreCropLevelsFinished(*_use.Crops->Get(), MinimumCompletedCropIndex)) return;
  // The old run is cancelled before the new token is taken; the new source is already in place, so
  // the cancel can't reach the new run.
  std::exchange(_run, CancellationSource()).Cancel();
  ShowLines(_use.Map->requestHarvestAnimation().AnimationData->AnimateDailyHarvestReward,
            GetCancellationToken(_run.Token()))
      .Forget();
}

Task<> PlayHarvestCreditsTextAnimationViewSystem::ShowLines(bool hasDailyBonus, CancellationToken token) {
  using enum Harvest::HarvestRewardCalculationStrategy;
  namespace Terms = Common::Localization;
  auto crops = _use.Crops->Get();
  auto& rewards = *_use.Rewards;
  // If the latest level is in crop 12, last is 11; on a map that starts at 10, first is 10. The
  // first line then sums up everything before crop 10, and crops 11 and 10 follow. On the first
  // map, first is 0 and that line holds the base credits alone.
  int last = Common::GetLatestLevelIndex(*crops, *_use.Player->Get()).CropIndex - 1;
  int first = Common::GetStartCropIndex(Common::MapIndex(Common::GetMapIndexByCropIndex(last)));

  co_await ShowNextLine(first > 0
                            ? Common::GetTranslation(Terms::CommonTerms::Common_Crops_GeneralPrevCropsText, {first})
                            : Common::GetTranslation(Terms::CommonTerms::Common_Crops_GeneralFarmText),
                        rewards.GetTotalHarvestReward(first, Regular), token);
  if (hasDailyBonus) {
    // Counts over all played crops, not just this map's, and asks for the bonus alone, as the
    // other lines are reckoned without it.
    co_await ShowNextLine(Common::GetTranslation(Terms::Map::HarvestDailyBonusAnimation_FarmBonusText),
                          rewards.GetTotalHarvestReward(int(crops->CropsPlayed.size()), MyFarmMultiplierBonus), token);
  }
  for (int crop = last; crop >= first; --crop) {
    if (!Common::AreCropLevelsFinished(*crops, crop)) continue;
    co_await ShowNextLine(Common::GetCropPluralName(crop), rewards.GetHarvestRewardForCrop(crop, Regular), token);
  }
}

static Task<> DestroyAfter(Engine::Link<Engine::Node> node, double seconds) {
  // Tied to the node and not to the run: a cancelled run opens no more lines, but those on screen
  // live out their time.
  co_await Delay(seconds, node->Destroyed());
  node->Destroy();
}

Task<> PlayHarvestCreditsTextAnimationViewSystem::ShowNextLine(Task<std::string> name, std::int64_t credits,
                                                               CancellationToken token) {
  constexpr double DelayBetweenTexts = 1.5, CreditsAnimationDuration = 7;
  auto text = co_await std::move(name);
  // The pause comes before the first line too. Loading aside, lines open at 1.5, 3 and 4.5 seconds
  // and the first goes at 8.5, so up to five are seen together.
  co_await Delay(DelayBetweenTexts, token);
  auto line = co_await OpenView<Harvest::HarvestCreditsView>("HarvestCredits", _use.Canvas->HarvestCreditsRoot, token);
  line->SetRewardText(std::move(text), Common::ScientificNotation::SetScientificNotationString(credits));
  DestroyAfter(line->Owner(), CreditsAnimationDuration).Forget();
}

}  // namespace Features::Map
