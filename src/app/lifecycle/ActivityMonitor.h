#pragma once
#include "engine/app/Lifecycle.h"

namespace Common {

/// What happens to the application, each as an event of its own.
class ActivityMonitor : public Object {
 public:
  ActivityMonitor();
  Event<> OnFocusIn, OnFocusOut, OnPause, OnResume, OnQuit;

 private:
  Subscription _focus, _pause, _quit;
};

}  // namespace Common
