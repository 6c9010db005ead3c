#include <doctest/doctest.h>

#include <filesystem>

#include "base/Files.h"
#include "base/LogCapture.h"
#include "base/RunToEnd.h"
#include "base/TestFolder.h"
#include "common/rewards/Sku.h"
#include "common/time/HandClock.h"
#include "events/album/clients/CollectiblesEventsMediator.h"
#include "events/album/map/AlbumLevelPacksPart.h"
#include "events/album/service/CollectiblesAssets.h"
#include "events/album/service/CollectiblesService.h"
#include "net/http/ScriptedHttp.h"

using namespace Features::Collectibles;
using namespace Zeb::Collectibles;
using Common::GamePriceMode;

namespace {

// Tests swap Value to change the configuration. OnChange never calls back, so a new Value is
// noticed just by code that reads CurrentValue again.
struct PacksConfig : Common::IOptionsMonitor<AlbumLevelPacksConfigData> {
  Ref<AlbumLevelPacksConfigData> Value = std::make_shared<AlbumLevelPacksConfigData>();
  Ref<const AlbumLevelPacksConfigData> CurrentValue() override { return Value; }
  Subscription OnChange(std::function<void(const AlbumLevelPacksConfigData&)>) override { return {}; }
};

// Time stamps are in milliseconds while the tests' clock counts seconds: the album ends at 2000 on
// that clock.
constexpr auto kBrief = R"({"collectibles": [{"collectibleId": "A", "configId": "Farm", "name": "Album", "startTs": 0,
  "endTs": 2000000, "rewardBundle": null, "customFields": null}]})";
// S1 lacks one of its two cards and S2 has its only one, so one set is open and the other
// complete. Sku 130 comes without an amount on purpose.
constexpr auto kFull = R"({"collectibleId": "A", "configId": "Farm", "name": "Album", "startTs": 0, "endTs": 2000000,
  "collectibleSets": [
   {"id": "S1", "configId": "One", "name": "First", "rewardBundle": {"skuUnits": [
     {"skuId": 0, "data": {"amount": 500}}, {"skuId": 130, "data": {}}, {"skuId": 251, "data": {"duration": 2}}]},
    "collectibleItems": [
     {"id": "C1", "configId": "c1", "name": "Dog", "amount": 2, "viewedTs": null, "customFields": {"Rareness": "3"}},
     {"id": "C2", "configId": "c2", "name": "Cat", "amount": 0, "viewedTs": null, "customFields": null}]},
   {"id": "S2", "configId": "Two", "name": "Second", "rewardBundle": null, "collectibleItems": [
     {"id": "C3", "configId": "c3", "name": "Hen", "amount": 1, "viewedTs": 5}]}]})";

/// The album's services over written answers and a folder of its own.
struct AlbumOnDevice {
  // Members are initialised in the order of their declaration and each uses earlier ones, so the
  // order here must stay: folder, then store, then the providers and services over it.
  TestFolder Place;
  std::string Folder = Place.Path;
  Ref<Common::ServerSideInfo> Server = std::make_shared<Common::ServerSideInfo>("https://services/");
  Ref<Http::ScriptedHttp> Web = std::make_shared<Http::ScriptedHttp>();
  Http::AuthorizedHttpService Authorized{Web};
  Ref<Common::HandClock> Time = std::make_shared<Common::HandClock>();
  Ref<PacksConfig> Config = std::make_shared<PacksConfig>();
  Ref<CollectiblesDataContext> Store = std::make_shared<CollectiblesDataContext>(Folder);
  Ref<Album::AlbumDataProvider> Album = std::make_shared<Album::AlbumDataProvider>(Store, Time);
  Ref<AlbumLevelPacksProvider> Packs =
      std::make_shared<AlbumLevelPacksProvider>(Config, Store, std::make_shared<Random>(1));
  Ref<CollectiblesStateService> State = std::make_shared<CollectiblesStateService>(Server, Authorized);
  Ref<CollectiblesRewardService> Reward = std::make_shared<CollectiblesRewardService>(Server, Authorized);
  Ref<CollectiblesService> Service =
      std::make_shared<CollectiblesService>(CollectiblesService::Needs{State, Reward, Store, Packs, Time});

  // Half-way through the album's time of 0 to 2000 seconds.
  AlbumOnDevice() { Time->Now = 1000; }
  void Answer(std::initializer_list<const char*> contents) {
    // Answers left over from an earlier step would otherwise be served first.
    Web->Answers.clear();
    for (auto* content : contents) Web->Answers.push_back({200, {}, content});
  }
  void Load() {
    // A refresh asks for the list of albums first and then for the full one, hence the order.
    Answer({kBrief, kFull});
    REQUIRE(RunToEnd(Service->UpdateAlbumState()));
  }
};

}  // namespace

TEST_CASE_FIXTURE(AlbumOnDevice, "the album shows what the services tell, and is there again in the next run") {
  CHECK_FALSE(Album->IsAlbumActive());
  CHECK(Album->GetSetsData().empty());
  Load();
  // A new provider over a new store in the same folder plays the next run: whatever it shows must
  // have been read from disk.
  Album = std::make_shared<Album::AlbumDataProvider>(std::make_shared<CollectiblesDataContext>(Folder), Time);
  CHECK(Album->AlbumId() == "A");
  CHECK(Album->IsAlbumActive());
  // The end at 2,000,000 ms is 2000 s; less the clock's 1000 s, 1000 are left.
  CHECK(Album->GetAlbumTimeLeft() == 1000);
  CHECK(Album->IsAlbumCacheValid());
  auto set = *Album->GetSetData("S1");
  // Counts different cards, not copies: C1 is there twice and counts once, C2 has an amount of 0
  // and doesn't count.
  CHECK(set.CollectedCards == 1);
  CHECK(set.TotalCards == 2);
  CHECK(set.HasNewCards);
  CHECK(Album::CreditsOf(set.Rewards) == 500);
  CHECK_FALSE(set.Rewards.Contains(130));  // its amount is missing
  // The services send hours and the game keeps milliseconds: 2 × 3,600,000.
  CHECK(set.Rewards.Find(251)->SkuData.Duration == 7'200'000);
  CHECK(Album->GetSetData("S2")->IsCompleted());
  CHECK_FALSE(Album->GetAlbumData()->IsCompleted);
  CHECK(Album->GetCardsData("S1")[0].Rarity == 3);
  // C2 was never viewed either, but a card that the player doesn't have isn't new.
  CHECK(Album->GetNewCardsIds("S1") == std::vector<std::string>{"C1"});
  CHECK(Album->GetNeighbourSetId("S1", false) == "S2");
  // With true it looks backwards, and nothing stands before the first set.
  CHECK(Album->GetNeighbourSetId("S1", true) == std::nullopt);
  CHECK(Files::Read(Folder + "/collectibles_a_A"));
  CHECK(Files::Read(Folder + "/collectibles_key_a_") == "[\"collectibles_a_A\"]");
  // Both ends lie outside: at exactly 0 and at exactly 2000 the album isn't active.
  for (double end : {0., 2000.}) {
    Time->Now = end;
    CHECK_FALSE(Album->IsAlbumActive());
  }
}

TEST_CASE_FIXTURE(AlbumOnDevice,
                  "a refresh that fails half-way keeps the sets, and an ended album goes with all its cards") {
  Load();
  LogCapture log;
  // The list arrives but the full album fails, so nothing may be replaced yet.
  Web->Answers = {{200, {}, kBrief}, {500, {}, ""}};
  CHECK_FALSE(RunToEnd(Service->UpdateAlbumState()));
  CHECK(Album->GetSetsData().size() == 2);
  CHECK(log.Lines(LogLevel::Error).size() == 1);
  // An empty list isn't a failure but says that the album is over. The update still returns false,
  // and the stored cards go too.
  Answer({R"({"collectibles": []})"});
  CHECK_FALSE(RunToEnd(Service->UpdateAlbumState()));
  CHECK_FALSE(Album->AlbumId());
  CHECK(Store->GetAll<ItemData>().empty());
}

TEST_CASE_FIXTURE(AlbumOnDevice, "seen cards are posted by album, and are new no longer once the services know") {
  Load();
  LogCapture log;
  // After a refusal C1 has to stay new, as the services haven't taken note of it.
  Web->Answers = {{400, {}, R"({"code": "4104"})"}};
  CHECK_FALSE(RunToEnd(Service->UpdateViewedItems({"C1"})));
  CHECK(Album->HaveSetsNewCards());
  Answer({"{}"});
  // The id that no stored card has is left out of the request, and the rest is still posted.
  CHECK(RunToEnd(Service->UpdateViewedItems({"C1", "unknown"})));
  CHECK(Web->Requests.back().Content->Content ==
        R"({"postViewCollectibleItems":[{"itemIds":["C1"],"collectibleId":"A"}]})");
  CHECK_FALSE(Album->HaveSetsNewCards());
}

TEST_CASE_FIXTURE(AlbumOnDevice, "an answer for a former user is thrown away") {
  Service->HandOverTo("first");
  Answer({kBrief, kFull});
  // Asked for on behalf of the first user but run to its end after the handover, so its answers
  // must not reach the second user's store.
  auto refresh = Service->UpdateAlbumState();
  Service->HandOverTo("second");
  CHECK_FALSE(RunToEnd(std::move(refresh)));
  CHECK_FALSE(Album->AlbumId());
  Load();
  // Handing over to the same user again must not clear the album.
  Service->HandOverTo("second");
  CHECK(Album->AlbumId() == "A");
}

TEST_CASE_FIXTURE(AlbumOnDevice,
                  "the best loot box gives a pack its colour, and a level's packs follow the configuration") {
  // Two loot boxes, the first with rareness from 1, the second from the given number; the better
  // one should decide.
  auto pack = [](int from) {
    return R"({"packs": [{"packId": "p", "lootBoxes": [{"lootBoxId": "a", "rarenessRules": [{"rarenessFrom": 1}]},
      {"lootBoxId": "b", "rarenessRules": [{"rarenessFrom": )" +
           std::to_string(from) + "}]}]}]}";
  };
  CHECK(Packs->GetBestPackTypes().empty());
  CHECK(Packs->GetPacks(GamePriceMode::Mode1).PackIds.empty());
  // The chances of 1, 1 and 0 give two certain packs and no third. The weight of 0 keeps "never"
  // from being drawn, so the result doesn't hang on the random seed.
  auto mode = [](int type) {
    return R"({"type": )" + std::to_string(type) + R"(, "chances": [1, 1, 0], "packs": [
      {"packId": "never", "weight": 0}, {"packId": "p", "weight": 3}]})";
  };
  auto read = [](const std::string& modes) {
    return std::make_shared<AlbumLevelPacksConfigData>(
        ParseJson<AlbumLevelPacksConfigData>("{\"modes\": [" + modes + "]}"));
  };
  // Two modes aren't enough to be active; the third one below makes the difference.
  Config->Value = read(mode(0) + "," + mode(1));
  CHECK_FALSE(Packs->IsActive());
  Config->Value = read(mode(0) + "," + mode(1) + "," + mode(2));
  CHECK(Packs->IsActive());
  // Possible ids include the one with no weight, and each stands once although three modes name
  // it.
  CHECK(Packs->GetPossiblePackIds() == std::vector<std::string>{"never", "p"});

  LogCapture log;
  // From 5 the second box makes the pack gold. From 7 there is no type for it, and the result is
  // None rather than a fall back to the first box.
  for (auto [from, type] : {std::pair{5, AlbumPackType::Gold}, {7, AlbumPackType::None}}) {
    auto answer = pack(from);
    Answer({answer.c_str()});
    RunToEnd(Service->UpdatePacksState());
    CHECK(Web->Requests.back().Url.ends_with("/reward/v1/pack/by-ids/never,p"));
    CHECK(Packs->GetBestPackTypes()[GamePriceMode::Mode2] == type);
  }
  CHECK(Packs->GetPacks(GamePriceMode::Mode3).PackIds == std::vector<std::string>{"p", "p"});
  CHECK(ToSkuGraphicId(AlbumPackType::Gold) == Common::SkuGraphicId::AlbumGold);
}

TEST_CASE_FIXTURE(AlbumOnDevice, "each collectibles client has its own codes for a refusal, and no id changes a path") {
  auto rules = std::make_shared<CollectiblesRewardRulesService>(Server, Authorized);
  auto refuse = [this](const char* code) {
    Web->Answers = {{404, {}, R"({"incidentId": "i", "message": "m", "code": ")" + std::string(code) + "\"}"}};
  };
  refuse("4040");
  // The slash and the space in the id are escaped, so "../a b" stays one segment of the path and
  // can't lead to another address.
  CHECK_THROWS_AS(RunToEnd(State->GetFullAsync("../a b", {})), CollectiblesEntityNotFoundException);
  CHECK(Web->Requests.back().Url.ends_with("/v1/collectible/..%2Fa%20b/full"));
  CHECK_THROWS_AS(RunToEnd(rules->GetAsync({"a", "b c"}, {})), CollectiblesEntityNotFoundException);
  CHECK(Web->Requests.back().Url.ends_with("/reward-rules?triggerTypes=a&triggerTypes=b%20c"));
  // The same code 4040 has no exception of its own in this client, so the general one comes, with
  // all details in its text.
  CHECK_THROWS_WITH_AS(RunToEnd(Reward->GetLootBoxesAsync({"x"}, {})),
                       "API response status code: 404 endpoint method name: GetLootBoxesAsync, error code: 4040, "
                       "error description: m, incident id: i",
                       CollectiblesApiException);
  refuse("41049");
  CHECK_THROWS_AS(RunToEnd(rules->GetAsync({}, {})), MissingOrInvalidRequestParametersException);
  refuse("4102");
  CHECK_THROWS_AS(RunToEnd(State->GetBriefAsync({})), NoValidRequestArgumentException);
  // Without a body there is no code to go by, so the plain HTTP exception is expected.
  Web->Answers = {{404, {}, ""}};
  CHECK_THROWS_AS(RunToEnd(State->GetBriefAsync({})), Http::ApiResponseException);
  // An id of nothing but blanks is refused as an argument.
  CHECK_THROWS_AS(RunToEnd(State->GetFullAsync(" ", {})), ArgumentError);
}

namespace {
// A push line in memory: it keeps one handler for each message type and counts the confirmations.
struct PushLine : Object, Zeb::MessagingAdapter::IMessagingAdapter {
  std::map<std::string, std::pair<Corvane::DtoType, Handler>> Handlers;
  int Confirmed = 0;

  Ref<IDisposable> Add(std::string type, Corvane::DtoType dtoType, bool, Handler handler) override {
    Handlers.emplace(type, std::pair(dtoType, handler));
    // Disposing a subscription removes its handler, which lets the test see whether the mediator
    // cleans up. It captures this, so the line has to outlive its subscriptions.
    return std::make_shared<Disposable>([this, type] { Handlers.erase(type); });
  }
  void Push(const std::string& type, const char* json) {
    // Throws when nobody has subscribed to the type. The record is then made and filled from JSON
    // through the type's own description, so field names are tested as well.
    auto& [dto, handler] = Handlers.at(type);
    auto record = dto.Make();
    ReadJson(json, [&](JsonReader& reader) { dto.Info->ReadValue(reader, record.get()); });
    handler(record.get(), [this] { ++Confirmed; });
  }
};
}  // namespace

TEST_CASE("a pushed pack is confirmed by whoever has dealt with it, and by nobody else") {
  constexpr auto kPack = "infra.collectibles.send-pack-notification";
  constexpr auto kContent = R"({"packId": "p", "receivedStructure": [{"collectibleId": "A", "setsData": [
    {"setId": "S", "itemsData": [{"itemId": "C", "amount": 1}]}]}]})";
  auto line = std::make_shared<PushLine>();
  CollectiblesEventsMediator mediator(line);
  CHECK(line->Handlers.size() == 5);
  line->Push(kPack, kContent);
  // The message reached the mediator, but no one listens to PackReceived, so it must stay
  // unconfirmed.
  CHECK(line->Confirmed == 0);
  auto received = mediator.PackReceived.Subscribe([](const auto& pack) {
    CHECK(pack.Dto.ReceivedStructure[0].SetsData[0].ItemsData[0].Id == "C");
    pack.Confirm();
  });
  line->Push(kPack, kContent);
  CHECK(line->Confirmed == 1);
  mediator.Dispose();
  CHECK(line->Handlers.empty());
}

TEST_CASE_FIXTURE(AlbumOnDevice, "the album's pictures arrive, also when they are asked for again meanwhile") {
  // Reports one byte to download until HasArrived is set, then none, and its preload waits for the
  // same flag.
  struct Remote : Object, Common::IAssetProvider {
    bool HasArrived = false;
    Task<> Initialize() override { return {}; }
    Task<> PreloadAssetsAsync(Progress, CancellationToken token, std::vector<std::string>) override {
      return WaitUntil([this] { return HasArrived; }, token);
    }
    Task<std::int64_t> GetAssetsDownloadSize(CancellationToken token, std::vector<std::string>) override {
      token.ThrowIfCancelled();
      co_return !HasArrived;
    }
    Task<Ref<const void>> Load(std::string, const Common::AssetType&, CancellationToken) override { return {}; }
    void Dispose() override {}
  };
  struct Online : Common::IUserOnlineStatusProvider {
    bool IsOnline() const override { return true; }
  };
  LogCapture log;
  auto remote = std::make_shared<Remote>();
  auto downloads = std::make_shared<Common::ShadowPreloadAssetsController>(remote);
  auto preloader = std::make_shared<CollectiblesAssetsPreloader>(
      CollectiblesAssetsPreloader::Needs{downloads, std::make_shared<Online>(), Album});
  preloader->RequestPreloadAssets();
  // Two frames let the first request get under way, so that the second one meets a download in
  // progress.
  RunToEnd(DelayFrames(2, {}));
  preloader->RequestPreloadAssets();
  auto waiting = preloader->WaitForAssetsPreloading({});
  RunToEnd(DelayFrames(2, {}));
  CHECK_FALSE(waiting.IsDone());
  remote->HasArrived = true;
  RunToEnd(std::move(waiting));
  CHECK(preloader->AreAllAssetsReady());
}
