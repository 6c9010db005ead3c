#include "map/harvest/HarvestButtonSystems.h"

#include "common/player/world/MapIndex.h"
namespace Features::Map {

static Common::Ecs::Trigger AnyChangeOf(Common::Ecs::Kind kind) { return MapMatcher::AllOf(kind).AddedOrRemoved(); }

UpdateHarvestButtonViewStateSystem::UpdateHarvestButtonViewStateSystem(Ref<MapContext> map,
                                                                       Ref<Harvest::HarvestAreaViewModel> area)
    : HarvestViewSystem(map, {AnyChangeOf(MapMatcher::HarvestReady), AnyChangeOf(MapMatcher::DailyHarvestReady),
                              AnyChangeOf(MapMatcher::DailyHarvestBonus)}),
      _map(map),
      _area(std::move(area)) {}

void UpdateHarvestButtonViewStateSystem::UpdateView() {
  using Style = Harvest::HarvestButtonView::ButtonStyle;
  if (!_area->Button) return;  // it couldn't be loaded
  _area->Button->SetupHarvestButton(_map->isHarvestReady(), _map->isDailyHarvestReady() ? Style::Gold : Style::Normal,
                                    _map->hasHarvestTimeLeft() ? _map->harvestTimeLeft().Value : 0,
                                    _map->hasDailyHarvestBonus() ? _map->dailyHarvestBonus().Value : 0);
}

void UpdateHarvestButtonViewSystem::Execute() {
  if (_map->isHarvestReady() || !_map->hasHarvestTimeLeft() || !_area->Button) return;
  _area->Button->UpdateHarvestCountdown(_map->harvestTimeLeft().Value);
}

UpdateTurboHarvestViewSystem::UpdateTurboHarvestViewSystem(Ref<MapContext> map, Ref<Harvest::HarvestAreaViewModel> area)
    : HarvestViewSystem(map, {AnyChangeOf(MapMatcher::TurboHarvestActive)}), _map(map), _area(std::move(area)) {}

// ---- the fruits

UpdateHarvestButtonParticlesViewSystem::UpdateHarvestButtonParticlesViewSystem(Needs needs)
    : HarvestViewSystem(needs.Map, {AnyChangeOf(MapMatcher::HarvestReady)}), _use(std::move(needs)) {}

Task<> UpdateHarvestButtonParticlesViewSystem::OnInitialize(CancellationToken token) {
  return OrWithout(OpenEmitters(std::move(token)));
}

Task<> UpdateHarvestButtonParticlesViewSystem::OpenEmitters(CancellationToken token) {
  using View = Harvest::HarvestButtonParticlesView;
  Harvest::ShownCrops shown(*_use.Crops->Get(), *_use.Player->Get());
  if (shown.LastFinished < 0 || !_use.Area->Button) co_return;
  Engine::Link<Engine::Node> root = _use.Area->Button->ParticlesRoot();
  auto coins = co_await OpenView<View>("HarvestBtnCoinsParticlesEffect", root, token);
  _emitters.push_back(coins);

  auto finished = Harvest::CropsBetween(shown.First, std::min(shown.LastFinished, shown.LastOfMap));
  if (shown.HasOnlyCoins || finished.empty()) co_return;
  auto sprites = co_await Harvest::LoadCropFruits(Assets(), finished, token);
  auto fruits = co_await OpenView<View>("HarvestBtnParticlesEffect", root, token);
  fruits->SetFruits(std::move(sprites));
  _emitters.push_back(fruits);

  // Part of the way through the only map that has fruits, coins make up for those that are missing.
  auto leftmost = Common::MapIndex(Common::GetMapIndexByCropIndex(shown.First));
  int last = Common::GetEndCropIndexFromAssets(leftmost);
  if (shown.First == 0 || shown.LastFinished >= std::min(last, shown.FirstOfMap)) co_return;
  auto crops = float(last - shown.First + 1);
  fruits->SetRateShare(float(finished.size()) / crops);
  coins->SetRateShare(float(last + 1 - shown.LastFinished) / crops);
}

void UpdateHarvestButtonParticlesViewSystem::UpdateView() {
  for (auto& emitter : _emitters) _use.Map->isHarvestReady() ? emitter->PlayParticles() : emitter->StopParticles();
}

// ---- what a video has brought

TurboHarvestVideoAdRewardViewSystem::TurboHarvestVideoAdRewardViewSystem(Needs needs)
    : ReactiveMapSystem(needs.Map, {MapMatcher::AllOf(MapMatcher::TurboHarvestVideoAdReward).Added()}),
      _use(std::move(needs)) {}

void TurboHarvestVideoAdRewardViewSystem::Execute(MapEntities) {
  if (!_use.Map->hasTurboHarvestVideoAdReward()) return;
  ProcessTurboHarvestReward(_use.Map->turboHarvestVideoAdReward().Duration).Forget();
  _use.Map->RemoveTurboHarvestVideoAdReward();
}

Task<> TurboHarvestVideoAdRewardViewSystem::ProcessTurboHarvestReward(std::int64_t duration) {
  auto begin = [turbo = _use.Turbo] { turbo->UpdateStatus(); };
  Subscriptions().Attach(begin);  // also when the player leaves the map before the icon has arrived
  co_await Delay(_use.Map->harvestDuration().Duration, DisposeCancellation());
  if (!_use.Area->Button) co_return;
  auto& view = _use.Area->Button->TurboHarvestView();
  if (_use.Player->Get()->DoubleHarvestTimeActive) {
    begin();
    co_await view.AnimateObtainingExtraTurboHarvester(duration);
  } else {
    co_await view.AnimateObtainingTurboHarvester(begin);
  }
}

DoubleHarvestVideoAdRewardViewSystem::DoubleHarvestVideoAdRewardViewSystem(Ref<MapContext> map,
                                                                           Ref<Views::MapCanvas> canvas)
    : ReactiveMapSystem(map, {MapMatcher::AllOf(MapMatcher::DoubleHarvestVideoAdReward).Added()}),
      _map(map),
      _canvas(std::move(canvas)) {}

void DoubleHarvestVideoAdRewardViewSystem::Execute(MapEntities) {
  PlayEffect(_map->harvestDuration().Duration - 1).Forget();
  _map->isDoubleHarvestVideoAdReward(false);
}

Task<> DoubleHarvestVideoAdRewardViewSystem::PlayEffect(float duration) {
  auto token = DisposeCancellation();
  auto view = co_await OpenView<Harvest::DoubleHarvestParticlesView>("DoubleHarvestFX",
                                                                     _canvas->DoubleHarvestParticlesRoot, token);
  co_await view->Play(duration, token);
  view->Owner().Destroy();
}

}  // namespace Features::Map
