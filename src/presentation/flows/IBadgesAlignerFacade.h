#pragma once
#include "base/Event.h"
#include "common/session/Availability.h"

namespace Common {

struct IBadgesAlignerFacade {
  virtual ~IBadgesAlignerFacade() = default;
  /// The badges that come next are placed anew.
  virtual void ClearBadgesAligner() = 0;
};

}  // namespace Common
