#include "store/piggy/api/PiggyProgressData.h"

namespace Features::Piggy {

void PiggyProgressData::Describe(Fields<PiggyProgressData>& f) {
  using T = PiggyProgressData;
  f("StartTimestamp", &T::StartTimestamp);
  f("EndTimestamp", &T::EndTimestamp);
  f("Balance", &T::Balance);
  f("HadActivePiggy", &T::HadActivePiggy);
  f("IsCapReached", &T::IsCapReached);
  f("AppearanceId", &T::AppearanceId);
  f("IsFreemiumReady", &T::IsFreemiumReady);
  f("IsFreemiumUnanswered", &T::IsFreemiumUnanswered);
  f("FreemiumReceipt", &T::FreemiumReceipt);
  f("WasPurchaseAnimationStarted", &T::WasPurchaseAnimationStarted);
  f("HasPlayerSeenFatPiggy", &T::HasPlayerSeenFatPiggy);
  f("IsFirstImpression", &T::IsFirstImpression);
}

}  // namespace Features::Piggy
