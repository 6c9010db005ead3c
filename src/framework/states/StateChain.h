#pragma once
#include "base/JoinTable.h"
#include "framework/states/StateMachineTools.h"

// A chain is a join table whose entries make states that run one after the other. What their payloads are made of is
// its Visit:
//
//   struct ShopChain {
//     using Visit = ShopVisit;
//     using Entry = IChainEntry<Visit>;
//     static constexpr std::string_view Rows[] = {"Offers", "Shop"};
//   };

template <class Visit>
struct IChainEntry {
  virtual ~IChainEntry() = default;
  /// None leaves the state out this time.
  virtual StackEntry Make(const Visit& visit) = 0;
};

/// Fills a row with a state that is bound elsewhere. An entry that needs services is a class of its own.
template <class Chain, class TState>
void JoinStateChain(Container& container, JoinPlace<Chain> row,
                    std::function<typename TState::ArgsType(const typename Chain::Visit&)> makePayload) {
  struct StateEntry : Chain::Entry {
    Factory<TState> State;
    std::function<typename TState::ArgsType(const typename Chain::Visit&)> MakePayload;
    StackEntry Make(const typename Chain::Visit& visit) override {
      return StateMachineTools::GoTo(State, "").WithPayload(MakePayload(visit));
    }
  };
  container
      .Bind<StateEntry>([makePayload](InjectContext& context) {
        auto made = std::make_shared<StateEntry>();
        made->State = Factory<TState>(context.In.weak_from_this());
        made->MakePayload = makePayload;
        return made;
      })
      .Transient()
      .template Joins<Chain>(row);
}
