/*
 * Shows a growing crop by giving each plant the picture for the stages won so far. OnCreated adds
 * one renderer per plant in the order of _plants, and SetGrowthStage relies on both lists sharing
 * an index.
 */
#include "map/scene/crops/CropsSproutsView.h"

#include "base/FrameLoop.h"

namespace Features::Map::Views::Crops {

void CropsSproutsView::Plant::Describe(Fields<Plant>& f) {
  f.Base<PlantPlace>();
  f("stages", &Plant::GrowthIndexes);
}

void CropsSproutsView::Describe(Fields<CropsSproutsView>& f) {
  f("_pictures", &CropsSproutsView::_pictures);
  f("_plants", &CropsSproutsView::_plants);
  f("_animationDelay", &CropsSproutsView::_animationDelay);
}

void CropsSproutsView::OnCreated() {
  for (auto& plant : _plants) _renderers.emplace_back(plant.AddTo(Owner()).Add<Engine::SpriteRenderer>());
}

void CropsSproutsView::SetGrowthStage(int progress) {
  for (std::size_t i = 0; i < _renderers.size(); ++i) {
    // With stages 0, 2 and 5 and progress 3, two are reached and the picture at index 1 shows.
    // With none reached the sprite is empty. A plant may not reach more stages than there are
    // pictures, or at() throws.
    auto reached = std::ranges::count_if(_plants[i].GrowthIndexes, [=](int stage) { return stage < progress; });
    _renderers[i]->SetPicture(reached ? _pictures.at(std::size_t(reached - 1)) : Engine::Sprite());
  }
}

Task<> CropsSproutsView::PlayGrowthStage(int progress) {
  SetGrowthStage(0);
  for (int stage = 1; stage <= progress; ++stage) {
    SetGrowthStage(stage);
    co_await Delay(_animationDelay, Destroyed());
  }
}

}  // namespace Features::Map::Views::Crops
