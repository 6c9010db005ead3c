/*
 * Builds the plants of a finished crop from one template and plays their clips, either all at once
 * or staggered. OnCreated fills _cropsPies and sorts it, and that order decides whose turn comes
 * when.
 */
#include "map/scene/crops/CropsFullView.h"

#include "base/FrameLoop.h"
#include "engine/scene/LinkFields.h"
#include "engine/scene/VectorFields.h"
#include "engine/templates/TreeCopy.h"

namespace Features::Map::Views::Crops {

void CropPiesView::Play(std::string_view clip) {
  ++_plays;
  if (Animation().Play(clip)) Animation().Sample(clip, 0);  // also out of sight, where the player stands still
}

// The count taken after Play marks this clip as the latest. If a harvest starts during the wait,
// _plays goes from 1 to 2 and the idle clip is dropped. The names are held by value because the
// wait outlasts the call.
Task<> CropPiesView::PlayThen(std::string clip, std::string idle) {
  Play(clip);
  int play = _plays;
  co_await Delay(Animation().LengthOf(clip), Destroyed());
  if (play == _plays) Play(idle);
}

void CropsFullView::Describe(Fields<CropsFullView>& f) {
  f("_piece", &CropsFullView::_piece);
  f("_plants", &CropsFullView::_plants);
  f("_growDelay", &CropsFullView::_growDelay);
  f("_sortingFactor", &CropsFullView::_sortingFactor);
  f("_xComp", &CropsFullView::_xComp);
  f("_yComp", &CropsFullView::_yComp);
}

void CropsFullView::OnCreated() {
  auto* box = Owner().GetAbove<Common::BoundBoxView>();
  for (auto& plant : _plants) {
    auto copy = Engine::TreeCopy::Of(*_piece);
    copy->SetActive(true);
    // The link is taken before the copy is moved into its place below.
    auto& piece = _cropsPies.emplace_back(copy->Get<CropPiesView>());
    plant.AddTo(Owner()).Adopt(std::move(copy));
    // Without a bound box above it the plant counts as visible.
    !box || box->IsVisible() ? piece->ObjectBecomeVisible() : piece->ObjectBecomeInvisible();
  }
  // Sorts only the links; the nodes keep the order of _plants.
  std::ranges::sort(_cropsPies, Common::PositionComparator(_sortingFactor, _xComp, _yComp),
                    [](auto& piece) { return piece->Owner().WorldPosition(); });
}

void CropsFullView::DisplayUpToGrowth() {
  for (auto& piece : _cropsPies) piece->DisplayUpToGrowthIdle();
}

void CropsFullView::DisplayGrowth() {
  for (auto& piece : _cropsPies) piece->DisplayGrownIdle();
}

void CropsFullView::PlayReset() {
  for (auto& piece : _cropsPies) piece->PlayReset();
}

// All waits start together: at a delay of 0.01 the first plant plays after 0 seconds and the fifth
// after 0.04.
void CropsFullView::PlayInTurn(Action action) {
  for (int turn = 0; auto& piece : _cropsPies) PlayLater(piece, action, float(turn++) * _growDelay).Forget();
}

Task<> CropsFullView::PlayLater(Engine::Link<CropPiesView> piece, Action action, float seconds) {
  co_await Delay(seconds, Destroyed());
  ((*piece).*action)();
}

}  // namespace Features::Map::Views::Crops
