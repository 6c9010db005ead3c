// Seconds: 40
#include "ecs/components/Boosters.h"
#include "ecs/components/Finish.h"
#include "playfield/boosters/BoosterFixture.h"
#include "playfield/boosters/Streaks.h"
#include "playfield/boosters/presentation/BoosterPresentation.h"
#include "playfield/core/LevelRewards.h"
#include "playfield/core/StackPlaces.h"
#include "playfield/data/PlayfieldConstants.h"
#include "playfield/views/boosters/ExtraWildCardHolderView.h"
#include "presentation/windows/UIView.h"
#include "presentation/windows/info/InfoViews.h"
#include "tests/LevelScene.h"

using namespace Features::Playfield;
using Data::Cards::CardExtraType;
using Data::Streaks::StreakType;
using enum CardFaceType;
using enum EcsFeatures::PlayfieldFeature;
using M = PlayFieldMatcher;

namespace {
struct BoosterScene : LevelScene {
  explicit BoosterScene(Data::LevelPropertyBase deal)
      : LevelScene(std::move(deal), {1280, 720}, {StreakFeature, UndoFeature, CornerWildCardFeature, AddNCardsFeature},
                   Install) {
    Drawing().DrawsEachFrame = false;
    WaitForIntro();
  }
  static void Install(Container& services) {
    using Common::IRepository;
    services.Bind(std::make_shared<OneRecord<Common::CropDataPart>>()).As<IRepository<Common::CropDataPart>>();
    services.Bind(std::make_shared<OneRecord<Common::WalletDataPart>>()).As<IRepository<Common::WalletDataPart>>();
    services.Bind<CardGenerator::PlayfieldCardGenerator>().As<CardGenerator::ICardGenerator>().Single();
    services.Unbind<Common::IFinanceProcessor>();
    auto purse = std::make_shared<CountedPurse>();
    purse->Granted[Common::RewardSkuId::Credits] = 1'000'000;
    services.Bind(purse).As<Common::IFinanceProcessor>();
    Installers::InstallBoosterPresentation(services);
  }
  void TapUndo() { Tap(Canvas->UndoPrice().Button().Owner()); }
  void TapWild() { Tap(Canvas->ExtraWildCardHolder().Owner()); }

  /// Once nothing moves any more, all that is seen is what the rules say.
  void CheckViewsAtRest() {
    auto& world = World();
    for (int quiet = 0, frames = 0; quiet < 70; Step()) {
      REQUIRE(++frames < 3000);
      bool isBusy = !world.GetGroup(M::CardAnimationType).IsEmpty() || world.hasStreakMeterState() ||
                    world.isDisallowPlayerInput();
      quiet = isBusy ? 0 : quiet + 1;
    }
    auto& stack = Canvas->StackTransform();
    for (auto& card : world.GetGroup(M::CardView)) {
      CAPTURE(card.CreationIndex());
      bool isSeen = !card.isHiddenCard() && (!card.hasPlayedCard() || card.isTrayCard());
      if (!card.hasPlayedCard() || isSeen) REQUIRE(NodeOf(card).IsActive() == isSeen);
      if (!isSeen) continue;
      auto place = Canvas->ExtraWildCardHolder().Owner().WorldPosition();
      if (card.isTrayCard()) {
        place = Canvas->TrayTransform().WorldPosition();
      } else if (card.isPlayfieldCard()) {
        place = Canvas->PlayfieldTransform().ToWorld({card.cardPosition().Position, 0});
      } else if (card.hasStackCard()) {
        int before = card.stackCard().Order - world.trayCardEntity()->playedCard().StackCardIndex - 1;
        place = stack.ToWorld(Extensions::GetCardPositionInStack(
            before, stack, Data::Constants::PlayfieldConstants::StackOffset, world.maxStackWidth().Value));
      }
      REQUIRE(glm::distance(NodeOf(card).WorldPosition(), place) < 1);
      bool isFaceUp = card.isTrayCard() || card.isOpened() || card.isAlwaysShowFront();
      REQUIRE(std::cos(card.cardView().View->VirtualRealAngle().y) == doctest::Approx(isFaceUp ? 1 : -1));
    }
    CHECK(Extensions::StreaksCountVisual(world) == Extensions::StreaksCount(world));
    CHECK(Extensions::StarPointsVisual(world) == Extensions::StarPoints(world));
    CHECK(Credits->Shown == Extensions::PlayedPlayfieldCardReward(world) + Extensions::StreakCreditsReward(world));
    CHECK(Canvas->UndoPrice().View().IsVisible() == !world.GetGroup(M::UndoStep).IsEmpty());
  }
};

/// Three rows of eight. In the lowest, which lies on top, sixes and sevens fit on each other.
Data::LevelPropertyBase Piles(std::vector<StreakType> streaks) {
  Data::LevelPropertyBase deal;
  for (int i = 0; i < 24; ++i) {
    deal.Playfield.push_back(Card(i % 2 ? SEVEN : SIX, i % 3 ? CardSuitType::CLUBS : CardSuitType::HEARTS,
                                  {i % 8 * 220 - 770, 300 - i / 8 * 110}));
  }
  deal.Stack.assign(7, Card(FIVE, CardSuitType::SPADES));
  auto& list = deal.Streaks.emplace_back().StreakList;
  for (auto type : streaks) list.emplace_back().StreakType = type;
  return deal;
}
void MakeSpecial(Data::Cards::CardProperty& card, CardExtraType type, int cards = 0) {
  card.CardFace = NONE;
  card.ExtraType = type;
  card.NumberOfCardsToAdd = cards;
}
}  // namespace

TEST_CASE("however fast moves and undos follow each other, the views end up where the rules are") {
  for (int seed = 1; seed <= 6; ++seed) {
    CAPTURE(seed);
    Random random(seed);
    auto deal = Piles({StreakType::CARD, StreakType::COINS_LARGE, StreakType::WILD});
    for (int i : {1, 9, 12, 4}) MakeSpecial(deal.Playfield[size_t(i)], CardExtraType::WILD);
    for (int i : {6, 14}) MakeSpecial(deal.Playfield[size_t(i)], CardExtraType::ADD_CARDS, random.Next(1, 6));
    BoosterScene level(deal);
    auto available = level.World().GetGroup(M::AllOf(M::AvailableToPlay).NoneOf(M::WildCard));
    for (int turn = 1; turn <= 90; ++turn) {
      CAPTURE(turn);
      std::vector<PlayFieldEntity*> cards;
      for (auto& card : available) cards.push_back(&card);
      int choice = random.Next(0, 12);
      if (choice < 4) {
        level.TapUndo();
      } else if (!cards.empty() && choice < 11) {
        level.Tap(level.NodeOf(*cards[size_t(random.Next(0, int(cards.size())))]));
      } else if (random.Next(0, 2)) {
        level.TapWild();
      } else {
        level.TapStack();
      }
      level.Step(random.Next(2, 30));
      if (turn % 30 == 0) level.CheckViewsAtRest();
    }
    CHECK(level.World().hasUsedUndoCount());
  }
}

TEST_CASE("a streak's card flies into the stack, and the meter goes on to the next reward") {
  auto deal = Piles({StreakType::CARD, StreakType::COINS_LARGE, StreakType::WILD});
  deal.Streaks[0].StreakList[1].BoneProperty = {{Data::Streaks::StreakBoneType::ON, 1}};
  BoosterScene level(deal);
  for (int i = 16; i < 21; ++i) {
    if (i == 19) level.Save("streak_filling");
    level.Tap(level.NodeOf(level.Card(i)));
    level.Wait(0.3);
  }
  level.Wait(0.5);
  level.Save("streak_completed");
  level.Wait(0.7);
  level.Save("streak_card_flying");
  level.CheckViewsAtRest();
  level.Save("streak_next");
  CHECK(level.World().GetGroup(M::AllOf(M::StreakCardRewardAddedCard, M::StackLayout)).Count() == 1);
}

TEST_CASE("a tap hurries an add-N card") {
  int frames[2] = {};
  for (bool isHurried : {false, true}) {
    auto deal = Piles({StreakType::WILD});
    MakeSpecial(deal.Playfield[10], CardExtraType::ADD_CARDS, 9);
    BoosterScene level(deal);
    level.Tap(level.NodeOf(level.Card(18)));
    level.Wait(0.5);
    REQUIRE(level.Card(10).isAddNCardAnimationProcess());
    if (isHurried) level.Tap(level.NodeOf(level.Card(23)));
    for (auto& count = frames[isHurried]; level.Card(10).isAddNCardAnimationProcess(); ++count) {
      if (!isHurried && count == 70) level.Save("add_n_card");
      level.Step();
    }
    level.CheckViewsAtRest();
  }
  CHECK(frames[true] < frames[false] / 2);
}
