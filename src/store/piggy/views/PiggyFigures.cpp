#include "store/piggy/views/PiggyFigures.h"

#include "base/FrameLoop.h"
#include "engine/scene/LinkFields.h"

namespace Features::Piggy {

namespace PiggyAnimationNames {
constexpr auto PiggySlimStandingIdle = "idle_a_1", PiggySlimStandingGlance = "idle_a_3",
               PiggySlimStandingSniff = "idle_a_4", PiggySlimStandingStomp = "idle_a_5",
               PiggySlimSittingIdle = "idle_b_1", PiggySlimSittingScratch = "idle_b_2",
               PiggySlimSittingGlance = "idle_b_3", PiggySlimStandingToSitting = "idle_a_b",
               PiggySlimSittingToStanding = "idle_b_a";
constexpr auto PiggyFatStandingIdle = "idle_a_1_fat", PiggyFatSittingIdle = "idle_b_1_fat",
               PiggyFatSittingScratch = "idle_b_2_fat", PiggyFatSittingGlance = "idle_b_3_fat",
               PiggyFatStandingToSitting = "idle_a_b_fat", PiggyFatSittingToStanding = "idle_b_a_fat";
constexpr auto PiggySlimFreemium = "idle_a_2", PiggyFatFreemium = "idle_a_2_fat", PiggySlimPurchase = "purchase_slim",
               PiggyFatPurchase = "purchase_fat", PiggySleeping = "sleeping", PiggySlimToFat = "slim_to_fat";
}  // namespace PiggyAnimationNames

// ---- both figures

PiggyOnMapBaseView::PiggyOnMapBaseView(const Timelines& fatTimelines) {
  using namespace PiggyAnimationNames;
  auto add = [this](PiggyOnMapState look, const Timelines& timelines) {
    _sequences.emplace(look, std::vector<Common::SequentialAnimationTimeline>(timelines.begin(), timelines.end()));
  };
  auto stand = PiggySlimStandingIdle, sit = PiggySlimSittingIdle;
  add(PiggyOnMapState::Sleeping, {std::vector<std::string>(3, PiggySleeping)});
  add(PiggyOnMapState::Slim,
      {{stand, stand, PiggySlimStandingSniff, stand, PiggySlimStandingGlance, PiggySlimStandingStomp},
       {stand, stand, PiggySlimStandingToSitting, sit, sit, PiggySlimSittingScratch, sit},
       {sit, PiggySlimSittingGlance, sit, PiggySlimSittingToStanding, stand}});
  add(PiggyOnMapState::Fat, fatTimelines);
}

void PiggyOnMapBaseView::Describe(Fields<PiggyOnMapBaseView>& f) {
  f("_animationAdapter", &PiggyOnMapBaseView::_animationAdapter);
}

void PiggyOnMapBaseView::Initialize(PiggyOnMapState state, bool isAnimationRandom) {
  _look = state;
  auto& sequence = _sequences.at(state);
  _timeline = isAnimationRandom ? &sequence.GetRandomTimeline() : &sequence.GetNextTimeline();
  _timeline->GoToNextFrame(*_animationAdapter);
}

void PiggyOnMapBaseView::OnUpdate() {
  if (!_timeline || !_animationAdapter->IsComplete()) return;
  if (_isLocked) return _animationAdapter->SetAnimation(_timeline->GetCurrentFrame(), false);
  if (_timeline->IsComplete()) _timeline = &_sequences.at(_look).GetNextTimeline();
  _timeline->GoToNextFrame(*_animationAdapter);
}

Task<> PiggyOnMapBaseView::ForcePlayAnimation(std::string name, CancellationToken token) {
  return _animationAdapter->Play(std::move(name), false, Common::AnimCancellationType::Stop,
                                 GetLinkedToken(std::move(token), Destroyed()));
}

// ---- on the map

static std::vector<std::vector<std::string>> FatTimelinesOnMap() {
  using namespace PiggyAnimationNames;
  auto stand = PiggyFatStandingIdle, sit = PiggyFatSittingIdle;
  return {{stand, stand, PiggyFatStandingToSitting, sit, sit, sit},
          {sit, sit, PiggyFatSittingScratch, PiggyFatSittingGlance, sit, sit},
          {sit, PiggyFatSittingToStanding, stand, stand, stand, stand}};
}

PiggyOnMapView::PiggyOnMapView() : PiggyOnMapBaseView(FatTimelinesOnMap()) {}

void PiggyOnMapView::Describe(Fields<PiggyOnMapView>& f) {
  f.Base<PiggyOnMapBaseView>();
  f("_stars", &PiggyOnMapView::_stars);
  f("_slimToFatAudio", &PiggyOnMapView::_slimToFatAudio);
  f("_starsAudio", &PiggyOnMapView::_starsAudio);
}

Task<> PiggyOnMapView::RunSlimToFatAnimation(CancellationToken token) {
  PlaySlimToFatSounds(GetLinkedToken(token, Destroyed())).Forget();
  _stars->Play();
  return ForcePlayAnimation(PiggyAnimationNames::PiggySlimToFat, std::move(token));
}

Task<> PiggyOnMapView::PlaySlimToFatSounds(CancellationToken token) {
  constexpr double kStarsAudioDelay = 0.7;
  _slimToFatAudio->Play();
  co_await Delay(kStarsAudioDelay, token);
  _starsAudio->Play();
}

// ---- in the popup

static std::vector<std::vector<std::string>> FatTimelinesInPopup() {
  using namespace PiggyAnimationNames;
  auto stand = PiggyFatStandingIdle, sit = PiggyFatSittingIdle;
  return {{stand, stand, PiggyFatStandingToSitting, sit},
          {sit, PiggyFatSittingScratch, PiggyFatSittingGlance, sit},
          {sit, PiggyFatSittingToStanding, stand}};
}

PiggyInPopupView::PiggyInPopupView() : PiggyOnMapBaseView(FatTimelinesInPopup()) {}

void PiggyInPopupView::Describe(Fields<PiggyInPopupView>& f) {
  using T = PiggyInPopupView;
  f.Base<PiggyOnMapBaseView>();
  f("_piggyButton", &T::_piggyButton);
  f("_audioAdapter", &T::_audioAdapter);
  f("_smallCoins", &T::_smallCoins);
  f("_bigCoins", &T::_bigCoins);
  f("_freemiumParticles", &T::_freemiumParticles);
}

void PiggyInPopupView::OnDisabled() {
  for (auto& coins : {_smallCoins, _bigCoins}) {
    if (coins) coins->Owner().SetActive(false);
  }
}

void PiggyInPopupView::ToggleAudio(bool isEnabled) {
  _audioAdapter->StopAudio();
  _audioAdapter->SetEnabled(isEnabled);
}

Task<> PiggyInPopupView::RunPurchaseAnimation(CancellationToken token) {
  using namespace PiggyAnimationNames;
  return ForcePlayAnimation(Look() == PiggyOnMapState::Fat ? PiggyFatPurchase : PiggySlimPurchase, std::move(token));
}

Task<> PiggyInPopupView::RunFreemiumAnimation(CancellationToken token) {
  using namespace PiggyAnimationNames;
  return ForcePlayAnimation(Look() == PiggyOnMapState::Fat ? PiggyFatFreemium : PiggySlimFreemium, std::move(token));
}

void PiggyInPopupView::Emit(Engine::ParticleSystem& coins) {
  coins.Owner().SetActive(true);
  coins.Play();
}

}  // namespace Features::Piggy
