#pragma once
#include "common/data/JsonData.h"
#include "session/push/api/IMessagingService.h"

namespace Features::DiceQuest {

/// The server has counted dice.
struct DiceQuestMessageData {
  std::int32_t DiceBalance = 0;
  static void Describe(Fields<DiceQuestMessageData>& f) { f("dice_balance", &DiceQuestMessageData::DiceBalance); }
};

/// Reads the pushed balances, and confirms each of them, also one that can't be read.
class DiceQuestServiceMessagingListener : public Object, public IDisposable {
 public:
  static constexpr auto MessageKey = "brm-dice-quest-service.balance-updated";
  explicit DiceQuestServiceMessagingListener(Ref<Common::Messaging::IMessagingService> messaging)
      : _messaging(std::move(messaging)) {}

  Event<const DiceQuestMessageData&> DiceQuestBalanceUpdate;

  Task<> Initialize();
  void Dispose() override { _received.Dispose(); }

 private:
  void OnMessage(const Common::Messaging::MessageInfoData& message);

  Ref<Common::Messaging::IMessagingService> _messaging;
  Subscription _received;
};

}  // namespace Features::DiceQuest
