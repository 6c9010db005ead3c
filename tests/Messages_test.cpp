// Seconds: 150
// Also on a slow network after 10 s
#include "common/session/Session.h"
#include "localservices/Backend.h"
#include "map/harvest/api/Harvest.h"
#include "store/offers/api/InAppStates.h"
#include "store/offers/api/InAppTriggerNotifier.h"
#include "store/offers/messages/ActiveInAppsService.h"
#include "tests/FarmPlayer.h"
#include "tests/PassPlayer.h"
#include "tests/SurePlayer.h"

using namespace Features::Offers;
using LocalServices::Fault;
using LocalServices::Json;

namespace {
// Plays the in-app messages from trigger to payment against local services. A test queues entries
// in Services.Faults, which replace, delay or lose the answers on a path, then moves the game on
// by touches and by playing time. It judges the result by the wallet, the events sent and the
// calls the services have noted. Where a restart matters, two Readers share one TestFolder, and
// the first has to be gone before the second begins, so its block ends there. What has to outlive
// the restart, such as the expected wallet, stands outside that block.
constexpr auto kLetter = "InAppPopup";

/// At level 3 the services have no message of their own.
struct Reader : ShopPlayer {
  // These faults hold from the start of the game, as "offline" has to for a restart; what a test
  // pushes onto Services.Faults later can't touch the login any more.
  explicit Reader(int level = 3, const std::filesystem::path& folder = {}, std::set<std::string> faults = {})
      : ShopPlayer(folder, {.Level = level, .Flags = {{"InApps", true}}, .Faults = faults}) {}
  // The options are passed on as they are, so the caller has to set the InApps flag itself.
  explicit Reader(const LocalServices::Options& options) : ShopPlayer({}, options) {}

  /// A plain message with one button that closes it, changed by the patch.
  Json Message(int id, const char* patch = "{}") const {
    auto message = Json::parse(R"({"data": {"type": "Uni Pop Up", "configuration": {}, "assets": {
        "popupAssetKey": "MessageNote", "okButton": {"text": "OK", "enabled": true, "actionType": 1},
        "okButton2": {}, "okButton3": {}}}})");
    // Id and expiration stand beside "data", out of the patch's reach. A test that needs others
    // changes them on the returned message.
    message["id"] = id;
    // Counted on the services' clock, so Services.Skip can make a message expire.
    message["expiration"] = Services.Now() + LocalServices::kHour;
    // WaitForLetter finds the message by this text, so messages received together need different
    // ids.
    message["data"]["assets"]["label"]["text"] = "Letter " + std::to_string(id);
    // A merge patch changes just the members it names, and null removes one. {"assets":
    // {"okButton": {"actionType": 2}}} keeps the text "OK" and the enabled button, while
    // {"assets": {"okButton2": null}} takes the second button away.
    message["data"].merge_patch(Json::parse(patch));
    return message;
  }

  // Prepares the answer without raising the trigger, for a test that harvests by touch. An empty
  // list is answered as [].
  void AnswerHarvestWith(const std::vector<Json>& messages) {
    Services.Faults.push_back(
        {.Path = "inapps/public/client/events/afterHarvest", .Status = 200, .Body = Json(messages).dump()});
  }
  /// The server answers so for the harvest's trigger, and the harvest ends.
  void Receive(const std::vector<Json>& messages) {
    // The answer has to be in place before the trigger is raised, since the trigger is what asks
    // for it. The half second lets it arrive before the harvest ends.
    AnswerHarvestWith(messages);
    Resolve<InAppTriggerNotifier>()->Reached(InAppMoment::AfterHarvest);
    Play(0.5);
    Resolve<Features::Harvest::IHarvestNotifier>()->OnHarvestEnded();
    Play(0.1);
  }

  // One message can follow another in the same popup, so the popup alone proves nothing: the words
  // have to be readable too. The second afterwards gives the popup time before a test touches it.
  void WaitForLetter(std::string_view words) {
    PlayUntil(std::string(words).c_str(), [&] { return Sees(kLetter) && Reads(words); });
    Play(1);
  }

  // The button is null until its popup has it, so the touch has to come after the wait.
  void TouchButton(std::string_view label) {
    PlayUntil("a button", [&] { return FindButton(label); });
    Touch(FindButton(label)->Owner());
  }

  int Calls(std::string_view part) { return Services.Noted().CountCalls(part); }
  // What was sent to the current user and hasn't been confirmed by the game yet.
  Json Pushes() { return Services.Inside().Pushes.Waiting(Resolve<IRepository<UnsyncedData>>()->Get()->UserID); }
};
}  // namespace

// A second tap, the close button and Back all arrive while the first tap's call is still open. One
// call, one click event and one payment have to come of them.
TEST_CASE("the welcome gift pays once, however it is tapped") {
  TestFolder folder;
  Goods wallet;
  {
    Reader game(5, folder.Path);
    game.WaitForLetter("A gift for you!");
    game.WritePictures("message_gift");
    // The expected wallet is worked out before the first tap: what the player has now plus the
    // units that the services' answer lists for its first message.
    wallet = Goods::Of(game) + Goods::In(game, "messages", "/0/skuUnits");
    // The late answer keeps the collection open while the other touches arrive. With a quick one
    // the letter could be gone before the second tap.
    game.Services.Faults.push_back({.Path = "inapps/public/client/1/action/", .Is = Fault::Kind::Delay, .Delay = 1000});
    game.TouchButton("Collect");
    game.TouchButton("Collect");
    game.Touch(*game.Find(kLetter)->FindBelow("_closeButton"));
    game.Input.KeyDown(Engine::Key::Back);
    game.WaitForMap();
    CHECK(game.Calls("/action/") == 1);
    CHECK(Goods::Of(game) == wallet);
    CHECK(game.SentNames("inapp_") == "inapp_impression inapp_impression_click");
    auto bonus = Json::parse(game.SentEvents("bonus").at(0).Json);
    CHECK(bonus["bonus_type"] == "rewarded_inapp");
    CHECK(bonus["rewards"].size() == 3);
  }
  // The same folder stands for a restart. A gift that wasn't recorded as settled would show its
  // letter again or be paid twice.
  Reader game(5, folder.Path);
  CHECK(!game.Sees(kLetter));
  CHECK(Goods::Of(game) == wallet);
}

TEST_CASE("a gift is paid at once, also when its call renews the session") {
  Reader game(5);
  game.WaitForLetter("A gift for you!");
  auto wallet = Goods::Of(game) + Goods::In(game, "messages", "/0/skuUnits");
  // The services' clock moves on, so that the collecting call finds an old session and has to
  // start a new one.
  game.Services.Skip(0.1);
  game.Services.Faults.push_back(
      {.Path = "brm-sync-service/public/v1/legacy/startSession", .Is = Fault::Kind::Delay, .Delay = 3'000});
  game.TouchButton("Collect");
  game.WaitForMap();
  // Checked as soon as the map is back, without playing on: a payment that came later would fail
  // here.
  CHECK(Goods::Of(game) == wallet);
}

// Two failures come one after the other on the same letter. A refusal leaves it open without any
// popup; a lost answer shows a failure popup, pays nothing yet, and leaves the gift to the next
// start.
TEST_CASE("a gift whose answer is lost is paid after the next start, and a refused one never") {
  TestFolder folder;
  Goods wallet;
  {
    Reader game(5, folder.Path);
    game.WaitForLetter("A gift for you!");
    wallet = Goods::Of(game);
    game.Services.Faults.push_back({.Path = "inapps/public/client/1/action/", .Status = 400});
    game.TouchButton("Collect");
    game.Play(3);
    CHECK(game.Sees(kLetter));
    CHECK(!game.Sees("GenericPopup"));

    // Lost for good, not once: a repeated call gets no answer either, so the gift is still
    // unsettled when this game ends.
    game.Services.Faults.push_back(
        {.Path = "inapps/public/client/1/action/", .Is = Fault::Kind::AnswerLost, .Count = Fault::kAlways});
    // Back on a gift's letter collects it as well, which is why the failure's popup follows.
    game.PressBack();
    game.PlayUntil("the failure's popup", [&] { return game.FindButton("OK"); });
    game.Play(1);
    game.PressBack();
    game.WaitForMap();
    CHECK(Goods::Of(game) == wallet);
  }
  Reader game(5, folder.Path);
  game.WaitForLetter("A gift for you!");
  game.PressBack();
  game.WaitForMap();
  // The units are read from the second game's own answer, and added to the wallet from before the
  // failures.
  wallet = wallet + Goods::In(game, "messages", "/0/skuUnits");
  CHECK(Goods::Of(game) == wallet);

  // The services answer the same collection again; the record's receipt knows it.
  auto again = game.Message(1, R"({"type": "Uni Reward Pop Up"})");
  // The message has the gift's id, 1, and a bonus of 1500. If the receipt weren't recognised, the
  // wallet would grow by it and the last check would fail.
  again["bonuses"] = Json::parse(R"({"2": {"0": {"skuUnits": [{"skuId": 0, "additionalData": {"amount": 1500}}]}}})");
  game.Receive({again});
  game.WaitForLetter("Letter 1");
  game.TouchButton("OK");
  game.WaitForMap();
  CHECK(Goods::Of(game) == wallet);
}

TEST_CASE("a gift whose time ends behind its open message goes without a word") {
  Reader game(5);
  game.WaitForLetter("A gift for you!");
  // The clock jumps while the game is paused, so the letter is still open on the return and has to
  // notice by itself that its time is over.
  Engine::Lifecycle::Current().SetPaused(true);
  game.Services.Skip(8);
  Engine::Lifecycle::Current().SetPaused(false);
  game.PlayUntil("the letter's end", [&] { return !game.Sees(kLetter); });
  CHECK(!game.Sees("GenericPopup"));
}

TEST_CASE("a message's badge brings it back, also offline after a restart, and its buttons lead on") {
  TestFolder folder;
  {
    Reader game(9, folder.Path);
    game.WaitForLetter("A gift for you!");
    game.TouchButton("Collect");
    game.WaitForLetter("Market days");
    game.WritePictures("message_market");
    // Counted before the badge brings the message back: its first showing alone makes one call.
    CHECK(game.Calls("/viewed/") == 1);
    game.TouchButton("A tip");
    game.WaitForLetter("Your latest level costs");
    CHECK(!game.Sees("_linkButton"));  // it has no link
    game.WritePictures("message_note");
    game.TouchButton("Thanks");
    game.WaitForMap();
    game.WritePictures("message_badge");
    game.Touch(*game.Find("InAppBadge"));
    game.WaitForLetter("Market days");
    game.TouchButton("To the shop");
    game.WaitForShop();
    game.CloseShop();
    game.WaitForMap();
  }
  // Offline, the services can't send the message again, so the badge and its letter have to come
  // from what the first game stored.
  Reader game(9, folder.Path, {"offline"});
  // The stored message waits behind its badge. If it opened by itself at the start, the game
  // wouldn't be on the map here.
  REQUIRE(game.IsOnMap());
  game.Touch(*game.Find("InAppBadge"));
  game.WaitForLetter("Market days");
  game.Services.Skip(3);  // it expires, and closes itself
  game.WaitForMap();
  game.Play(1);
  CHECK(!game.Sees("InAppBadge"));
}

TEST_CASE("a pushed message waits for a fitting moment, and is confirmed when it has been dealt with") {
  Reader game(13);
  game.WaitForLetter("A gift for you!");
  game.PressBack();
  game.WaitForLetter("Market days");
  game.PressBack();
  game.Play(3);
  if (game.IsOnMap()) {  // the push has come after the login's messages were queued
    game.OpenShop();
    game.CloseShop();
  }
  game.WaitForLetter("A dozen done!");
  // The push is still unconfirmed while its letter is open. Confirmed earlier, it would be lost if
  // the game ended now.
  CHECK(game.Pushes().size() == 1);
  game.TouchButton("Collect");
  game.WaitForMap();
  game.Play(3);
  CHECK(game.Pushes().empty());

  auto user = game.Resolve<IRepository<UnsyncedData>>()->Get()->UserID;
  auto push = [&](Json payload) { game.Services.Inside().Pushes.Send(user, "in.apps", payload, true); };
  // It has no "data" and expires 900 after now, which is over before the four seconds of play end.
  push({{"inapps", Json::array({{{"id", 9}, {"expiration", game.Services.Now() + 900}}})}});
  // This one has no "inapps" at all, and the next has an empty list. Neither is confirmed, so two
  // of the three pushes are left.
  push(Json::object());
  push({{"inapps", Json::array()}});
  game.Play(4);
  CHECK(game.Pushes().size() == 2);  // the expired one alone is confirmed
  CHECK(game.SentNames("journey_") == "journey_error");
}

// Of the eight messages four can be used, and their order is 2, which has no priority, then 9, 6
// and 8 with priorities 1, 2 and 3. Message 1 has text for data, 3 has its type in small letters,
// 4 names a look that doesn't exist, and 5 should act silently through a button that is disabled.
TEST_CASE("broken messages are skipped, and the others come by their priority") {
  Reader game;
  auto unreadable = game.Message(1);
  unreadable["data"] = "nonsense";
  game.Receive({
      unreadable,
      game.Message(2, R"({"assets": {"okButton2": null, "okButton3": null}})"),
      game.Message(3, R"({"type": "uni pop up"})"),
      game.Message(4, R"({"assets": {"popupAssetKey": "NoSuchLook"}})"),
      game.Message(
          5,
          R"({"configuration": {"silentInAppWithAutoActionOnOkButton": true}, "assets": {"okButton": {"enabled": false}}})"),
      game.Message(6, R"({"configuration": {"priority": 2}})"),
      game.Message(
          8,
          R"({"configuration": {"priority": 3, "silentInAppWithAutoActionOnOkButton": true}, "assets": {"okButton": {"actionType": 2}}})"),
      game.Message(9, R"({"configuration": {"priority": 1}, "type": "Uni Reward Pop Up"})"),
  });
  game.WaitForLetter("Letter 2");
  game.TouchButton("OK");
  game.WaitForLetter("Letter 9");
  game.TouchButton("OK");  // it has no bonus: only closing leaves it
  game.Play(1);
  // A tap at the left edge, beside the popup, closes it where its button didn't.
  game.Input.Tap({5, 360});
  game.WaitForLetter("Letter 6");
  // This button has action 1, which just closes. The shop that follows is the work of message 8,
  // which is silent and carries out its OK button's action 2 without showing a letter.
  game.TouchButton("OK");
  game.WaitForShop();
  game.CloseShop();
  game.WaitForMap();
  // Message 4 alone gets as far as loading its look, so there is one such event.
  CHECK(game.SentEvents("inapp_load_resources_error").size() == 1);
}

TEST_CASE("neither messages that open each other nor an unsettled gift without its look keep the player off the map") {
  TestFolder folder;
  {
    Reader game(3, folder.Path);
    // A silent message whose button opens message 1, which is itself. Followed without end, it
    // would never let the player reach the map.
    auto opensItself = game.Message(1, R"({"configuration": {"silentInAppWithAutoActionOnOkButton": true},
                                           "assets": {"okButton": {"actionType": 19, "connectedInappId": 1}}})");
    // This entry stands before the one that Receive adds, and its path covers the harvest's
    // trigger too, so the trigger gets this message and not the empty list.
    game.Services.Faults.push_back({.Path = "inapps/public/client/",
                                    .Count = 2,  // the trigger's answer, and that for the message that it opens
                                    .Status = 200,
                                    .Body = Json::array({opensItself}).dump()});
    game.Receive({});
    game.WaitForMap();
    CHECK(game.SentNames("inapp_impression") == "inapp_impression");

    auto gift = game.Resolve<StoredInAppsProvider>()->GetStoredInApps().at(0);
    // No longer silent, the gift now needs its popup, whose look is then made one that can't be
    // loaded. Marked as unsettled, it is tried again at the next start.
    gift->RawData.InAppConfigurationData.AutoActionOnOkButton = false;
    gift->RawData.InAppAssetsData.PopupAssetKey = "NoSuchLook";
    game.Resolve<StoredInAppsProvider>()->SetUnsettled(gift, true);
  }
  Reader game(3, folder.Path);
  CHECK(game.SentEvents("inapp_load_resources_error").size() == 1);
  // The failed try mustn't settle the gift, or the player would lose it.
  CHECK(game.Resolve<StoredInAppsProvider>()->GetUnsettled().size() == 1);  // for the next login
}

TEST_CASE("a message's link opens its page, which is told of the player") {
  Reader game;
  game.Receive(
      {game.Message(1, R"({"assets": {"link": {"text": "More", "actionData": "https://example.com/more"}}})")});
  game.WaitForLetter("Letter 1");
  std::string opened;
  // The device's Open outlives this test and the lambda holds a reference to a local string, so
  // the former function is put back below, before that string is gone.
  auto formerOpen = std::exchange(Engine::Device().Open, [&](auto& address) {
    opened = address;
    return true;
  });
  game.TouchButton("More");
  game.WaitForMap();
  Engine::Device().Open = formerOpen;
  // The link has no query of its own, so the player's id is appended after a question mark.
  CHECK(opened.starts_with("https://example.com/more?zeb_uid="));
}

TEST_CASE("buttons lead to the piggy and the pass, and the next message waits for the way back") {
  Reader game({.Level = 12, .Flags = {{"InApps", true}, {"Piggy", true}, {"FarmerPass", true}}});
  // Presses Back at each look until the map is free, which closes whatever the login has opened.
  // The comma makes the condition false after a press.
  game.PlayUntil("the map", [&] { return game.IsOnMap() || (game.PressBack(), false); });
  game.WaitFor("MissionsBadge");
  game.WaitFor("PiggyOnTheMap");
  // Only a pass that begins after the first lesson has a golden ticket.
  game.Player().TutorialFlags->TutorialFarmerPassPopupShown = true;
  game.Player().TutorialFlags->TutorialFarmerPassFirstPremiumUnlocked = true;  // no lesson holds the popup
  // An empty record takes the place of the running pass, and lifting the restriction lets a new
  // one begin. Both lesson flags have to be set before that.
  game.Resolve<IRepository<FarmerPassData>>()->Update(std::make_shared<FarmerPassData>());
  game.Resolve<IFarmerPassConfigHandler>()->SetConfigurationUpdateRestrictionTo(false);

  // Each button action with the popup that it has to open. Two different actions lead to the
  // missions.
  const std::pair<int, const char*> screens[] = {
      {11, "PiggyMainPopup"}, {24, "MissionsPopup"}, {25, "MissionsPopup"}, {26, "DynamicPurchasePopup"}};
  std::vector<Json> messages;
  for (auto [action, screen] : screens) {
    // The action serves as the id too, so action 24 is found as "Letter 24".
    messages.push_back(game.Message(action));
    messages.back()["data"]["assets"]["okButton"]["actionType"] = action;
  }
  // All four arrive together. The next letter may come only when the popup opened by the one
  // before has been closed.
  game.Receive(messages);
  for (auto [action, screen] : screens) {
    game.WaitForLetter("Letter " + std::to_string(action));
    game.TouchButton("OK");
    game.WaitFor(screen);
    game.Play(5);
    game.Touch(*game.FindActive(*game.Find(screen), "_closeButton"));
    game.PlayUntil(screen, [&] { return !game.Sees(screen); });
  }
  game.WaitForMap();
}

TEST_CASE("messages take turns on the badge, and another user gets none of them") {
  Reader game;
  auto withBadge = R"({"assets": {"badge": {"assetKey": "MessageBadge", "rotationTime": 3}}})";
  auto later = game.Message(2, withBadge);
  // With 50 hours left the badge reads "2d", while message 1, with its one hour, reads "00:5" and
  // more. The badge's text so tells which message has its turn.
  later["expiration"] = game.Services.Now() + 50 * LocalServices::kHour;
  game.Receive({game.Message(1, withBadge), later, game.Message(3)});
  for (auto* letter : {"Letter 1", "Letter 2"}) {
    game.WaitForLetter(letter);
    game.PressBack();
  }
  game.WaitForLetter("Letter 3");
  game.PressBack();
  auto badgeReads = [&](std::string_view words) {
    auto* badge = game.Find("InAppBadge");
    return badge && badge->GetBelow<Engine::Text>()->Get().starts_with(words);
  };
  // The first text has to come back after the second, which shows that the turns go round and
  // don't stop at the last message.
  for (auto* time : {"00:5", "2d", "00:5"}) game.PlayUntil(time, [&] { return badgeReads(time); });

  // Letter 4 is open and 5 is still waiting when the user changes. The open one has to close, and
  // the waiting one mustn't follow.
  game.Receive({game.Message(4), game.Message(5)});
  game.WaitForLetter("Letter 4");
  game.Resolve<IUserSessionNotifier>()->UserChanged("7");
  game.WaitForMap();
  CHECK(!game.Sees("InAppBadge"));
  CHECK(game.Resolve<StoredInAppsProvider>()->GetStoredInApps().empty());
}

TEST_CASE("a message after a purchase comes only when something was bought, and may lead into an event") {
  Reader game({.Level = 3, .Flags = {{"InApps", true}, {"DiceQuest", true}}});
  // The event has to be ready before a button can lead into it.
  game.WaitFor("DiceQuestBadge");

  auto answer = Json::array({game.Message(1, R"({"assets": {"okButton": {"actionType": 12}}})")}).dump();
  // There is an answer for both visits to the shop. If the first visit asked, it would get the
  // letter, so reaching the map shows that nothing came without a purchase.
  game.Services.Faults.push_back(
      {.Path = "inapps/public/client/events/afterPurchase", .Count = 2, .Status = 200, .Body = answer});
  game.OpenShop();
  game.CloseShop();
  game.WaitForMap();

  game.OpenShop();
  game.Buy(0);
  game.Press("Great");
  game.WaitForLetter("Letter 1");
  game.TouchButton("OK");
  game.WaitFor("DiceQuestCanvas");
}

TEST_CASE("a level fetches the messages for the way back, and its win those of the next level") {
  SurePlayer game({.Level = 12, .Flags = {{"InApps", true}}});
  // An empty answer to the login keeps other letters from standing in the way to the level.
  game.Services.Faults.push_back({.Path = "inapps/public/client/events/conditionalLogin", .Status = 200, .Body = "[]"});
  game.WaitForLevel();
  CHECK(game.Services.Noted().CountCalls("events/conditionalBackToMap") == 1);
  game.Win();
  game.PlayUntil("the result", [&] { return game.FindButton("Next"); });
  auto messages = game.Resolve<CachedInAppsInfoProvider>();
  // Level 12 is won, so the messages are kept under the next level, "13". It is enough that an
  // answer is held, even an empty one.
  game.PlayUntil("the next level's", [&] { return messages->GetInApps({InAppsTrigger::LevelUp, "13"}).has_value(); });
}

TEST_CASE("a bonus of the journey is paid on the map") {
  ShopPlayer game({}, {.Give = {"journey"}});
  game.OpenShop();
  game.CloseShop();
  game.WaitForMap();
  auto events = game.SentEvents("bonus");
  // Stops the test here if there is no event, since the next line reads the first.
  REQUIRE(events.size() == 1);
  auto bonus = Json::parse(events[0].Json);
  CHECK(bonus["bonus_type"] == "journey");
  CHECK(bonus["credits_collected"] > 0);
  CHECK(bonus["cropmaster_extra_picks"] == 0);
  CHECK(game.Services.Noted().CountCalls("collect") == 1);
}

TEST_CASE("a harvest brings its messages, also where all crops are in sight") {
  Reader game(5);
  game.WaitForLetter("A gift for you!");
  game.TouchButton("Collect");
  game.WaitForMap();
  // The harvest is done by touch here, so the game raises the trigger itself, and just the answer
  // has to be ready before.
  game.AnswerHarvestWith({game.Message(7)});
  game.Resolve<Features::Harvest::IHarvestTimerController>()->SetHarvestReady();
  game.Play(0.1);
  game.Tap("_normalHarvestButton");
  game.Play(1.5);
  game.Tap("_collectButton");
  game.WaitForLetter("Letter 7");
}

TEST_CASE("a letter's button opens the piggy on the farm, too") {
  FarmPlayer game({}, {.Level = 12, .Flags = {{"InApps", true}, {"Piggy", true}}});
  auto letter = Json::parse(R"([{"id": 7, "data": {"type": "Uni Pop Up", "configuration": {}, "assets": {
      "popupAssetKey": "MessageNote", "okButton": {"text": "Look", "enabled": true, "actionType": 11}}}}])");
  letter[0]["expiration"] = game.Services.Now() + LocalServices::kHour;
  // The assignment replaces the whole list. The farm's entry has to stand first, because the
  // second path covers it too; that one silences all other messages for good.
  game.Services.Faults = {{.Path = "inapps/public/client/events/farmOpening", .Status = 200, .Body = letter.dump()},
                          {.Path = "inapps/public/client", .Count = Fault::kAlways, .Status = 200, .Body = "[]"}};
  game.WaitForBadge();
  game.SkipFarmLessons();
  game.EnterFarm();
  game.TouchButton("Look");
  game.PlayUntil("the piggy", [&] { return game.Shows("PiggyMainPopup"); });
  game.Play(4);
  game.WritePictures("piggy_on_farm");
  game.PressBack();
  game.WaitForIdleFarm();
}
