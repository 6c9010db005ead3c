#pragma once
#include "base/Container.h"
#include "framework/controllers/Controller.h"

namespace Common {

/// A step that the session does behind the splash screen, before any feature starts. Steps of one order run together,
/// lower orders first.
class BaseLoadingStepController : public Controller<> {
 public:
  virtual int Order() const = 0;

 protected:
  Task<> OnInitialize(CancellationToken) override { return {}; }
};

struct LoadingStepFactory {
  std::function<Ref<BaseLoadingStepController>()> Create;
};

/// Makes T one of the steps.
template <class T>
void BindLoadingStep(Container& container) {
  container.Bind<T>();
  container
      .Bind<LoadingStepFactory>([](InjectContext& context) {
        Factory<T> factory(context.In.weak_from_this());
        return std::make_shared<LoadingStepFactory>([factory] { return factory.Create(); });
      })
      .Transient();
}

}  // namespace Common
