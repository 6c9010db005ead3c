#include "common/player/analytics/PlayerEvents.h"

#include "base/Container.h"
#include "common/analytics/CommonAnalytics.h"
#include "common/analytics/EventFields.h"
#include "common/analytics/EventNames.h"
#include "common/flags/IUserOnlineStatusProvider.h"
#include "common/player/queries/CropQueries.h"
#include "common/player/records/UnsyncedData.h"
#include "common/player/repositories/IRepository.h"

namespace Common {

Task<> PlayerDataFixedEventSender::Initialize() {
  TrySendPlayerDataFixedEvent();
  _imported =
      _migrator->UpdateAfterImportCompleted.Subscribe(this, &PlayerDataFixedEventSender::TrySendPlayerDataFixedEvent);
  co_return;
}

void PlayerDataFixedEventSender::TrySendPlayerDataFixedEvent() {
  if (_migrator->WasPlayerDataFixed()) _stream->SendAsync(_events->Create(PlayerDataEventNames::PlayerDataWasFixed));
}

void InstallEvents(Container& container) {
  container
      .Bind<CommonEventFactory>([](InjectContext& context) {
        auto device = context.Resolve<IRepository<UnsyncedData>>();
        auto player = context.Resolve<IRepository<PlayerData>>();
        auto online = context.Resolve<IUserOnlineStatusProvider>();
        return std::make_shared<CommonEventFactory>([=] {
          CommonEventFacts facts{.IsOnline = online->IsOnline()};
          if (auto known = device->Get()) {
            if (!known->ClientSessionID.empty()) facts.ClientSessionId = known->ClientSessionID;
            if (!known->UserID.empty()) facts.UserId = known->UserID;  // none before the first login
          }
          if (auto known = player->Get()) {
            facts.LatestLevel = GetLatestLevel(*known, *known).Index();
            facts.Credits = known->Credits;
          }
          return facts;
        });
      })
      .Single();
  container.Bind<CommonAnalytics>().Single();
  container.Bind<PlayerDataFixedEventSender>().As<IBootstrapInitialize>().Single();
}

}  // namespace Common
