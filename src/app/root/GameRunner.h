#pragma once
#include "app/lifecycle/ActivityMonitor.h"
#include "framework/controllers/RootController.h"

namespace Common {

/// Runs the root controller until the application quits.
class GameRunner : public Object {
 public:
  GameRunner(Ref<RootController> root, Ref<ActivityMonitor> activity)
      : _root(std::move(root)), _activityMonitor(std::move(activity)) {}

  /// Ends with the root's running.
  Task<> Initialize();

 private:
  Task<> OnQuit();

  Ref<RootController> _root;
  Ref<ActivityMonitor> _activityMonitor;
  CancellationSource _cts;
  Subscription _quitting;
};

}  // namespace Common
