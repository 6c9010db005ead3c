/*
 * Takes pushed messages, keeps those under one key, turns their JSON text into a balance event and
 * confirms them. The local handler is hooked up before the key is subscribed to, so a message that
 * comes as soon as the key is known already finds it.
 */
#include "events/dice/service/DiceQuestServiceMessagingListener.h"

#include "base/Json.h"
#include "base/Log.h"

namespace Features::DiceQuest {

Task<> DiceQuestServiceMessagingListener::Initialize() {
  _received = _messaging->MessageReceived.Subscribe(this, &DiceQuestServiceMessagingListener::OnMessage);
  return _messaging->Subscribe(MessageKey);
}

void DiceQuestServiceMessagingListener::OnMessage(const Common::Messaging::MessageInfoData& message) {
  if (message.KeyHash != Common::Messaging::KeyHashOf(MessageKey)) return;
  auto logger = GetLogger<DiceQuestServiceMessagingListener>();
  auto& payload = message.Message.Text;
  try {
    if (auto data = payload.empty() ? nullptr : ParseJson<Ref<DiceQuestMessageData>>(payload)) {
      logger->Debug("Dice message received and deserialized successfully.\nData from message: " + payload);
      DiceQuestBalanceUpdate(*data);
    }
  } catch (const std::exception& failure) {
    logger->Error(std::string("Dice message deserialization error: ") + failure.what() +
                  ".\nData from message: " + payload);
  }
  // Stands after the catch, so an empty or unreadable text gets here too; messages under other
  // keys have returned above.
  _messaging->ConfirmMessages(message);
}

}  // namespace Features::DiceQuest
