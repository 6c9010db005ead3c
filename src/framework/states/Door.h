#pragma once
#include "base/Container.h"
#include "framework/states/State.h"

// A door is an empty state or controller class in a feature's api. Other features run it through a Factory; the real
// class derives from it and is bound under it: container.Bind<ShopState>().As<StoreRootState>().

/// Stands behind a door whose feature is not installed: logs that and ends at once. A state goes back, a controller
/// with a result answers with the result's default.
template <class TDoor, class Args = typename TDoor::ArgsType>
class ClosedDoor;

namespace DoorDetail {
template <class TDoor>
class Closed : public TDoor {
 protected:
  Task<> Running(CancellationToken) override { return {}; }
};
template <class TDoor>
  requires requires { typename TDoor::ResultType; }
class Closed<TDoor> : public TDoor {
 protected:
  using Answered = typename TDoor::ResultType;
  Task<Answered> RunningForResult(CancellationToken) override {
    if constexpr (std::is_same_v<Answered, StackInstruction>) {
      co_return StateMachineTools::GoBack();
    } else {
      co_return Answered{};
    }
  }
};
inline Task<> LogClosed(std::string_view door) {
  GetLogger("Doors")->Information("Nothing is behind " + std::string(ShortName(door)));
  return {};
}
}  // namespace DoorDetail

template <class TDoor, class Args>
class ClosedDoor : public DoorDetail::Closed<TDoor> {
  Task<> OnInitialize(Args, CancellationToken) override { return DoorDetail::LogClosed(TypeName<TDoor>); }
};
template <class TDoor>
class ClosedDoor<TDoor, Unit> : public DoorDetail::Closed<TDoor> {
  Task<> OnInitialize(CancellationToken) override { return DoorDetail::LogClosed(TypeName<TDoor>); }
};

/// For the installer of whoever leads to these doors; several installers may name the same one.
template <class... TDoors>
void BindDoors(Container& container) {
  (container.Bind<ClosedDoor<TDoors>>().template As<TDoors>().Fallback(), ...);
}
