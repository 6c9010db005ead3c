#include <doctest/doctest.h>
#include <unistd.h>

#include <fstream>

#include "localservices/Backend.h"
#include "localservices/Calendar.h"

using namespace LocalServices;

namespace {
constexpr const char* kFlagsPath = "/segmentation-api/public/evaluation/v2";
constexpr const char* kEventsPath = "/game-event-stream/authenticated/events/file";

struct Client {
  explicit Client(Options options = {}, std::filesystem::path store = {},
                  std::filesystem::path content = "content/services")
      : Of({std::move(content), std::move(store), std::move(options), true}) {
    LogIn();
  }
  void LogIn(const std::string& session = "one", const std::string& user = "7") {
    Token = Of.Inside().Sessions.IssueSessionToken(user, session, "deviceId", Now + Ahead());
  }
  Time Ahead() { return Of.Inside().Store.Get("ahead", 0); }
  Response Send(Request request) {
    request.Headers.try_emplace("sessiontoken", Token);
    request.Headers.try_emplace("content-type", "application/json; charset=utf-8");
    Response answer{.Status = 0};
    Of.Handle(request, Now, [&](auto response) { answer = response.value_or(answer); });
    return answer;
  }
  Json Post(const std::string& path, const Json& body = {}) {
    return Json::parse(Send({"POST", path, {}, body.dump()}).Body);
  }
  Json Flags(const std::string& key) {
    return Post(kFlagsPath, {{"featureIds", {key}}, {"segmentIds", Json::array()}});
  }
  Response SendEvents(const std::string& id, const std::string& lines) {
    return Send({"POST", kEventsPath, {{"request-id", id}, {"content-type", "application/octet-stream"}}, lines});
  }

  Services Of;
  Time Now = 1'772'445'600'000;
  std::string Token;
};

struct Folder {
  Folder() {
    auto name = (std::filesystem::temp_directory_path() / "services_XXXXXX").string();
    REQUIRE(mkdtemp(name.data()));
    Path = name;
  }
  ~Folder() { std::filesystem::remove_all(Path); }
  std::filesystem::path Path;
};
}  // namespace

TEST_CASE("a damaged store is set aside, and the services go on with an empty one") {
  Folder folder;
  auto file = folder.Path / "services.db";
  auto giftOf = [](Client& client) {
    return Json::parse(client.Send({"GET", "/bonus-frontend/v3/bonus"}).Body).at(0).at("id");
  };
  Json lostGift;
  {
    Client client({.Give = {"restore"}}, folder.Path);
    lostGift = giftOf(client);
  }
  std::uintmax_t damage = 0;
  SUBCASE("from its beginning") { damage = 0; }
  SUBCASE("in a later page") { damage = 4096; }
  auto size = std::filesystem::file_size(file);
  std::fstream(file, std::ios::in | std::ios::out | std::ios::binary).seekp(std::streamoff(damage))
      << std::string(size - damage, 'x');
  Client client({.Give = {"restore"}}, folder.Path);
  client.Now += kMinute;
  CHECK(giftOf(client) != lostGift);  // or the player, who has a receipt for that number, wouldn't get it
  CHECK(std::filesystem::file_size(folder.Path / "services.db.damaged") == size);
}

TEST_CASE("what can't be opened makes way for a new store") {
  Folder folder;
  std::string place;
  SUBCASE("a folder in the store's place") { place = "services.db"; }
  SUBCASE("a folder in the place of its journal") { place = "services.db-wal"; }
  std::filesystem::create_directories(folder.Path / place / "inside");
  for (int run = 0; run < 2; ++run) {
    Client client({}, folder.Path);
    if (run == 0) client.Of.Inside().Store.Set("key", 7);
    CHECK(client.Of.Inside().Store.Get("key") == 7);
  }
  CHECK(std::filesystem::exists(folder.Path / (place + ".damaged") / "inside"));
}

TEST_CASE("a malformed request is refused and noted as a complaint") {
  struct Case {
    Request Sent;
    int Status;
  };
  for (auto& [request, status] : std::vector<Case>{
           {{"POST", "/nowhere", {}, "{}"}, 404},
           {{"GET", kFlagsPath, {}, ""}, 405},
           {{"POST", kFlagsPath, {{"content-type", "text/plain"}}, "{}"}, 415},
           {{"POST", kFlagsPath, {}, "{\"featureIds\":"}, 400},
           {{"POST", kFlagsPath, {}, std::string(100'000, '[')}, 400},
           {{"POST", kFlagsPath, {}, R"({"segmentIds":[]})"}, 400},
           {{"POST", kFlagsPath, {}, R"({"featureIds":[1],"segmentIds":[]})"}, 400},
           {{"POST", kFlagsPath, {{"sessiontoken", ""}}, R"({"featureIds":[],"segmentIds":[]})"}, 400},
       }) {
    INFO(request.Method, " ", request.Target, " ", request.Body);
    Client client;
    auto answer = client.Send(request);
    CHECK(answer.Status == status);
    CHECK(answer.Headers["Date"] == "Mon, 02 Mar 2026 10:00:00 GMT");
    CHECK(client.Of.Noted().Complaints.size() == 1);
  }
}

TEST_CASE("a token that is forged, old or of a former session is told apart") {
  Client client;
  int code = -1106;
  SUBCASE("forged") { client.Token = Client().Token; }
  SUBCASE("old") { client.Now += Sessions::kLifetime; }
  SUBCASE("after a login elsewhere") {
    client.Of.Inside().Sessions.IssueSessionToken("7", "other", "deviceId", client.Now);
    code = -1101;
  }
  SUBCASE("after a sign-in elsewhere") {
    client.Of.Inside().Sessions.IssueSessionToken("7", "other", "facebookId", client.Now);
    client.Now += kMinute;
    code = -1101;
  }
  CHECK(client.Flags("brm-common.echo-feature-enabled")["resultCode"] == code);
  client.LogIn();
  CHECK(client.Flags("brm-common.echo-feature-enabled").contains("featureIds"));
}

namespace {
struct ContentWithFarmFlag : Folder {
  ContentWithFarmFlag() {
    std::filesystem::copy("content/services", Path, std::filesystem::copy_options::recursive);
    auto flags = Json::parse(std::ifstream(Path / "flags.json"));
    for (auto& flag : flags) flag["from"] = nullptr;
    flags["Farm"] = {{"key", "farm"}, {"from", 8}};
    std::ofstream(Path / "flags.json") << flags;
  }
};
}  // namespace

TEST_CASE("a won level of the map lets the token expire where it brings a new flag, and the next one has the flag") {
  ContentWithFarmFlag content;
  struct Case {
    const char* Event;
    int Level;
    bool IsOn;
  };
  for (auto [type, level, isOn] : {Case{"level_up", 7, true}, {"level_up", 6}, {"level_ended", 7}}) {
    Client client({}, {}, content.Path);
    Json event{{"eventType", type}, {"level", level}, {"level_end_type", "won"}};
    client.Send({"POST",
                 "/client-event-stream/authenticated/events/file",
                 {{"content-type", "application/octet-stream"}, {"request-id", "a"}},
                 event.dump() + "\n"});
    CHECK((client.Flags("farm")["resultCode"] == -1106) == isOn);
    client.LogIn();
    CHECK(client.Flags("farm")["featureIds"].size() == size_t(isOn));
  }
}

TEST_CASE("a batch counts once, and a refused call leaves nothing behind") {
  Client client;
  bool isRefused = true;
  client.Of.Inside().OnEvent(Stream::Game, "gems", [&](Call& call, const Json& event) {
    call.Save("gems", call.Load("gems", 0).get<int>() + event.at("add").get<int>());
    if (std::exchange(isRefused, false)) throw Refusal::Of(-1, "Not now");
  });
  for (int status : {400, 200, 200})
    CHECK(client.SendEvents("a", "{\"eventType\":\"gems\",\"add\":5}\n").Status == status);
  CHECK(client.Of.Inside().Store.Get("user/7/gems") == 5);
}

TEST_CASE("a run lasts until it is settled, also over a restart some days later") {
  Folder store;
  auto ask = [&](Options options, bool settles) {
    Client client(options, store.Path);
    client.Of.Inside().Post("run/{}", [&](Call& call) -> Json {
      auto run = CurrentRun(call, call.PathValues[0], 3);
      if (settles) SettleRun(call, call.PathValues[0]);
      return {run.Number, (run.End - call.Now) / kMinute};
    });
    return client.Post("/run/piggy");
  };
  constexpr int kMinutes = 24 * 60;
  CHECK(ask({}, false) == Json{1, 3 * kMinutes - 5});
  CHECK(ask({.Days = 4}, true) == Json{1, -kMinutes - 5});
  CHECK(ask({}, false) == Json{2, 3 * kMinutes - 5});
}

TEST_CASE("the services' clock doesn't follow one that is set back") {
  Services services({"content/services", {}, {}, true});
  Time now = 1'772'445'600'000, calendar = 0;
  auto passed = [&](Time by) {
    services.Tick(now += by);
    return services.Inside().OnCalendar(now) - std::exchange(calendar, services.Inside().OnCalendar(now));
  };
  passed(0);
  CHECK(passed(5 * kDay) == 5 * kDay);
  CHECK(passed(365 * kDay) == 365 * kDay);
  CHECK(passed(-365 * kDay) == 0);
  CHECK(passed(kHour) == kHour);
  CHECK(passed(300 * kDay) == kDay);  // the device's clock is caught up with
  CHECK(passed(65 * kDay) == kDay);
  CHECK(passed(kDay) == kDay);
  CHECK(services.Inside().OnCalendar(now) - now == 2 * kDay);
}

TEST_CASE("the testers' options are taken out of the command line, and wrong ones are refused") {
  std::vector<const char*> line = {"--offscreen", "--level", "12", "--flags", "MyFarm=off,MyFarmV2=on", "--data", "x"};
  auto options = Options::TakeFrom(line);
  CHECK(options.Level == 12);
  CHECK(options.Flags == std::map<std::string, bool>{{"MyFarm", false}, {"MyFarmV2", true}});
  CHECK(line.size() == 3);
  for (auto wrong : std::vector<std::vector<const char*>>{{"--level", "0"},
                                                          {"--level"},
                                                          {"--flags", "MyFarm"},
                                                          {"--fault", "rain"},
                                                          {"--services", "http://example.com"},
                                                          {"--services", "https://example.com", "--level", "3"}}) {
    CHECK_THROWS_AS(Options::TakeFrom(wrong), WrongOption);
  }
  CHECK_THROWS_AS(Client({.Flags = {{"NoSuchFlag", true}}}), WrongOption);
}

TEST_CASE("a tournament counts the player's points, and ends by itself with a prize and one push") {
  Client client;
  auto get = [&](const std::string& path) {
    return Json::parse(client.Send({"GET", "/contests-api/public/" + path}).Body);
  };
  auto score = [&](const std::string& batch, int points) {
    client.Send({"POST",
                 "/client-event-stream/authenticated/events/file",
                 {{"request-id", batch}, {"content-type", "application/octet-stream"}},
                 R"({"eventType":"tournament_level_end","score":)" + std::to_string(points) + "}\n"});
  };
  const std::string runs = "v1/runs/active?tags=Tournament";
  auto run = get(runs)["contestRuns"][0];
  std::string id = run["runId"];
  CHECK(!run["joined"]);
  score("early", 900);  // nobody has joined yet
  client.Post("/contests-api/public/v1/runs/" + id);
  CHECK(!get(runs)["contestRuns"][0]["inBoard"]);
  for (auto* batch : {"a", "a", "b"}) score(batch, 2000);
  CHECK(get(runs)["contestRuns"][0]["user"]["score"] == 4000);
  const std::string board = "v2/runs/" + id + "/board/players-with-rewards?offset=0&limit=3";
  CHECK(get(board)["players"][0]["userId"] == "7");
  CHECK(get(board)["players"].size() == 3);

  auto& store = client.Of.Inside().Store;
  store.Set("contests/due", {{"8/Tournament", client.Now}});  // as if the farm had been another user's until now
  get(runs);

  // The end fails at first, as on a full disk: it comes a minute later.
  auto due = store.Get("contests/due");
  store.Set("contests/due", {"unreadable"});
  client.Now += kDay;
  client.Of.Tick(client.Now);
  CHECK(std::exchange(client.Of.Noted().Complaints, {}).size() == 1);
  store.Set("contests/due", due);
  client.Now += kMinute;
  for (int ticks = 0; ticks < 3; ++ticks) client.Of.Tick(client.Now);
  client.LogIn();
  auto pushes = client.Of.Inside().Pushes.Waiting("7");
  CHECK(pushes.size() == 1);
  auto bonuses = client.Of.Inside().Store.Get("user/7/bonuses");
  REQUIRE(bonuses.size() == 1);
  CHECK(bonuses[0]["additionalData"]["runId"] == id);
  CHECK(get(board)["players"][0]["score"] == 4000);  // it stays
  CHECK(get(runs)["contestRuns"][0]["runId"] != id);
  CHECK(client.Of.Noted().Complaints.empty());
}

TEST_CASE("a mission in play stays listed after its pass, so that its reward can be collected") {
  Client client;
  auto firstRow = [&](const Json& active) {
    auto answer = client.Post("/brm-missions-configuration-service/public/v2/config",
                              {{"activeMissions", active}, {"missionsGroups", {"regularV4"}}});
    return answer["missions"]["regularV4"][0];
  };
  auto mission = firstRow(Json::array())[1];
  client.Now += 20 * kDay;
  client.LogIn();
  auto row = firstRow({{{"missionId", mission["id"]}, {"segmentId", 1}}});
  CHECK(row.size() == firstRow(Json::array()).size() + 1);
  CHECK(row.back()["id"] == mission["id"]);
  CHECK(row.back()["endTime"] < client.Now);
}

TEST_CASE("a coupon that has ended is listed once more, without time") {
  Client client;
  auto listed = [&](Time later) {
    client.Now += later;
    client.LogIn();
    std::vector<bool> haveTime;
    auto answer = Json::parse(client.Send({"GET", "/promocode/public/coupons", {}, ""}).Body);
    for (auto& coupon : answer.at("coupons")) haveTime.push_back(coupon.at("timeToFinish") > 0);
    return haveTime;
  };
  using List = std::vector<bool>;
  CHECK(listed(0) == List{true, true, true});
  CHECK(listed(5 * kHour) == List{false, true, true});
  CHECK(listed(kMinute) == List{true, true});
  CHECK(listed(8 * kDay) == List{false, false, true, true, true});  // the next set has come
  CHECK(listed(kMinute) == List{true, true, true});
}

TEST_CASE("every full set of the album is paid once, and so is the full album") {
  Client client({.Level = 23});
  const std::string win =
      R"({"eventType":"level_ended","level_end_type":"won","board_type":"progress","level":23,"crop_idx":2,"mode":2})";
  auto winLevels = [&](int batch) {
    std::string lines;
    for (int i = 0; i < 50; ++i) lines += win + "\n";
    client.Send({"POST",
                 "/client-event-stream/authenticated/events/file",
                 {{"request-id", std::to_string(batch)}, {"content-type", "application/octet-stream"}},
                 lines});
  };
  int found = 0;
  for (int batch = 0; batch < 60 && found < 64; ++batch) {
    winLevels(batch);
    auto album = Json::parse(client.Send({"GET", "/collectibles-api/public/state/v1/collectibles/brief"}).Body);
    found = album["collectibles"][0]["amountOfUniqueOwnedCollectibleItems"];
  }
  CHECK(found == 64);
  winLevels(60);  // nothing more is due for a full album
  auto id = Json::parse(client.Send({"GET", "/collectibles-api/public/state/v1/collectibles/brief"})
                            .Body)["collectibles"][0]["collectibleId"]
                .get<std::string>();
  auto shown = Json::parse(client.Send({"GET", "/collectibles-api/public/state/v1/collectible/" + id + "/full"}).Body);
  auto creditsIn = [](const Json& units, const char* data) { return units.at(0)[data]["amount"].get<int>(); };
  std::multiset<int> due{creditsIn(shown["rewardBundle"]["skuUnits"], "data")}, paid;
  for (auto& set : shown["collectibleSets"]) due.insert(creditsIn(set["rewardBundle"]["skuUnits"], "data"));
  for (auto& bonus : client.Of.Inside().Store.Get("user/7/bonuses"))
    paid.insert(creditsIn(bonus["skuUnits"], "skuData"));
  CHECK(paid == due);
  CHECK(client.Of.Noted().Complaints.empty());
}

TEST_CASE("a game that starts before the album opens knows the packs already") {
  Client client({.Level = 5});
  auto asked = Json::array({{{"id", "album_level"}, {"unstick", false}}});
  auto answer = client.Post("/brm-segmented-configs/public/v3/variations/queue", {{"simpleVariations", asked}});
  CHECK(answer["simpleVariations"]["album_level"]["queue"].size() == 1);
}

TEST_CASE("a letter tells that an album is over") {
  Client client({.Level = 23});
  auto brief = [&] {
    client.LogIn();
    client.Send({"GET", "/collectibles-api/public/state/v1/collectibles/brief"});
    return client.Of.Inside().Store.Get("user/7/letters", Json::array());
  };
  CHECK(brief().empty());
  auto cards = client.Of.Inside().Store.Get("user/7/album")["cards"].size();
  client.Now += 40 * kDay;
  CHECK(brief().size() == 1);
  auto letters = brief();
  REQUIRE(letters.size() == 1);
  auto text = letters[0]["data"]["assets"]["parameterizedLabel"]["text"].get<std::string>();
  CHECK(text.find("closed with " + std::to_string(cards) + " cards") != text.npos);
}

TEST_CASE("of two devices that both went on, the further one wins, but never over what the other has won unasked") {
  struct Progress {
    int Level, Credits, Purchases;
  };
  struct {
    Progress Cloud, Device;
    const char* Hint;
  } const cases[] = {
      {{41, 90'000, 0}, {43, 95'000, 0}, "USE_CLIENT"},   {{43, 95'000, 0}, {41, 90'000, 0}, "USE_CLOUD"},
      {{42, 90'000, 0}, {43, 95'000, 0}, "SYNC_POPUP"},   {{43, 95'000, 0}, {42, 90'000, 0}, "SYNC_POPUP"},
      {{42, 680'000, 1}, {43, 95'000, 0}, "SYNC_POPUP"},  {{43, 95'000, 0}, {42, 101'000, 1}, "SYNC_POPUP"},
      {{42, 101'000, 1}, {43, 101'000, 1}, "SYNC_POPUP"}, {{41, 90'000, 0}, {43, 101'000, 1}, "USE_CLIENT"},
      {{41, 102'000, 0}, {43, 95'000, 0}, "SYNC_POPUP"},  {{43, 95'000, 0}, {41, 102'000, 0}, "SYNC_POPUP"},
      {{42, 400'000, 0}, {43, 95'000, 0}, "SYNC_POPUP"},  {{42, 90'000, 0}, {42, 95'000, 0}, "SYNC_POPUP"},
      {{44, 680'000, 1}, {41, 100'000, 0}, "USE_CLOUD"},  {{42, 95'000, 0}, {42, 95'000, 0}, "USE_CLOUD"},
      {{42, 95'000, 1}, {42, 95'000, 1}, "SYNC_POPUP"},   {{41, 100'000, 0}, {41, 102'000, 0}, "USE_CLIENT"},
  };
  const Progress common{41, 100'000, 0};
  for (auto& [cloud, device, hint] : cases) {
    CAPTURE(cloud.Level);
    CAPTURE(device.Level);
    CAPTURE(device.Credits);
    Client client({.Level = 50});  // known before, so that no level ends the session
    const std::string service = "/brm-sync-service/public/v1/legacy/";
    auto summary = [](const char* id, const Progress& progress) -> Json {
      return {{"UUID", id},
              {"time", 1.5},
              {"Gems", 0},
              {"league", 0},
              {"level", progress.Level},
              {"credits", progress.Credits},
              {"pc", progress.Purchases}};
    };
    // A device names its guest as the holder until it is told that nothing is to do.
    auto start = [&](const char* id, const Progress& progress, const char* holder = "9") {
      auto answer =
          client.Post(service + "startSession", {{"metadata", summary(id, progress)}, {"clientUserId", holder}});
      return answer.at("data").at("hint").get<std::string>();
    };
    auto upload = [&](const char* id, const Progress& progress, const char* reason = "REGULAR") {
      return client.Post(service + "playerData",
                         {{"playerData", "save"}, {"reason", reason}, {"playerMetadata", summary(id, progress)}});
    };
    for (auto* id : {"tablet", "phone"}) {
      start(id, common);
      upload(id, common);
    }
    start("new", {0, 0, 0});
    client.Send({"GET", service + "playerData/data"});
    start("phone", common);
    upload("phone", cloud);
    CHECK(start("new", common, "7") == "USE_CLOUD");
    CHECK(start("new", {42, 1, 0}, "7") == "SYNC_POPUP");  // played on with that, and not uploaded
    CHECK(start("tablet", device) == hint);
    CHECK(upload("phone", device).contains("code"));  // the tablet has begun a session since
    client.Send({"GET", service + "playerData/data"});
    CHECK(start("tablet", cloud) == "USE_CLOUD");  // the tablet has what it was given
    start("phone", common);
    upload("phone", common, "SYNC_POPUP");
    CHECK(start("tablet", {43, 102'000, 0}) == "SYNC_POPUP");  // the chosen farm only looks like the one they shared
    CHECK(client.Of.Noted().Complaints.empty());
  }
}

TEST_CASE("a device that goes to and fro between two users brings neither of them the other's farm unasked") {
  Client client;
  const std::string service = "/brm-sync-service/public/v1/legacy/";
  const Json summary = {{"UUID", "tablet"}, {"time", 1.5},  {"Gems", 0}, {"league", 0},
                        {"level", 1},       {"credits", 1}, {"pc", 0}};
  auto logIn = [&](const char* user, const Json& holder) {
    client.LogIn("one", user);
    auto answer = client.Post(service + "startSession", {{"metadata", summary}, {"clientUserId", holder}});
    return answer["data"]["hint"].get<std::string>();
  };
  auto upload = [&](const char* reason) {
    client.Post(service + "playerData", {{"playerData", "save"}, {"reason", reason}, {"playerMetadata", summary}});
  };
  for (auto* user : {"7", "8"}) {
    CHECK(logIn(user, nullptr) == "USE_CLIENT");
    upload("USE_CLIENT");
  }
  CHECK(logIn("8", "8") == "NO_SYNC");
  for (auto [user, former] : {std::pair("7", "8"), {"8", "7"}, {"7", "8"}}) {
    CHECK(logIn(user, former) == "SYNC_POPUP");
    client.Send({"GET", service + "playerData/data"});  // the player takes that user's farm, and goes on with it
    upload("REGULAR");
  }
}

TEST_CASE("a farm that a device brings to another user has its gems and coupons with it, and no prize is lost") {
  Client client;
  auto& store = client.Of.Inside().Store;
  const std::string service = "/brm-sync-service/public/v1/legacy/";
  const Json summary = {{"UUID", "tablet"}, {"time", 1.5},  {"Gems", 0}, {"league", 0},
                        {"level", 0},       {"credits", 1}, {"pc", 1}};
  auto start = [&](const Json& holder) {
    auto answer = client.Post(service + "startSession", {{"metadata", summary}, {"clientUserId", holder}});
    return answer["data"]["hint"].get<std::string>();
  };
  auto upload = [&](const char* reason) {
    client.Post(service + "playerData", {{"playerData", "save"}, {"reason", reason}, {"playerMetadata", summary}});
  };
  for (auto* user : {"8", "7"}) {
    client.LogIn("one", user);
    CHECK(start(nullptr) == "USE_CLIENT");
    upload("USE_CLIENT");
    auto own = "user/" + std::string(user) + "/";
    store.Set(own + "farm", user);
    store.Set(own + "profile", user);
    store.Set(own + "bonuses", Json::array({user}));
  }
  store.Set("user/8/contest/Tournament-1", "of the farm that is given up");

  Json holder = "7";
  SUBCASE("of a guest whom the device names") {}
  SUBCASE("of a guest in the very first session") { holder = nullptr; }
  client.LogIn("two", "8");
  CHECK(start(holder) == "SYNC_POPUP");   // also at the first level: something was bought there
  for (int time = 0; time < 2; ++time) {  // the first answer was lost
    upload("SYNC_POPUP");
    CHECK(store.Get("user/8/farm") == (time ? "since" : "7"));
    store.Set("user/8/farm", "since");
    CHECK(client.Send({"GET", service + "playerData/data"}).Status == (time ? 200 : 401));  // a new token is due
    client.LogIn("two", "8");
  }
  CHECK(store.Get("user/8/profile") == "8");
  CHECK(store.Get("user/8/bonuses") == Json::array({"8", "7"}));
  CHECK(store.Get("user/8/contest/Tournament-1").is_null());
  CHECK(client.Of.Noted().Complaints.empty());
}
