#pragma once
#include "base/Fields.h"

namespace Features::Piggy {

/// The server's view of the piggy's present appearance, and a few marks of the client. Its repository always has one.
struct PiggyProgressData {
  std::int64_t StartTimestamp = 0, EndTimestamp = 0;  ///< Unix milliseconds
  std::int32_t Balance = 0;
  bool HadActivePiggy = false, IsCapReached = false;
  std::optional<std::string> AppearanceId;
  bool IsFreemiumReady = false;

  bool IsFreemiumUnanswered = false;         ///< the server may have given credits that aren't granted yet
  std::string FreemiumReceipt;               ///< for their grant, while they are unanswered
  bool WasPurchaseAnimationStarted = false;  ///< and has not ended
  bool HasPlayerSeenFatPiggy = false;        ///< in this appearance
  bool IsFirstImpression = false;            ///< the popup has not been reported in this appearance

  static void Describe(Fields<PiggyProgressData>& f);
};

}  // namespace Features::Piggy
