// Seconds: 90
#include "common/numbers/ScientificNotation.h"
#include "localservices/Backend.h"
#include "store/offers/personal/PersonalOffersService.h"
#include "store/offers/personal/views/PersonalOfferViews.h"
#include "tests/ShopPlayer.h"
#include "tests/SlowPayment.h"

using namespace Features::Offers;
using LocalServices::Fault;
using LocalServices::Json;

namespace {
constexpr auto kOffer = "PersonalOfferPopup", kOfferBadge = "PersonalOfferBadge";

struct Customer : ShopPlayer {
  explicit Customer(int level, const std::filesystem::path& folder = {}, std::set<std::string> faults = {})
      : ShopPlayer(folder, {.Level = level, .Flags = {{"PersonalOffers", true}}, .Faults = faults}) {}

  void WaitForOffer() {
    WaitFor(kOffer);
    Play(1.5);
  }

  /// Plays with empty pockets, up to the offer.
  void TryToStartLevel() {
    Player().Credits = 0;
    Player().FreeRounds = 0;
    Player().TutorialFlags->TutorialMode2InfoComplete = Player().TutorialFlags->TutorialMode3InfoComplete = true;
    TapStone(CurrentLevel());
    WaitFor("_playBtn");
    Play(1.5);
    Touch(*Find("_playBtn"));
  }

  void GoAwayFor(double seconds) {
    Engine::Lifecycle::Current().SetPaused(true);
    Services.Skip(seconds / 86'400);
    Play(0.1);
    Engine::Lifecycle::Current().SetPaused(false);
    Play(1);
  }

  Engine::Node& ButtonOf(int option) const {
    return *Find(kOffer)->FindBelow("_buttonsContainer")->Children()[size_t(option)];
  }

  /// For each option: "buy", "taken" or "locked".
  std::string Buttons() const {
    std::string kinds;
    for (auto& button : Find(kOffer)->FindBelow("_buttonsContainer")->Children()) {
      kinds += button->Find("_buyButton")->IsActive()       ? " buy"
               : button->Find("_rewardedImage")->IsActive() ? " taken"
                                                            : " locked";
    }
    return kinds.substr(1);
  }

  void Pay(int option, std::string_view answer = "Buy") {
    Touch(ButtonOf(option));
    Touch(ButtonOf(option));
    WaitFor("Alert");
    Answer(answer);
  }

  void Collect() {
    Press("Let’s go");
    PlayUntil("the end of the thanks", [this] { return !Sees("AfterPurchaseSuccessPopup"); });
    Play(0.5);
  }

  int Calls(std::string_view part) { return Services.Noted().CountCalls(part); }
};
}  // namespace

TEST_CASE("an offer comes when credits run out, and buying it spares the shop") {
  Customer game(6);
  game.TryToStartLevel();
  game.WaitForOffer();
  game.WritePictures("offer_regular");
  auto product = game.Resolve<PersonalOfferObserver>()->ActiveOffer()->ShopProducts.at(0);
  auto wilds = game.Player().FreeWild;

  // Offline, cancelled and refused: the offer stays.
  game.Services.IsReachable = false;
  game.Play(3);
  game.Touch(game.ButtonOf(0));
  game.Press("OK");
  game.Services.IsReachable = true;
  game.Play(3);
  game.Pay(0, "Cancel");
  game.Press("OK");
  game.Play(1);
  game.Services.Faults.push_back({.Path = "OffersService/public/v3/purchase", .Status = 400});
  game.Touch(game.ButtonOf(0));
  game.Press("OK");
  game.Play(1);
  CHECK(game.Player().Credits == 0);

  PayImpatiently(game, [&] { game.Pay(0); });
  game.WaitFor("AfterPurchaseSuccessPopup");
  game.PressBack();
  game.Play(1.5);
  game.WritePictures("offer_bought");
  game.Collect();
  game.WaitForMap();
  CHECK(game.Player().Credits == product->Coins);
  CHECK(game.Player().FreeWild == wilds + 2);
  CHECK(game.Calls("v3/purchase") == 3);
  CHECK(!game.Sees(kOfferBadge));
  CHECK(game.SentNames("po_").ends_with("po_trigger_time po_start_transaction_failed po_consumed"));
  CHECK(Json::parse(game.SentEvents("po_consumed").at(0).Json)["qty_wild"] == 2);
  CHECK(game.SentEvents("store_impression").empty());
}

TEST_CASE("an offer inside a level pays for the booster that was too dear, and the level goes on") {
  Customer game(6);
  game.WaitForLevel();
  while (IsPrompting(game)) AnswerPrompt(game);
  Update(*game.Resolve<IRepository<IWalletDataPart>>(), [](auto& wallet) { wallet.Credits = 0; });
  game.Player().FreeWild = 0;
  game.Play(1);
  game.TapAt(*game.Find("_extraWildCardHolderView"));
  game.WaitForOffer();
  game.WritePictures("offer_in_level");
  CHECK(game.Calls("v3/trigger/6") == 1);
  auto product = game.Resolve<PersonalOfferObserver>()->ActiveOffer()->ShopProducts.at(0);
  game.Pay(0);
  game.Collect();
  game.Play(4);
  CHECK(!game.Sees("StorePopup"));
  CHECK(game.Reads(ScientificNotation::SetScientificNotationString(product->Coins)));
  game.TapAt(*game.Find("_extraWildCardHolderView"));
  game.Play(1.5);
  CHECK(game.World().trayCardEntity()->isWildCard());
}

TEST_CASE("an offer that is closed leads to the shop and waits behind its badge until its time is up") {
  TestFolder folder;
  {
    Customer game(6, folder.Path);
    game.TryToStartLevel();
    game.WaitForOffer();
    game.PressBack();
    game.WaitForShop();
    game.CloseShop();
    game.WaitForMap();
    game.WritePictures("offer_badge");
    game.Touch(*game.Find(kOfferBadge));
    game.WaitForOffer();
    CHECK(game.SentNames("po_impression") == "po_impression");
  }
  Customer game(6, folder.Path);
  if (game.IsOnMap()) game.Touch(*game.Find(kOfferBadge));
  game.WaitForOffer();
  CHECK(game.Reads("01:59:"));
  game.Services.Skip(0.1);
  game.WaitForMap();
  game.Play(1);
  CHECK(!game.Sees(kOfferBadge));
}

TEST_CASE("an open offer comes back after a start without a network") {
  TestFolder folder;
  {
    Customer game(6, folder.Path);
    game.TryToStartLevel();
    game.WaitForOffer();
  }
  Customer game(6, folder.Path, {"offline"});
  game.WaitForMap();
  game.Play(30);
  game.Services.IsReachable = true;
  game.PlayUntil("the network", [&] { return game.Resolve<IUserOnlineStatusProvider>()->IsOnline(); });
  game.OpenShop();
  game.CloseShop();
  game.WaitForOffer();
}

TEST_CASE("of three options after the shop one is bought; a lost answer pays it later, once") {
  Customer game(12);
  game.OpenShop();
  game.CloseShop();
  game.WaitForOffer();
  game.WritePictures("offer_decoy");
  CHECK(game.Buttons() == "buy buy buy");
  auto credits =
      game.Player().Credits + game.Resolve<PersonalOfferObserver>()->ActiveOffer()->ShopProducts.at(2)->Coins;
  game.Services.Faults.push_back(
      {.Path = "android-api/transaction/update", .Is = Fault::Kind::AnswerLost, .Count = Fault::kAlways});
  game.Pay(2);
  game.PlayUntil("the notice", [&] { return game.FindButton("OK"); }, 120);
  game.Press("OK");
  game.WaitForMap();
  CHECK(!game.Sees(kOfferBadge));
  game.Services.Faults.clear();
  game.Services.Skip(0.01);
  game.WaitFor("AfterPurchaseSuccessPopup", 400);
  CHECK(game.CollectRestored() == 1);
  CHECK(game.Player().Credits == credits);
}

TEST_CASE("a rolling offer sells its steps in turn, after a long time away") {
  Customer game(24);
  if (!game.Sees(kOffer)) {
    game.GoAwayFor(800);
    CHECK(game.IsOnMap());
    game.GoAwayFor(1000);
  }
  game.WaitForOffer();
  auto credits = game.Player().Credits;
  for (auto& product : game.Resolve<PersonalOfferObserver>()->ActiveOffer()->ShopProducts) credits += product->Coins;
  CHECK(game.Buttons() == "buy locked locked");
  game.Touch(game.ButtonOf(1));
  game.Touch(game.ButtonOf(0));
  game.Touch(game.ButtonOf(0));
  game.Collect();
  game.WaitForOffer();
  game.WritePictures("offer_rolling");
  CHECK(game.Buttons() == "taken buy locked");
  game.Pay(1);
  game.Collect();
  game.WaitForOffer();
  game.Touch(game.ButtonOf(2));
  game.Collect();
  game.WaitForMap();
  CHECK(game.Player().Credits == credits);
  CHECK(game.Calls("v3/purchase") == 3);
  CHECK(!game.Sees(kOfferBadge));
}

TEST_CASE("an offer that can't be completed is reported and never shown") {
  Customer game(6);
  struct Case {
    Fault Answer;
    const char *Event, *Says;
  };
  auto offer = [](const char* members) {
    return Fault{
        .Path = "OffersService/public/v3/trigger",
        .Status = 200,
        .Body = std::string(R"([{"offerId": "a", "offerTypeId": 1, "timeToFinishInSec": 60, )") + members + "}]"};
  };
  const Case cases[] = {
      {{.Path = "OffersService/public/v3/trigger", .Is = Fault::Kind::Delay, .Delay = 8000},
       "po_trigger_offer_failed",
       "\"Undefined\""},
      {offer(R"("templateId": 1)"), "po_trigger_offer_failed", "ProductReceivingFailed"},
      {offer(R"("templateId": 12, "paymentPageId": 241)"), "po_trigger_offer_failed", R"(\"template_id\": 12)"},
      {offer(R"("templateId": 1, "paymentPageId": 242)"), "error_message", "InconsistentProductWithPackage"},
  };
  for (auto& c : cases) {
    game.OpenShop();
    game.Services.Faults.push_back(c.Answer);
    game.CloseShop();
    game.WaitForMap();
    auto events = game.SentEvents(c.Event);
    REQUIRE_MESSAGE(!events.empty(), std::string(c.Says));
    CHECK_MESSAGE(events.back().Json.contains(c.Says), events.back().Json);
    CHECK(!game.Sees(kOfferBadge));
  }
}
