/*
 * Drives the particle systems and text of the harvest effects. Sprites, counts and seeds are set
 * first, and the play methods then use what was set. The particle systems are looked up below the
 * owner node when needed and are not kept, so each view relies on its template containing them.
 */
#include "map/harvest/HarvestEffectViews.h"

#include "base/FrameLoop.h"
#include "engine/text/Text.h"

namespace Features::Harvest {

// The start frame is a span from 0 to 1, not one fixed value, so particles need not all begin on
// the same sprite.
static void ShowAnyOf(std::vector<Engine::Sprite> fruits, Engine::ParticleSystem& system) {
  system.Sprites = std::move(fruits);
  system.StartFrame = {0, 1};
}

void HarvestButtonParticlesView::SetFruits(std::vector<Engine::Sprite> fruits) {
  ShowAnyOf(std::move(fruits), System());
}

void HarvestOutsideScreenParticlesView::Describe(Fields<HarvestOutsideScreenParticlesView>& f) {
  f("_seed", &HarvestOutsideScreenParticlesView::_seed);
}

void HarvestOutsideScreenParticlesView::SetFruits(std::vector<Engine::Sprite> fruits) {
  ShowAnyOf(std::move(fruits), *Owner().GetBelow<Engine::ParticleSystem>());
}

void HarvestOutsideScreenParticlesView::SetParticlesCountAsPercentOfTotal(int totalVariationsCount,
                                                                          int variationsCount) {
  // Multiplies before dividing, because integer division of the two counts alone would usually
  // give 0. With 20 template particles, 1 variation of 6 gives 20 / 6 = 3; with 5 particles and 1
  // of 8 the result 0 is raised to 1. The total must not be 0.
  _particlesCount = std::max(1, variationsCount * Mover().DefaultSettings().ParticlesCount / totalVariationsCount);
}

void HarvestOutsideScreenParticlesView::SetCustomSeed(int systemIndex) {
  // An empty array would make the modulo below divide by zero. Indices past the end wrap around:
  // with 4 seeds, system 5 takes seed 1.
  if (_seed.empty()) throw InvalidOperation("Seed array is empty for " + Owner().Name());
  Owner().GetBelow<Engine::ParticleSystem>()->Seed = _seed[size_t(systemIndex) % _seed.size()];
}

Task<> HarvestOutsideScreenParticlesView::PlayParticles(Engine::Link<Engine::Node> target, CancellationToken token) {
  // A copy, so the changed count does not leak into the template's defaults. Without an earlier
  // call to set the count, the template's own is used.
  auto settings = Mover().DefaultSettings();
  settings.ParticlesCount = _particlesCount.value_or(settings.ParticlesCount);
  Mover().SetTarget(target);
  return Mover().EmitGroup(settings, std::move(token));
}

Task<> DoubleHarvestParticlesView::Play(float duration, CancellationToken token) {
  // Destroying the component also ends the waits below, so the systems found here are not touched
  // after their owner has gone.
  token = GetLinkedToken(std::move(token), Destroyed());
  auto systems = Owner().AllBelow<Engine::ParticleSystem>();
  for (auto* system : systems) system->Play();
  co_await Delay(duration, token);
  // Ends emission first; the loop below then waits for the particles still in flight.
  for (auto* system : systems) system->Stop();
  while (std::ranges::any_of(systems, &Engine::ParticleSystem::IsAlive)) co_await NextFrame(token);
}

void HarvestCreditsView::Describe(Fields<HarvestCreditsView>& f) {
  f("_rewardNameText", &HarvestCreditsView::_rewardNameText);
  f("_creditsText", &HarvestCreditsView::_creditsText);
}

// Both links must have been filled from the template by then, as they are used without a check.
void HarvestCreditsView::SetRewardText(std::string cropName, std::string creditsAmount) {
  _rewardNameText->Set(std::move(cropName));
  _creditsText->Set(std::move(creditsAmount));
}

}  // namespace Features::Harvest
