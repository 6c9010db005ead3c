#pragma once
#include "session/push/api/IMessagingService.h"
#include "store/piggy/service/PiggyNetwork.h"

namespace Features::Piggy {

/// Reads the pushed balances, and confirms each of them, also one that can't be read.
class PiggyServiceMessagingListener : public Object, public IDisposable {
 public:
  static constexpr auto kType = "brm-piggy-bank-service.balance-update";
  explicit PiggyServiceMessagingListener(Ref<Common::Messaging::IMessagingService> messaging)
      : _messaging(std::move(messaging)) {}

  Event<const PiggyMessageData&> PiggyMessageDataReceived;

  Task<> Init();
  void Dispose() override { _received.Dispose(); }

 private:
  void OnMessage(const Common::Messaging::MessageInfoData& message);

  Ref<Common::Messaging::IMessagingService> _messaging;
  Subscription _received;
};

}  // namespace Features::Piggy
