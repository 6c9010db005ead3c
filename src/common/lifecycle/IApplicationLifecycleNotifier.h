#pragma once
#include "base/Event.h"

namespace Common {

class IApplicationLifecycleNotifier {
 public:
  virtual ~IApplicationLifecycleNotifier() = default;
  Event<bool> ApplicationPauses;   ///< true: it goes to the background
  Event<bool> ApplicationFocuses;  ///< false: something else is in front
  Event<> ApplicationQuit;
};

}  // namespace Common
