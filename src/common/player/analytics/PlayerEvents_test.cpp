#include "common/player/analytics/PlayerEvents.h"

#include <doctest/doctest.h>

#include "common/player/PlayerFixture.h"

using namespace Common;

namespace {
struct Migrator : Object, IPlayerDataMigratorNotifier {
  bool Fixed = true;
  bool WasPlayerDataFixed() const override { return Fixed; }
  bool WasApplicationUpdated() const override { return false; }
};
}  // namespace

TEST_CASE("events tell what the player's records say, also before there are any") {
  PlayerFixture game;
  game.Services->Unbind<CommonEventFactory>();
  InstallEvents(*game.Services);
  auto events = game.Services->Resolve<CommonEventFactory>();
  CHECK(events->Create("early").Fields["credit_balance"].Text == "null");
  game.Start();
  game.Player().Credits = 77;
  game.Repository<UnsyncedData>()->Get()->UserID = "u1";
  auto fields = events->Create("late").Fields;
  CHECK(fields["credit_balance"].Text == "77");
  CHECK(fields["es_zeb_id"].Text == "\"u1\"");
  CHECK(fields["es_level_id"].Text == "0");
  CHECK(fields["is_online"].Text == "1");
}

TEST_CASE("each repaired record is reported") {
  auto stream = std::make_shared<EventLog>();
  auto migrator = std::make_shared<Migrator>();
  auto events = std::make_shared<CommonEventFactory>([] { return CommonEventFacts(); });
  auto sender = std::make_shared<PlayerDataFixedEventSender>(stream, events, migrator);
  RunToEnd(sender->Initialize());
  migrator->Fixed = false;
  migrator->UpdateAfterImportCompleted();
  migrator->Fixed = true;
  migrator->UpdateAfterImportCompleted();
  CHECK(stream->Names() == std::vector<std::string>{"player_data_was_fixed", "player_data_was_fixed"});
  sender = nullptr;
  CHECK_FALSE(migrator->UpdateAfterImportCompleted.HasSubscribers());
}
