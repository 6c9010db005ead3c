#pragma once
#include "framework/controllers/Controller.h"

/// A controller or state that only keeps its payload when it is initialized:
///
///   class MineState : public KeepsPayload<State<MineOffer>>
template <class TController>
class KeepsPayload : public TController {
 protected:
  using TPayload = typename TController::ArgsType;
  const TPayload& Payload() const { return *_payload; }

 private:
  Task<> OnInitialize(TPayload payload, CancellationToken) final {
    _payload = std::move(payload);
    return {};
  }
  std::optional<TPayload> _payload;
};
