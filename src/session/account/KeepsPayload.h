#pragma once
#include "engine/Forward.h"
#include "engine/scene/Link.h"
#include "framework/states/State.h"

namespace Common::Account {

/// The node below which a flow places its popups.
using PopupParent = Engine::Link<Engine::Node>;

/// A step of a flow that only keeps its payload when it is initialized.
template <class TState>
class KeepsPayload : public TState {
 protected:
  using TPayload = typename TState::ArgsType;
  const TPayload& Payload() const { return *_payload; }

 private:
  Task<> OnInitialize(TPayload payload, CancellationToken) final {
    _payload = std::move(payload);
    return {};
  }
  std::optional<TPayload> _payload;
};

}  // namespace Common::Account
