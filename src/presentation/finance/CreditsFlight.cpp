/*
 * Launches coins from a source and books the amount on the credits meter, ignoring amounts below
 * 1.
 */
#include "presentation/finance/CreditsFlight.h"

#include "presentation/finance/MeterParticles.h"

void Common::FlyCreditsToMeter(const CreditsFlightNeeds& use, std::int64_t amount, const Engine::Node& source,
                               Engine::Node& parent) {
  if (amount < 1) return;
  TransactionAnimationSettings settings{.PlayAudio = true};
  if (auto* coins = use.Particles->GetDefaultParticles(RewardSkuId::Credits)) {
    coins->Owner().SetParent(parent);
    coins->Owner().SetScale(Engine::vec3(1));
    // Stays unset without coins, so the meter has no flight to wait for.
    settings.Wait = coins->SpawnParticlesFromSource(source);
  }
  use.Meters->AddAmount(RewardSkuId::Credits, amount, settings);
}
