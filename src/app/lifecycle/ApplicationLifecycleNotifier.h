#pragma once
#include "base/Log.h"
#include "common/lifecycle/IApplicationLifecycleNotifier.h"

namespace Common {

/// Hands on what happens to the application, and writes it into the log.
class ApplicationLifecycleNotifier : public Object, public IApplicationLifecycleNotifier {
 public:
  ApplicationLifecycleNotifier();

 private:
  Ref<ILogger> _logger = GetLogger<IApplicationLifecycleNotifier>();
  Subscription _focus, _pause, _quit;
};

}  // namespace Common
