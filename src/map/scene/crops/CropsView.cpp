/*
 * Switches one crop between signs, sprouts and grown plants, and passes the animation on to the
 * part in view. Show sets which parts are active, then the Display methods start their clips.
 * _currentState keeps a repeated state from playing again, while DisplaySprouts and SetClearState
 * reset it.
 */
#include "map/scene/crops/CropsView.h"

#include "engine/scene/LinkFields.h"
#include "map/scene/crops/CropEffectViews.h"
#include "map/scene/crops/CropsFullView.h"
#include "map/scene/crops/CropsSproutsView.h"

namespace Features::Map::Views::Crops {

void CropsView::Describe(Fields<CropsView>& f) {
  f("_index", &CropsView::Index);
  f("_sprouts", &CropsView::_sprouts);
  f("_full", &CropsView::_full);
  f("_particles", &CropsView::_particles);
  f("_goldenGlade", &CropsView::_goldenGlade);
  f("_signs", &CropsView::_signs);
}

Common::BoundBoxView* CropsView::BoundBoxView() const { return Owner().Get<Common::BoundBoxView>(); }

void CropsView::Show(Look look) {
  if (_signs) _signs->SetActive(look == Look::Closed);
  if (_sprouts) _sprouts->Owner().SetActive(look == Look::Sprouts);
  if (_full) _full->Owner().SetActive(look == Look::Grown);
  // Off for every look; DisplayHarvest turns the particles on again after this call.
  if (_particles) _particles->Owner().SetActive(false);
}

// Small shows the plants before they are grown, Full the grown ones. Another state changes no part
// but is still stored and returns true.
bool CropsView::DisplayCurrentCropState(CropState state, bool immediate) {
  if (state == _currentState) return false;
  if (state == CropState::Harvest) DisplayHarvest();
  if (state == CropState::Full) DisplayTheGrowth(immediate);
  if (state == CropState::Small) DisplayUpToGrowth(immediate);
  _currentState = state;
  return true;
}

void CropsView::DisplayUpToGrowth(bool immediately) {
  // Comes first, since the plants are made when their view is first shown.
  Show(Look::Grown);
  if (_goldenGlade) _goldenGlade->EnableGladeParticles(false);
  if (!_full) return;
  // Puts all plants at the start, so those still waiting for their turn don't show an older clip.
  _full->PlayReset();
  immediately ? _full->DisplayUpToGrowth() : _full->PlayFromEmptyToUpToGrowth();
}

void CropsView::DisplayTheGrowth(bool immediately) {
  Show(Look::Grown);
  // The sparkle waits for the grown state, while the badge shows as soon as the decorations are
  // enabled.
  if (_isGladeDecorationEnabled) DisplayGoldenGladeParticles();
  if (_full) immediately ? _full->DisplayGrowth() : _full->PlayGrown();
}

void CropsView::DisplayHarvest() {
  Show(Look::Grown);
  if (_full) _full->PlayHarvest();
  if (!_particles) return;
  // The node must be active before Play, and the target must have been set by then, as it is read
  // here.
  _particles->Owner().SetActive(true);
  _particles->Play(_particleTarget);
}

void CropsView::DisplaySprouts(bool immediately, int progress) {
  // Forgets the grown state, so that the same one can be displayed again after the sprouts.
  _currentState = CropState::None;
  Show(Look::Sprouts);
  if (!_sprouts) return;
  immediately ? _sprouts->SetGrowthStage(progress) : _sprouts->PlayGrowthStage(progress).Forget();
}

void CropsView::HideAll() { Show(Look::Closed); }

void CropsView::SetGladeCropDecorations(bool enabled) {
  _isGladeDecorationEnabled = enabled;
  // Disabling only affects later growth; it hides nothing.
  if (enabled) DisplayGoldenGladeBadge();
}

void CropsView::DisplayGoldenGladeBadge() {
  if (_goldenGlade) _goldenGlade->EnableGladeBadge(true);
}

void CropsView::DisplayGoldenGladeParticles() {
  if (_goldenGlade) _goldenGlade->EnableGladeParticles(true);
}

Task<> CropsView::WaitForFirstParticleFinishMoving() {
  // A crop without particles gives an empty task, so callers need no check of their own.
  return _particles ? _particles->WaitForFirstParticleFinishMoving() : Task<>();
}

Task<> CropsView::WaitForAllParticlesFinishMoving() {
  return _particles ? _particles->WaitForAllParticlesFinishMoving() : Task<>();
}

}  // namespace Features::Map::Views::Crops
