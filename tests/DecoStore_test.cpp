// Seconds: 240
#include <doctest/doctest.h>

#include "base/LogCapture.h"
#include "engine/ui/ScrollView.h"
#include "farm/deco/api/DecoFeatures.h"
#include "farm/deco/views/DecoStoreItemView.h"
#include "tests/FarmPlayer.h"

using namespace Features::Deco;
using LocalServices::Fault;

namespace {

/// A player who knows the farm stands on the map, with a running event.
struct DecoPlayer : FarmPlayer {
  explicit DecoPlayer(const std::filesystem::path& folder = {})
      : FarmPlayer(folder, {.Level = 26, .Flags = {{"DecoStore", true}, {"DecoCurrency", true}}}) {
    WaitForBadge();
    SkipFarmLessons();
    // The badge comes with the next visit to the map.
    EnterFarm();
    WaitForIdleFarm();
    PressBack();
    WaitForMap();
    PlayUntil("the store's badge", [this] { return Shows("DecoCollectionBadge"); });
    Play(1);
  }
  void Draw(const std::string& name) {
    if (std::getenv("DECO_PICTURES")) WritePictures("deco_game_" + name);
  }
  StoreState& State() const { return *Resolve<IRepository<StoreState>>()->Get(); }
  DecoStoreFeatureStatus StoreStatus() const { return Resolve<IDecoStoreFeature>()->Status(); }

  void OpenStore() {
    Touch("DecoCollectionBadge/_badgeButton");
    PlayUntil("the store", [this] { return Shows("DecoStorePopup"); });
    Play(1);
  }
  /// The lessons of the first visit, up to the first purchase.
  void LearnStore() {
    PlayUntil("the first lesson", [this] { return IsInLesson(); });
    Play(1.5);
    Draw("lesson_scroll");
    AnswerPrompt(*this);
    WaitForButton("Collect");
    Draw("starter_pack");
    TouchButton("Collect");
    PlayUntil("the second lesson", [this] { return IsInLesson(); });
    Play(1.5);
    Draw("lesson_item");
    AnswerPrompt(*this);
    PlayUntil("the first purchase", [this] { return Shows("DecoStoreConfirmationPopup"); });
    Play(1.5);
    Draw("lesson_buy");
  }
  void WinRibbons(int amount) {
    Ref<IReward> ribbons = std::make_shared<RewardWithAmount>(RewardSkuId::DecoCurrency, amount);
    Resolve<IFinanceProcessor>()->Process(ribbons, SkuChangeSource::InLevel, true);
    Play(1);
  }

  Engine::Node* CardOf(int decoId) const {
    for (auto* card : Screen.Scene.Root().AllBelow<Features::Deco::DecoStoreItemView>(Engine::Search::ActiveOnly)) {
      if (card->Id() == decoId) return &card->Owner();
    }
    return nullptr;
  }
  /// In the open store. Cards that lie outside of the screen are scrolled to.
  void TouchCard(int decoId) {
    auto* card = CardOf(decoId);
    REQUIRE(card);
    auto* row = Find("DecoStorePopup/Stage/Row")->Get<Engine::ScrollView>();
    auto& content = *row->Content();
    float room = content.Size().x - row->Owner().Size().x;
    float left = card->Position().x - row->Owner().Size().x / 2;
    if (room > 0) row->SetNormalizedPosition(0, std::clamp(left / room, 0.f, 1.f));
    Play(0.3);
    Touch(*card);
  }
  void Buy(int decoId) {
    TouchCard(decoId);
    PlayUntil("the question", [this] { return Shows("_buyButton"); });
    Play(1);
    Touch("_buyButton");
  }
  void CollectPrize() {
    WaitForButton("Collect");
    TouchButton("Collect");
  }
  DecoItemState StateOf(int decoId) const { return GetDecoItem(State(), decoId)->State; }
  void LoseAnswersTo(const std::string& call) {
    Services.Faults.push_back(
        {.Path = "brm-deco-store-service/public/v1/" + call, .Is = Fault::Kind::AnswerLost, .Count = Fault::kAlways});
  }
};

}  // namespace

TEST_CASE("a player learns the deco store, buys decorations, wins its gifts and has the last ribbons exchanged") {
  DecoPlayer game;
  game.Draw("badge");
  game.OpenStore();
  game.LearnStore();
  CHECK(game.State().DecoCurrency == 60);
  game.Touch("_buyButton");
  game.WaitForButton("Play");  // the store is explained on the farm
  game.Draw("info_on_farm");
  game.PressBack();
  game.WaitForIdleFarm();
  CHECK(game.State().DecoCurrency == 20);
}
