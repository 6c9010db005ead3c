#include <doctest/doctest.h>

#include "common/player/PlayerFixture.h"
#include "common/player/records/TutorialRecords.h"
#include "farm/season/service/FarmProgressService.h"

using namespace Features::Farm;

namespace {

/// Of all calls only the one for the progress is answered: with this season.
struct Server : Object, IFarmSeasonProgressNetworkModule {
  Ref<SeasonProgress> Season = std::make_shared<SeasonProgress>();
  Task<ProgressPackage> GetProgress(CancellationToken) override {
    ProgressPackage package;
    package.HasValidResponse = true;
    package.Response = Season;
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

struct Stored : Object, SeasonProgressRepository {
  Ref<SeasonProgress> Season;
  int Endings = 0;
  Ref<SeasonProgress> Get() override { return Season; }
  void Update(Ref<SeasonProgress> season, Common::RepositoryUpdateReason) override {
    Season = std::move(season);
    Endings += !Season;
  }
};

}  // namespace

TEST_CASE("a season ends once for a player, whichever device sees the next one first") {
  Common::PlayerFixture player;
  player.Start();
  auto server = std::make_shared<Server>();
  auto see = [&](Ref<Stored> device, int season) {
    server->Season = std::make_shared<SeasonProgress>();
    server->Season->SeasonId = season;
    auto tutorials = player.Repository<Common::ITutorialDataPart>();
    FarmProgressService::Needs needs{tutorials, server, device, nullptr, player.Clock, {}};
    RunToEnd(std::make_shared<FarmProgressService>(needs)->GetSeasonProgress({}, nullptr));
    return std::exchange(device->Endings, 0);
  };
  auto phone = std::make_shared<Stored>(), tablet = std::make_shared<Stored>();
  see(phone, 1);
  see(tablet, 1);
  CHECK(see(phone, 2) == 1);
  CHECK(see(tablet, 2) == 0);  // the daily harvest's bonus has been earned since
  CHECK(tablet->Season->SeasonId == 2);
}
