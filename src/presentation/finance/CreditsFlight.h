#pragma once
#include "common/finance/meters/TransactionAnimation.h"
#include "presentation/finance/TransactionParticleProvider.h"

namespace Common {

struct CreditsFlightNeeds {
  Ref<ITransactionParticleProvider> Particles;
  Ref<ITransactionAnimationController> Meters;
};

/// For credits that were granted without the default animation: coins fly from the source, drawn below the parent, and
/// the meter counts the amount up as they land. Without coins the meter counts at once.
void FlyCreditsToMeter(const CreditsFlightNeeds& use, std::int64_t amount, const Engine::Node& source,
                       Engine::Node& parent);

}  // namespace Common
