#include "store/piggy/service/PiggyServiceMessagingListener.h"

#include "base/Json.h"
#include "base/Log.h"

namespace Features::Piggy {

Task<> PiggyServiceMessagingListener::Init() {
  _received = _messaging->MessageReceived.Subscribe(this, &PiggyServiceMessagingListener::OnMessage);
  return _messaging->Subscribe(kType);
}

void PiggyServiceMessagingListener::OnMessage(const Common::Messaging::MessageInfoData& message) {
  if (message.KeyHash != Common::Messaging::KeyHashOf(kType)) return;
  auto logger = GetLogger<PiggyServiceMessagingListener>();
  auto& payload = message.Message.Text;
  try {
    if (auto data = payload.empty() ? nullptr : ParseJson<Ref<PiggyMessageData>>(payload)) {
      logger->Debug("Piggy message received and deserialized successfully.\nData from message: " + payload);
      PiggyMessageDataReceived(*data);
    }
  } catch (const std::exception& failure) {
    logger->Error(std::string("Piggy message deserialization error: ") + failure.what() +
                  ".\nData from message: " + payload);
  }
  _messaging->ConfirmMessages(message);
}

}  // namespace Features::Piggy
