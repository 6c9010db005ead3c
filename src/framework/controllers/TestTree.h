#pragma once
#include "base/RunToEnd.h"
#include "framework/controllers/ControllerSystem.h"
#include "framework/controllers/RootController.h"
#include "framework/controllers/RunController.h"

/// For tests: every controller logs under its name.
class TestControllerSystem : public DefaultControllerSystem {
 public:
  Ref<ILogger> GetLogger(ControllerBase& controller) override { return ::GetLogger(controller.Name()); }
};

/// A root that waits, to run others below it.
class TestRoot : public RootController {
 public:
  TestRoot() : RootController(std::make_shared<TestControllerSystem>()) {}
  std::vector<std::string> Unhandled;

 protected:
  void UnhandledEvent(const ControllerEvent& event) override { Unhandled.push_back(TypeNameOf(typeid(event))); }
  void LogError(const std::exception_ptr&) override {}
};

/// A tree that stands as long as the test. Its root is /Test.
class TestTree {
 public:
  TestTree() {
    RunToEnd(Root->Initialize());
    RunToEnd(Root->Execute());
  }
  ~TestTree() {
    Root->Dispose();
    for (int i = 0; i < 3; ++i) FrameLoop::Main().Step(0.1);  // what was cancelled ends
  }
  ControllerChildren& Children() { return Root->Children(); }

  const Ref<TestRoot> Root = std::make_shared<TestRoot>();
};

/// A factory for classes that need nothing.
template <class T>
auto New() {
  return [] { return std::make_shared<T>(); };
}
