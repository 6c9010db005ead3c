#pragma once
#include "base/Object.h"
#include "base/Random.h"

namespace Common {

/// Makes sources that give the same numbers for the same seed.
struct IRandomWithSeedFactory {
  virtual ~IRandomWithSeedFactory() = default;
  virtual Ref<IRandom> Create(std::int32_t seed) = 0;
};

class RandomWithSeedWithSeedFactory : public Object, public IRandomWithSeedFactory {
 public:
  Ref<IRandom> Create(std::int32_t seed) override { return std::make_shared<Random>(seed); }
};

}  // namespace Common
