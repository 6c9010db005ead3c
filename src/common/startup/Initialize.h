#pragma once
#include "base/Task.h"

// Services that take part in the start of the program are bound to one of these. Each group is started together and
// awaited before the next one.

namespace Common {

struct IBaseInitialize {
  virtual ~IBaseInitialize() = default;
  virtual Task<> Initialize() = 0;
};
struct IPostBaseInitialize {
  virtual ~IPostBaseInitialize() = default;
  virtual Task<> Initialize() = 0;
};
struct IBootstrapInitialize {
  virtual ~IBootstrapInitialize() = default;
  virtual Task<> Initialize() = 0;
};

}  // namespace Common
