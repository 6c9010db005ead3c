#pragma once
#include "common/analytics/CommonEventFactory.h"
#include "common/analytics/IAnalyticsStream.h"
#include "common/player/migration/PlayerDataMigrator.h"
#include "common/startup/Initialize.h"

class Container;

namespace Common {

/// Reports each player's record that had to be repaired when it came in.
class PlayerDataFixedEventSender : public Object, public IBootstrapInitialize {
 public:
  PlayerDataFixedEventSender(Ref<IAnalyticsStream> stream, Ref<CommonEventFactory> events,
                             Ref<IPlayerDataMigratorNotifier> migrator)
      : _stream(std::move(stream)), _events(std::move(events)), _migrator(std::move(migrator)) {}
  Task<> Initialize() override;

 private:
  void TrySendPlayerDataFixedEvent();

  Ref<IAnalyticsStream> _stream;
  Ref<CommonEventFactory> _events;
  Ref<IPlayerDataMigratorNotifier> _migrator;
  Subscription _imported;
};

/// The events' factory with what the player's records tell, and the reporter of errors.
void InstallEvents(Container& container);

}  // namespace Common
