#pragma once
#include "common/startup/Initialize.h"
#include "common/startup/LoadingStep.h"
#include "common/time/ITimeService.h"

namespace Common {

/// Starts the services: first those that load what is stored, then those that build on it, then the rest.
class CommonClassesBootstrapController : public BaseLoadingStepController {
 public:
  CommonClassesBootstrapController(Many<IBootstrapInitialize> bootstrap, Many<IPostBaseInitialize> postBase,
                                   Many<IBaseInitialize> base, Ref<ITimeService> time)
      : _bootstrapInitializes(std::move(bootstrap)),
        _postBaseInitializes(std::move(postBase)),
        _baseInitializes(std::move(base)),
        _timeService(std::move(time)) {}
  int Order() const override { return 1; }

 protected:
  Task<> Running(CancellationToken token) override;

 private:
  Many<IBootstrapInitialize> _bootstrapInitializes;
  Many<IPostBaseInitialize> _postBaseInitializes;
  Many<IBaseInitialize> _baseInitializes;
  Ref<ITimeService> _timeService;
};

}  // namespace Common
