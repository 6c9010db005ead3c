// Seconds: 120
#include "ecs/components/CardAddons.h"
#include "ecs/components/Obstacles.h"
#include "engine/ui/CanvasGroup.h"
#include "playfield/obstacles/ObstacleDeals.h"
#include "playfield/obstacles/presentation/LadderViewSystems.h"
#include "playfield/views/obstacles/BombView.h"
#include "playfield/views/obstacles/CodeBreakerView.h"
#include "playfield/views/obstacles/LadderViews.h"
#include "playfield/views/obstacles/RopeViews.h"
#include "playfield/views/obstacles/ValueChangerView.h"
#include "tests/BoosterScene.h"

using namespace Features::Playfield;
using namespace Data::Cards;
using Data::CodeBreaker::DirectionType;
using enum CardFaceType;
using CardSuitType::CLUBS, CardSuitType::DIAMONDS, CardSuitType::HEARTS, CardSuitType::SPADES;
using M = PlayFieldMatcher;

namespace {
// Runs a hand-made deal with real taps and then compares what the views show with the components
// on the entities. The tests below build a deal with Showcase or Piles, or a few cards of their
// own, and name cards by their index in Playfield, so the order of a deal's cards matters to them.
struct ObstacleScene : BoosterScene {
  using BoosterScene::BoosterScene;

  // The rules must accept the card within two frames of the tap, long before its flight ends. With
  // the default wait, the next move can therefore fall into the running animation.
  void Play(int index, double wait = 0) {
    Tap(NodeOf(Card(index)));
    Step(2);
    REQUIRE(Card(index).hasPlayedCard());
    Wait(wait);
  }

  void CheckObstaclesAtRest() {
    CheckViewsAtRest();
    auto& world = World();
    if (world.hasScrollPlayfieldPosition()) {
      // The board moves against the scroll position, hence the minus sign. A distance below 1
      // counts as arrived.
      REQUIRE(glm::distance(Engine::vec2(-Canvas->PlayfieldTransform().Position()),
                            world.scrollPlayfieldRecentPosition().Value) < 1);
    }
    for (auto& card : world.GetGroup(M::PlayfieldCard)) {
      CAPTURE(card.CreationIndex());
      // Alpha is compared with a bool: 1 while the bomb is there, 0 once it has gone, since the
      // view outlasts the component. This and the next check also cover played and hidden cards,
      // which are skipped only after them.
      if (card.hasBombView()) REQUIRE(card.bombView().BombView->CanvasGroup().Alpha() == card.hasBomb());
      if (card.hasValueChangerView())
        REQUIRE(card.valueChangerView().ValueChangerView->Owner().IsActive() == card.hasValueChanger());
      if (card.hasPlayedCard() || card.isHiddenCard()) continue;
      // A blocked card is pale only if it is face up or not tied to another. A tied card lying
      // face down keeps its full alpha.
      bool isPale = card.isUnplayableCard() && (card.isOpened() || !card.hasConnectedCardId());
      REQUIRE((card.cardView().View->CanvasGroup().Alpha() < 1) == isPale);
      if (card.hasRopePinView())
        REQUIRE(card.ropePinView().View->IsGreen() == (card.isOpened() && !card.isUnplayableCard()));
    }
    // A rope belongs to two cards, but it is the first of the pair whose playing hides it.
    for (auto& rope : world.GetGroup(M::RopeView)) {
      REQUIRE(rope.ropeView().View->IsHidden() == Card(rope.ropeCardIds().Value.first).hasPlayedCard());
    }
    for (auto& lock : world.GetGroup(M::CodeBreaker)) {
      auto& view = *lock.codeBreakerView().Value;
      // A lock has three looks: 0 when removed, 0.5 while it is blocked itself, and 1 when it is
      // the one to break. Only in the last case do its clouds show.
      REQUIRE(view.CanvasGroup().Alpha() == (lock.isHiddenCard() ? 0 : lock.isUnplayableCard() ? 0.5f : 1));
      REQUIRE(view.Clouds().CloudsCanvasGroup().Alpha() == (!lock.isHiddenCard() && !lock.isUnplayableCard()));
      auto slots = view.Owner().AllBelow<Views::CodeBreaker::LockDigitView>();
      auto& brokenBy = lock.codeBreakerElementBreakingCardsIds().Value;
      // An entry of -1 means that no card has broken this element yet, so its digit still shows.
      // The check relies on the slots lying in the tree in the same order as the elements.
      for (size_t i = 0; i < brokenBy.size(); ++i) REQUIRE(slots[i]->IsShown() == (brokenBy[i] == -1));
    }
    if (!world.isLadderLevel()) return;
    auto& counter = Canvas->LadderCounter();
    REQUIRE(counter.LadderFinish().IsActive() == (world.leftPagesOnLadderScroll().LeftPages == 1));
    // The text is compared only while the counter is active. On the last page the finish is
    // expected to show.
    if (counter.LadderCounter().IsActive())
      REQUIRE(counter.LadderCountText() == std::to_string(world.leftLaddersOnCurrentPage().LeftLadders));
  }
};

/// Every kind of card at once, and two locks.
Data::LevelPropertyBase Showcase() {
  // Indices that the tests use: 0 is the seven of hearts, 6 the six of hearts, 11 the ace beyond
  // the first lock, and 13 the five beyond the second. Card 2 carries a bomb with three moves.
  auto deal = MakeDeal({Card(SEVEN, HEARTS, {-860, -120}, 0.05f), Card(TWO, CLUBS, {-600, -120}, -0.05f),
                        WithBomb(3, Card(FOUR, SPADES, {-370, -120})),
                        WithChanger(CardChangerType::FACE_INC, Card(TEN, DIAMONDS, {-130, -120})),
                        With(CardAddonType::REFLECTION, MakeCard(NONE, {110, -120})),
                        With(CardAddonType::SURPRISE, Card(NINE, CLUBS, {-130, 390})), Card(SIX, HEARTS, {-10, 250}),
                        WithChanger(CardChangerType::FACE_DEC, Card(KING, SPADES, {-370, 300})),
                        Card(QUEEN, HEARTS, {-860, 390}), Card(JACK, CLUBS, {-860, 330}),
                        WithBomb(12, Card(SIX, DIAMONDS, {-610, 300})), Card(ACE, HEARTS, {530, 300}),
                        Card(THREE, CLUBS, {530, -120}), Card(FIVE, HEARTS, {900, 100})});
  Tie(deal, 0, 1);
  Tie(deal, 8, 10);
  deal.Playfield[1].RopeLengthFactor = deal.Playfield[10].RopeLengthFactor = 1.3f;
  // The locks stand at x = 320 and 720, between the columns at 110, 530 and 900. So cards 11 and
  // 12 wait for the first lock, and card 13 for the second too. The elements cover a full card, a
  // face alone, a colour alone, a suit alone, and a colour with a face.
  deal.CodeBreakers = {
      {DirectionType::RIGHT,
       {320, 135},
       {{.CardSuit = HEARTS, .CardFace = SIX}, {.CardFace = TEN}, {.CardColor = CardSuitColorType::BLACK}}},
      {DirectionType::RIGHT,
       {720, 135},
       {{.CardSuit = CLUBS}, {.CardColor = CardSuitColorType::RED, .CardFace = ACE}}}};
  return deal;
}

// Plain sets the piles 215 apart, from -860 to 860. The two sideways forms use 400, so the last
// pile lies at 2340 or -2340 and the board must scroll. Tall has three columns and three rows,
// 1190 apart.
enum class Form { Plain, ToTheRight, ToTheLeft, Tall };

/// Nine piles of two, most of which fit on each other.
Data::LevelPropertyBase Piles(Form form, IRandom& random) {
  // Card indices are 2 * pile + row, because each pile pushes its two cards in a row; the ties and
  // locks below count on that. Only the faces four to six occur, around the fives that fill up the
  // stack.
  auto deal = MakeDeal({});
  deal.Stack.resize(40, MakeCard(FIVE));
  float side = form == Form::ToTheLeft ? -1 : 1;
  for (int pile = 0; pile < 9; ++pile) {
    Engine::vec2 foot(side * float(pile * (form == Form::Plain ? 215 : 400) - 860), 150);
    if (form == Form::Tall) foot = {pile % 3 * 450 - 500, pile / 3 * 1190 + 150};
    for (int row = 0; row < 2; ++row) {
      auto card = Card(CardFaceType(int(FOUR) + random.Next(0, 3)), CardSuitType(random.Next(0, 4)),
                       foot - Engine::vec2(0, row * 120));
      // The upper bound of Next is exclusive. Piles 0, 1 and 3 draw from 0 to 3 and can get only a
      // bomb, a changer or nothing; the others draw up to 7 and may also become a mirror or, in
      // row 0, a surprise.
      int kind = pile < 4 && pile != 2 ? random.Next(0, 4) : random.Next(0, 8);
      if (kind == 0) card = WithBomb(90, card);
      if (kind == 1) card = WithChanger(CardChangerType(random.Next(1, 3)), card);
      if (kind == 4) card = With(CardAddonType::REFLECTION, card);
      if (kind == 5 && row == 0) card = With(CardAddonType::SURPRISE, card);
      deal.Playfield.push_back(card);
    }
  }
  // Bombs start at 90 moves, here and under surprise cards, while a game lasts at most 70 turns,
  // so none runs out and ends the level early.
  deal.SurpriseCards = {.MinBombMoves = 90, .MaxBombMoves = 90};
  Tie(deal, 1, 2);
  if (form != Form::Tall) {
    auto closed = side > 0 ? DirectionType::RIGHT : DirectionType::LEFT;
    // The middle between the first cards of a pile and the next. In the plain form piles 3 and 4
    // stand at -215 and 0, which puts the first lock at -107.5.
    auto between = [&](size_t pile) {
      return (deal.Playfield[2 * pile].Position + deal.Playfield[2 * pile + 2].Position) / 2.f;
    };
    deal.CodeBreakers = {{closed, between(3), {{}, {}, {}}}, {closed, between(5), {{}}}};
  }
  return deal;
}
}  // namespace

// Plays random touches on six boards, at intervals too short for many animations to finish, and
// compares views and components every tenth turn and at the end.
TEST_CASE("however fast moves and undos follow each other, obstacles end up showing what the rules say") {
  int seed = 0, played = 0;
  for (auto form : {Form::Plain, Form::Plain, Form::ToTheRight, Form::ToTheLeft, Form::Tall, Form::Tall}) {
    CAPTURE(++seed);
    Random random(seed);
    ObstacleScene level(Piles(form, random));
    auto& world = level.World();
    // Cards held by ropes are included on purpose: touches that the rules refuse must not upset
    // the views either.
    auto touchable = world.GetGroup(M::AnyOf(M::AvailableToPlay, M::ReflectionCard, M::UnplayableCardByRopes)
                                        .AllOf(M::Opened)
                                        .NoneOf(M::WildCard, M::OutOfViewport));
    auto left = world.GetGroup(M::AllOf(M::PlayfieldCard).NoneOf(M::PlayedCard, M::HiddenCard));
    // Stops at two cards or fewer instead of playing on to a cleared board.
    for (int turn = 1; turn <= 70 && left.Count() > 2; ++turn) {
      CAPTURE(turn);
      std::vector<PlayFieldEntity*> cards;
      for (auto& card : touchable) cards.push_back(&card);
      // Of ten values, 0 and 1 undo, 2 to 8 touch a random card, and 9 plays a wild card. With
      // nothing to touch, 2 to 8 come here as well: odd ones play a wild card, even ones draw from
      // the stack.
      int choice = random.Next(0, 10);
      if (choice < 2) {
        level.TapUndo();
      } else if (!cards.empty() && choice < 9) {
        level.Tap(level.NodeOf(*cards[size_t(random.Next(0, int(cards.size())))]));
      } else {
        choice % 2 ? level.TapWild() : level.TapStack();
      }
      // Between 2 and 59 frames, so the next touch may meet an animation at its start, midway or
      // after its end.
      level.Step(random.Next(2, 60));
      if (turn % 10 == 0) level.CheckObstaclesAtRest();
    }
    level.CheckObstaclesAtRest();
    played += 18 - left.Count();
  }
  // Six boards of 18 cards make 108. The bound shows that the random touches really play cards and
  // the checks see more than untouched boards.
  CHECK(played > 60);
}

TEST_CASE(
    "a touched mirror keeps the tray's value as a move of its own, and under a wild card it takes one by itself") {
  auto mirror = [](float x) { return With(CardAddonType::REFLECTION, MakeCard(NONE, {x, 0})); };
  ObstacleScene level(MakeDeal({mirror(-400), mirror(400)}));
  auto& card = level.Card(0);
  level.Tap(level.NodeOf(card));
  level.Step(2);
  // The mirror has taken the five from the tray at once but hasn't set off for it: keeping the
  // value is a move of its own, which the undo below takes back alone.
  CHECK(!card.hasCardAnimationType());
  CHECK(card.classicCard().CardFace == FIVE);
  level.Wait(0.5);
  level.TapUndo();
  level.Wait(0.5);
  CHECK(card.isReflectionCardVisible());
  CHECK(!card.hasClassicCard());

  level.TapWild();
  level.Wait(1.5);
  // Under a wild card both mirrors become playable without a touch, and one undo turns both back
  // into mirrors of the five.
  CHECK(level.World().GetGroup(M::AvailableToPlay).Count() == 2);
  level.TapUndo();
  level.Wait(1);
  CHECK(level.World().GetGroup(M::ReflectionCard).Count() == 2);
  CHECK(card.reflectionCard().CardFace == FIVE);
}

TEST_CASE("a ladder climbs only when the page's last ladder has reached the counter and the counter has left") {
  ObstacleScene level(
      MakeDeal({Card(SIX, CLUBS, {-300, 0}), Card(SEVEN, HEARTS, {300, 0}), Card(EIGHT, CLUBS, {0, 1190})}));
  auto& counter = level.Canvas->LadderCounter();
  level.Play(0, 0.3);
  level.Play(1, 0.3);
  // The text follows the flying ladders, not the moves: two cards are played but it still reads 2,
  // and falls to 1 only after another 0.65 seconds.
  CHECK(counter.LadderCountText() == "2");
  level.Wait(0.65);
  CHECK(counter.LadderCountText() == "1");
  auto hasLeft = Extensions::PlayFieldLadderCounterExtensions::WaitStateEndBeforeStart(
      Self(&level.World()), Data::Ladder::LadderCounterState::MoveOut, {});
  // Stops at the very frame in which the counter has moved out, to catch the moment when it stands
  // at 300 and the board hasn't begun to scroll. The limit of 120 frames keeps a lost state from
  // hanging the test.
  for (int frames = 0; !hasLeft.IsDone(); level.Step()) REQUIRE(++frames < 120);
  CHECK(counter.LadderAnimWrapper().Position().y == 300);
  CHECK(level.Canvas->PlayfieldTransform().Position().y > -10);
  CHECK(level.World().isDisallowPlayerInput());
  level.CheckObstaclesAtRest();
  level.Play(2);
}

TEST_CASE("a card that plays itself neither stops a large board nor is left behind by it") {
  struct Case {
    CardExtraType Is;
    Engine::vec2 Place, Next;  // of that card, and of the one beyond the window
  };
  using enum CardExtraType;
  int number = 0;
  // In the first four cases the special card lies by the six that is played, with the next card to
  // the right or above the window. In the last one both the special card and the next lie above.
  for (auto [is, place, next] : {Case{WILD, {-800, 100}, {1400, 0}},
                                 {ADD_CARDS, {-800, 100}, {1400, 0}},
                                 {WILD, {-800, 100}, {0, 1190}},
                                 {ADD_CARDS, {-800, 100}, {0, 1190}},
                                 {ADD_CARDS, {400, 1190}, {0, 1190}}}) {
    for (bool isFaceUp : {false, true}) {
      ++number;
      CAPTURE(number);
      auto special = MakeCard(CardFaceType::NONE, place);
      special.ExtraType = is;
      special.NumberOfCardsToAdd = 1;
      special.ShowFront = isFaceUp;
      auto deal = MakeDeal({special, MakeCard(SIX, {-800, 0}), MakeCard(SEVEN, next)});
      deal.CodeBreakers = {{DirectionType::NONE, {0, 0}, {{}}}};  // with a lock, a moment without a free card counts
      ObstacleScene level(deal);
      level.Play(1);
      level.CheckViewsAtRest();
      CHECK(!level.Card(0).isPresentVisuallyOnPlayfield());
      CHECK(level.Card(2).isAvailableToPlay());
    }
  }
}

TEST_CASE("a lock that a power-up removes flies off, and the next one takes over") {
  ObstacleScene level(Showcase());
  auto& lock = *level.World().GetGroup(M::CodeBreaker).First();
  // These two components stand for the power-up: one takes the lock out of the rules, the other
  // asks for its flight.
  lock.isHiddenCard(true);
  lock.isRequiredPlayRemoveCodeBreakerAnimation(true);
  level.Wait(2.2);
  auto& view = *lock.codeBreakerView().Value;
  CHECK(!lock.isPresentVisuallyOnPlayfield());
  CHECK(view.CodeBreakerLayoutTransform().WorldPosition().x > level.Canvas->Owner().Size().x / 2);
  CHECK(view.CanvasGroup().Alpha() == 0);
  // Card 11 lies between the locks and is freed; card 13 still waits behind the second.
  CHECK(level.Card(11).cardView().View->CanvasGroup().Alpha() == 1);
  CHECK(level.Card(13).cardView().View->CanvasGroup().Alpha() < 1);
}

TEST_CASE("obstacles are pictured") {
  for (auto size : {Engine::vec2(2340, 1080), {2048, 1536}, {1280, 720}}) {
    auto ending = "_" + std::to_string(int(size.x));
    {
      ObstacleScene level(Showcase(), size);
      level.CheckObstaclesAtRest();
      level.Write("obstacles" + ending);
      // The waits are chosen to catch animations midway. The moves also count down the bomb on
      // card 2: the six, the seven and the draw use up its three moves, so it has gone off by the
      // last picture.
      level.Play(6, 0.45);
      level.Write("obstacles_key" + ending);
      level.Wait(1);
      level.Play(0, 0.6);
      level.Write("obstacles_rope" + ending);
      level.Wait(2);
      level.TapStack();
      level.Wait(0.6);
      CHECK(level.World().isBombFinish());
      level.Write("obstacles_bomb" + ending);
    }
    for (auto [name, form] : {std::pair("wide", Form::ToTheLeft), {"tall", Form::Tall}}) {
      // A new generator with the same seed for each picture gives every screen size the same deal.
      Random random(1);
      ObstacleScene level(Piles(form, random), size);
      level.Write("obstacles_" + std::string(name) + ending);
    }
  }
}
