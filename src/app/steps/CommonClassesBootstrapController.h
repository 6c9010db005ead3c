#pragma once
#include "common/startup/Initialize.h"
#include "common/startup/LoadingStep.h"
#include "common/time/ITimeService.h"

namespace Common {

/// Starts the services: first those that load what is stored, then those that build on it, then the rest.
class CommonClassesBootstrapController : public BaseLoadingStepController {
 public:
  struct Needs {
    Many<IBootstrapInitialize> Bootstrap;
    Many<IPostBaseInitialize> PostBase;
    Many<IBaseInitialize> Base;
    Ref<ITimeService> Time;
  };
  explicit CommonClassesBootstrapController(Needs needs) : _use(std::move(needs)) {}
  int Order() const override { return 1; }

 protected:
  Task<> Running(CancellationToken token) override;

 private:
  Needs _use;
};

}  // namespace Common
