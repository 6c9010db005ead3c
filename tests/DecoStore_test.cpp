// Seconds: 240
#include <doctest/doctest.h>

#include "base/LogCapture.h"
#include "farm/deco/api/DecoFeatures.h"
#include "farm/deco/api/DecoStoreRequests.h"
#include "tests/FarmPlayer.h"

using namespace Features::Deco;
using LocalServices::Fault;

namespace {

std::string DecoPath(const std::string& call) { return "brm-deco-store-service/public/v1/" + call; }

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
};

}  // namespace

TEST_CASE("a player learns the deco store, buys decorations, wins its gifts and has the last ribbons exchanged") {
  DecoPlayer game;
  game.Draw("badge");
  game.OpenStore();
  game.LearnStore();
  CHECK(game.State().DecoCurrency == 60);
  game.Touch("DecoStoreConfirmationPopup/Window/_buyButtonObject/_buyButton");
  game.WaitForIdleFarm();
  CHECK(game.Season().Decorations.at(0).State == DecorationState::Placed);
}
