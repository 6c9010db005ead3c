#pragma once
#include "base/FrameLoop.h"
#include "common/lifecycle/ITickerProvider.h"
#include "common/startup/Initialize.h"

namespace Common {

class TickerProvider : public Object, public ITickerProvider, public IBaseInitialize {
 public:
  ~TickerProvider() override { _ending.Cancel(); }
  Task<> Initialize() override;

 private:
  static Task<> Tick(Weak<TickerProvider> ticker, CancellationToken token);
  CancellationSource _ending;
};

}  // namespace Common
