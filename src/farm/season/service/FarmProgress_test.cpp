/*
 * Tests how FarmProgressService stores a season, with a fake server and an in-memory repository in
 * place of the real ones. The first test lets two devices share one player's records and counts
 * how often each sees a season end. The second changes the stored gems while an answer is under
 * way and expects the newer balance to win.
 */
#include <doctest/doctest.h>

#include "common/player/PlayerFixture.h"
#include "common/player/records/TutorialRecords.h"
#include "farm/season/service/FarmProgressService.h"

using namespace Features::Farm;

namespace {

/// Of all calls only the one for the progress is answered: with this season.
struct Server : Object, IFarmSeasonProgressNetworkModule {
  Ref<SeasonProgress> Season = std::make_shared<SeasonProgress>();
  std::function<void()> Meanwhile;  // what happens while the first answer is on its way
  Task<ProgressPackage> GetProgress(CancellationToken) override {
    ProgressPackage package;
    package.HasValidResponse = true;
    package.Response = Season;
    // The package already holds the old season when this runs, so a change made here makes the
    // answer stale. The exchange empties Meanwhile first, so the second request finds nothing to
    // run and the service's loop can end.
    if (auto happen = std::exchange(Meanwhile, nullptr)) happen();
    co_return package;
  }
  Task<HistoryPackage> GetHistory(CancellationToken) override { return {}; }
  Task<CompleteTaskPackage> CompleteTask(std::int32_t, CancellationToken) override { return {}; }
  Task<SetSkinPackage> SetSkin(std::int32_t, std::int32_t, CancellationToken) override { return {}; }
  Task<ClaimRewardsPackage> ClaimChapterRewards(CancellationToken) override { return {}; }
  Task<RecompletePackage> RecompleteSeason(CancellationToken) override { return {}; }
  Task<ExchangePackage> ExchangeGems(CancellationToken) override { return {}; }
  Task<DecoPlacePackage> CompleteDecoPlacement(std::vector<std::int32_t>, CancellationToken) override { return {}; }
};

// Stands for the progress kept on one device. Endings counts the updates to null, by which the
// service ends a season.
struct Stored : Object, SeasonProgressRepository {
  Ref<SeasonProgress> Season;
  int Endings = 0;
  Ref<SeasonProgress> Get() override { return Season; }
  void Update(Ref<SeasonProgress> season, Common::RepositoryUpdateReason reason) override {
    Season = std::move(season);
    Endings += !Season;
    // The service counts changes by this notice; without it a stale answer would go unnoticed.
    OnUpdated(reason);
  }
};

}  // namespace

TEST_CASE("a season ends once for a player, whichever device sees the next one first") {
  Common::PlayerFixture player;
  player.Start();
  auto server = std::make_shared<Server>();
  // Lets a device load the given season and returns the endings it saw in this call, setting the
  // counter back to 0. Each call makes a new service, so what is remembered lies in the device's
  // store and the player's records.
  auto see = [&](Ref<Stored> device, int season) {
    server->Season = std::make_shared<SeasonProgress>();
    server->Season->SeasonId = season;
    auto tutorials = player.Repository<Common::ITutorialDataPart>();
    FarmProgressService::Needs needs{tutorials, server, device, nullptr, player.Clock, {}};
    // The temporary service lives until the end of this statement, which is long enough because
    // RunToEnd finishes the task within it.
    RunToEnd(std::make_shared<FarmProgressService>(needs)->GetSeasonProgress({}, nullptr));
    return std::exchange(device->Endings, 0);
  };
  auto phone = std::make_shared<Stored>(), tablet = std::make_shared<Stored>();
  // Brings both devices to season 1. A record that does not name the season yet makes Store write
  // null even on an empty device, so an ending counted here is dropped by the reset.
  see(phone, 1);
  see(tablet, 1);
  // The record still says 1, so the phone gets null first and then season 2: one ending.
  CHECK(see(phone, 2) == 1);
  // The phone has already written 2 into the shared record, so the tablet goes from season 1 to 2
  // without null in between.
  CHECK(see(tablet, 2) == 0);  // the daily harvest's bonus has been earned since
  CHECK(tablet->Season->SeasonId == 2);
}

TEST_CASE("gems that are won while the progress is on its way stay won") {
  Common::PlayerFixture player;
  player.Start();
  auto server = std::make_shared<Server>();
  auto device = std::make_shared<Stored>();
  auto service = std::make_shared<FarmProgressService>(FarmProgressService::Needs{
      player.Repository<Common::ITutorialDataPart>(), server, device, nullptr, player.Clock, {}});
  auto withGems = [](int gems) {
    auto season = std::make_shared<SeasonProgress>();
    season->SeasonId = 1;
    season->Gems = gems;
    return season;
  };
  server->Season = withGems(50);
  // Runs after the first answer has taken its 50 gems. The update to 70 raises the service's count
  // from 0 to 1, so it asks again and this time gets 70. Without the second request, 50 would
  // overwrite 70.
  server->Meanwhile = [&] {
    device->Update(withGems(70), {});
    server->Season = withGems(70);
  };
  CHECK(RunToEnd(service->GetSeasonProgress({}, nullptr))->Gems == 70);
  CHECK(device->Season->Gems == 70);
}
