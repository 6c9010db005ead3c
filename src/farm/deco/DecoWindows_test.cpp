/*
 * Opens the deco store and its popups in a test scene, fills them with fixed data, writes pictures
 * of them and checks that important parts lie on the screen. DecoWindows prepares the scene and
 * loads windows by their keys, and OpenStore builds the filled store that the first two cases
 * start from. The last case needs no window: it buys from the mock network module and follows the
 * numbers in its state.
 */
#include "farm/deco/api/DecoAddressableNames.h"
#include "farm/deco/service/DecoStoreMockNetworkModule.h"
#include "farm/deco/views/DecoStoreDialogViews.h"
#include "farm/deco/views/DecoStorePopupView.h"
#include "farm/deco/views/DecoStorePrizePopupViews.h"
#include "presentation/audio/AudioComponents.h"
#include "presentation/finance/FinanceViews.h"
#include "presentation/graphics/GraphicsComponents.h"
#include "presentation/graphics/RewardSprites.h"
#include "presentation/rewards/RewardsView.h"
#include "presentation/windows/WindowTest.h"
#include "presentation/windows/WindowsInstaller.h"

using namespace Features::Deco;
using Common::DecoItemState, Common::RewardSkuId;

namespace {

struct DecoWindows : WindowTest {
  explicit DecoWindows(Engine::vec2 screen = {1280, 720}) : WindowTest(screen) {
    Common::InstallWindows(*In);
    Common::InstallRewardSprites(*In);
    Common::RegisterAudioComponents();
    Common::RegisterGraphicsComponents();
    Common::RegisterFinanceComponents();
    Common::RegisterRewardComponents();
    // The ten views that the installer registers for the store, and the animated timer in
    // addition.
    Engine::RegisterComponents<DecoStorePopupView, DecoStoreItemView, DecoStoreProgressBarView,
                               DecoStoreGiftMilestoneView, DecoCurrencyMeterView, DecoStoreConfirmationPopupView,
                               DecoCurrencyPopupView, DecoStoreCollectionPreviewPopupView,
                               DecoStorePrizeCollectionPopupView, DecoStoreExchangePopupView,
                               Common::AnimatedTimerView>();
  }
  // Loads the window, waits for it and places it under the page. The reference is good until Close
  // destroys its owner.
  template <class T>
  T& Open(const std::string& key) {
    return RunToEnd(Assets->LoadAsync<T>(key)).MakeUnder(*Page);
  }
  Engine::Sprite Sprite(const std::string& key) { return RunToEnd(Assets->LoadAsync<Engine::Sprite>(key)); }
  /// Writes a picture to look at.
  void Save(const std::string& name) {
    // The windows are shown without waiting for them, so some steps have to pass before the
    // picture is taken.
    Step(12);
    Write("deco_" + name);
  }
  void Close(Engine::Component& view) {
    view.Owner().Destroy();
    // Lets the scene move on after the removal, before the next window opens.
    Step(2);
  }
};

// Gives a fixed text for any reward, which fits the amount of 3 that SomeRewards uses.
struct Formats : Object, Common::IRewardFormatConverterFacade {
  Task<std::string> GetFormattedReward(Ref<Common::IReward>, CancellationToken) override { co_return "x3"; }
};

Common::RewardList SomeRewards() {
  Common::RewardList rewards;
  for (auto kind : {RewardSkuId::Credits, RewardSkuId::FreeWild, RewardSkuId::FreeUndo})
    rewards.push_back(std::make_shared<Common::RewardWithAmount>(kind, 3));
  return rewards;
}

// Fills a store with ten cards, numbered 101 to 110, and starts showing it without waiting for the
// end.
DecoStorePopupView& OpenStore(DecoWindows& test) {
  auto& store = test.Open<DecoStorePopupView>(DecoAddressableNames::GetDecoStorePopupKey(1));
  StoreState state;
  state.Progress.Total = 100;
  state.Progress.Current = 40;
  // With 40 of 100 points, the milestone at 25 is passed and the one at 50 is the next.
  for (int threshold : {25, 50, 75, 100}) state.Progress.Milestones.emplace_back().Threshold = threshold;
  DecoStoreProgressBarView::Content bar{nullptr, {}, DecoStoreProgressInfo(state, 0), std::make_shared<Formats>()};
  for (int place = 0; place < 4; ++place) bar.Rewards[place] = SomeRewards();
  RunToEnd(store.ProgressBarView().Setup(bar, {}));
  store.CurrencyMeterView().SetInitial(85);
  store.TimerView().UpdateText("4D 02H");

  auto currency = test.Sprite(DecoAddressableNames::GetDecoCurrencyIconKey(1));
  auto card = RunToEnd(test.Assets->LoadAsync<DecoStoreItemView>(DecoAddressableNames::GetDecoStoreItemKey(1)));
  std::vector<Ref<DecoStoreItemView>> cards;
  using enum DecoItemState;
  // Listed by index, so the item's number is 101 plus the position: 102 is purchased, 108 is in an
  // event and 110 can be claimed.
  const DecoItemState states[] = {Purchasable, Purchased,   Purchasable, Purchasable, Purchasable,
                                  Purchasable, Purchasable, InMetaEvent, Purchasable, Claimable};
  // Counting down makes card 110 the first child of the root. The list given to AddItems is in
  // order nevertheless, because each card is inserted at its front.
  for (int i = 9; i >= 0; --i) {  // cards load in any order
    auto& view = card.MakeUnder(*store.DecoItemRoot());
    bool isMeta = i == 7 || i == 9;
    view.Setup({101 + i, "Decoration", currency, test.Sprite(DecoAddressableNames::GetItemIconKey(1, 101 + i)),
                states[i], isMeta});
    // The two items from events, 108 and 110, show a coupon where the others show a price.
    if (isMeta) {
      view.SetCoupon(Common::DecoItemMetaEventType::Puzzle, DecoCouponStatus::Live, "On now");
    } else {
      view.SetPrice(60);
    }
    cards.insert(cards.begin(), Self(&view));
  }
  store.AddItems(cards);
  store.Show().Forget();
  return store;
}

// The width is about 2.17, 1.33 and 1.78 times the height, so both a very wide and a nearly square
// screen are covered.
constexpr std::pair<const char*, Engine::vec2> kScreens[] = {
    {"wide", {2340, 1080}}, {"tablet", {2048, 1536}}, {"small", {1280, 720}}};

}  // namespace

TEST_CASE("the store's first card is also the first one for its lesson") {
  DecoWindows test;
  // The cards were created from 110 down to 101, so this only holds if AddItems puts the children
  // of the root in order too.
  CHECK(OpenStore(test).DecoItemRoot()->Children().front()->Get<DecoStoreItemView>()->Id() == 101);
}

TEST_CASE("the deco store and its popups fit every screen") {
  for (auto [name, size] : kScreens) {
    CAPTURE(name);
    // A new scene for each screen, so that no window of the previous size is left.
    DecoWindows test(size);
    auto suffix = std::string("_") + name;
    // Stays open behind the popups up to the exchange, since the prize popups need a node of it.
    auto& store = OpenStore(test);
    test.Save("store" + suffix);
    for (auto* part : {"_currencyMeterView", "_infoButton", "_closeButton", "_previewButton", "_timerView", "Gift_3"})
      CHECK(test.IsOnScreen(*test.Page->FindBelow(part)));

    auto& confirmation =
        test.Open<DecoStoreConfirmationPopupView>(DecoAddressableNames::GetDecoStoreConfirmationPopupKey(1));
    RunToEnd(test.Assets->LoadAsync<Engine::Node>(DecoAddressableNames::GetItemPreviewKey(1, 110)))
        .MakeUnder(*confirmation.ContentParent());
    confirmation.SetItemName("Fountain");
    confirmation.SetItemPrice(180);
    confirmation.Show().Forget();
    test.Save("confirmation" + suffix);
    CHECK(test.IsOnScreen(*confirmation.Owner().FindBelow("_buyButton")));
    // The same popup again, now with the event's text, whose two lines need more room.
    confirmation.SetMetaInfo("You can win this in an event that is on now.\nStory Puzzle");
    test.Save("coupon" + suffix);
    test.Close(confirmation);

    // Three windows with different keys share one view class, so the same setup and the same
    // button check fit them all.
    for (auto& key :
         {DecoAddressableNames::GetLowOnCurrencyPopupKey(1), std::string(DecoAddressableNames::DecoStoreInfoPopupKey),
          std::string(DecoAddressableNames::DecoStoreStarterKitPopupKey)}) {
      auto& popup = test.Open<DecoCurrencyPopupView>(key);
      popup.Setup(60, test.Sprite(DecoAddressableNames::GetDecoCurrencyIconKey(1)));
      popup.Show().Forget();
      test.Save(key + suffix);
      CHECK(test.IsOnScreen(*popup.Owner().FindBelow("_actionButton")));
      test.Close(popup);
    }
    auto& preview =
        test.Open<DecoStoreCollectionPreviewPopupView>(DecoAddressableNames::GetDecoStoreCollectionPreviewPopupKey(1));
    preview.Show().Forget();
    test.Save("preview" + suffix);
    test.Close(preview);

    for (auto* key : {DecoAddressableNames::DecoStorePrizeCollectionPopupKey,
                      DecoAddressableNames::DecoStoreFinalPrizeCollectionPopupKey}) {
      auto& prize = test.Open<DecoStorePrizeCollectionPopupView>(key);
      prize.RewardsView().SetRewardFormatConverter(std::make_shared<Formats>());
      // Gift_1 is a node of the store, which is why the store must not be closed before this loop.
      prize.Present(SomeRewards(), test.Page->FindBelow("Gift_1"), {}).Forget();
      // Together with the 12 steps in Save, 32 steps pass before the button is checked, as Present
      // runs on without being awaited.
      test.Step(20);
      test.Save(key + suffix);
      CHECK(test.IsOnScreen(*prize.Owner().FindBelow("_takeRewardButton")));
      test.Close(prize);
    }
    test.Close(store);
    auto& exchange = test.Open<DecoStoreExchangePopupView>(DecoAddressableNames::DecoExchangePopupKey);
    exchange.RewardsView().SetRewardFormatConverter(std::make_shared<Formats>());
    exchange.Setup(test.Sprite(DecoAddressableNames::GetDecoCurrencyIconKey(1)), 120);
    // The store is closed by now, so there is no gift to pass along.
    exchange.Present(SomeRewards(), nullptr, {}).Forget();
    test.Save("exchange_begins" + suffix);
    // The first picture is taken after 12 steps; with these 40 and the 12 of the next Save, the
    // second one follows at 64.
    test.Step(40);
    test.Save("exchange" + suffix);
    test.Close(exchange);
  }
}

TEST_CASE("without its service the store can be worked on with a fixed state, which sells its items") {
  DecoWindows test;
  auto mock = std::make_shared<DecoStoreMockNetworkModule>(test.In->Resolve<Common::IAssetProvider>());
  auto buy = [&](int decoId) { return RunToEnd(mock->Purchase(decoId, {})); };
  // Read once, before the purchase. The checks below see the new numbers through this same object,
  // so the mock has to change its state in place.
  auto state = RunToEnd(mock->GetState({})).Response;
  CHECK(buy(101).IsSuccess());
  CHECK(state->DecoCurrency == 70);
  CHECK(state->Progress.Current == 10);
  CHECK(state->PendingPrizes.size() == 1);
  CHECK(GetDecoItem(*state, 101)->State == DecoItemState::Purchased);
  // 101 was bought a moment ago. All three must be refused with 400, and the unchanged 70 below
  // shows that a refused purchase costs nothing.
  for (int decoId : {101, 108, 7}) CHECK(buy(decoId).HasServerError(400));
  CHECK(state->DecoCurrency == 70);
  CHECK(RunToEnd(mock->ClaimMilestone(0, {})).IsSuccess());
}
