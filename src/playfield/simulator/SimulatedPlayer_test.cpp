/*
 * Drives the simulated player one tick at a time over cards laid out by hand and checks what it
 * taps, requests or marks. The fixture starts the session feature's systems and two that hand out
 * ids, so nothing takes a tapped card off the board and a test can let the player think again over
 * the same cards. A test opens cards first and then calls Think, which ticks once and returns the
 * tapped cards. Two subscriptions fill Considered with the cards of the priority stage and Best
 * with those left for the final draw, so a test can tell which stage dropped a card.
 */
#include <doctest/doctest.h>

#include "ecs/components/CardAddons.h"
#include "ecs/components/Obstacles.h"
#include "framework/systems/InfrastructureSystems.h"
#include "playfield/core/LevelFixture.h"
#include "playfield/data/SpecialCards.h"
#include "playfield/simulator/BestCardSystems.h"
#include "playfield/simulator/SimulatorInstaller.h"
#include "playfield/simulator/SimulatorPlayfieldSystems.h"

using namespace Features::Playfield;
using namespace Simulator;
using namespace Simulator::Systems::PlayCard;
using enum Data::Cards::CardFaceType;
using Data::Cards::CardFaceType;
using Data::Cards::CardSuitColorType;
using Data::Cards::CardSuitType;
using Cards = std::vector<PlayFieldEntity*>;

namespace {
/// The player alone, before cards that lie as the test says: no rules run.
struct Thinking : LevelFixture {
  // The installer only promises a strategy, so the fixture binds one itself before the systems
  // start.
  explicit Thinking(SimulatorStrategy strategy = SimulatorStrategy::Base) : LevelFixture({}) {
    Installers::InstallPlayfieldSimulator(*Services);
    Services->Bind(std::make_shared<SimulatorStrategy>(strategy));
    // The id systems stand before the player's, since a nut names its squirrel by entity id.
    std::vector types{Common::Ecs::GetSystemType<Common::Ecs::Systems::EntityIndexController>(),
                      Common::Ecs::GetSystemType<Common::Ecs::Systems::InitializeIdSystem>()};
    for (auto type : SimulatorSessionFeature().GetSystemsTypes()) types.push_back(type);
    Start({}, types);
    // Both callbacks store pointers to the cards and capture this. The subscriptions sit in a
    // member declared after the two lists, so they are destroyed before the lists that the
    // callbacks write to.
    _subscriptions.push_back(System<Priority::PlayFirstPriorityCardSystem>().OnAfterUpdatePriorityCardsGroup.Subscribe(
        [this](const PlayFieldGroup& group) {
          for (auto& card : group) Considered.push_back(&card);
        }));
    _subscriptions.push_back(System<BestFromPriority::PlayRandomFromBestCardsSystem>().OnBeforeGroupCleanUp.Subscribe(
        [this](const Cards& best) { Best = best; }));
    Tray().AddPlayedCard(0, 0);
  }
  // Makes the tray entity on the first call and reuses it afterwards. Every call sets the card
  // anew, so a call without a face turns the tray back into a five of clubs, on which a six or a
  // four fits.
  PlayFieldEntity& Tray(CardFaceType face = FIVE) {
    if (!World().isTrayCard()) World().isTrayCard(true);
    auto& tray = *World().trayCardEntity();
    tray.ReplaceClassicCard(face, CardSuitType::CLUBS);
    return tray;
  }
  // A greater depth means a higher card. With isAvailable false the card is open but can't be
  // tapped yet, though the player may still count it when looking ahead.
  PlayFieldEntity& Open(CardFaceType face, int depth, bool isAvailable = true) {
    auto& card = World().CreateEntity();
    card.isPlayfieldCard(true);
    card.isOpened(true);
    card.isAvailableToPlay(isAvailable);
    card.AddClassicCard(face, CardSuitType::CLUBS);
    card.AddTreeDepth(depth);
    return card;
  }
  /// What the player does next, with nothing left of its last thought.
  Cards Think() {
    // Considered is only appended to by its callback, and old taps would be returned again, so
    // both must be cleared before the tick. The group of taps is fetched once and read again
    // afterwards, as it follows the world.
    Considered.clear();
    Best.clear();
    auto tapped = World().GetGroup(PlayFieldMatcher::Tap);
    for (auto& card : tapped) card.isTap(false);
    Tick();
    Cards found;
    for (auto& card : tapped) found.push_back(&card);
    return found;
  }
  Cards Considered, Best;

 private:
  std::vector<Subscription> _subscriptions;
};
}  // namespace

// On the tray's five both cards fit and both lie at depth 2, so only the run decides: the seven
// can follow the six, while nothing on the board follows the four. The seven counts although it
// isn't available.
TEST_CASE("the player looks ahead and begins the longer run") {
  Thinking player(SimulatorStrategy::Benchmark);
  auto& six = player.Open(SIX, 2);
  player.Open(FOUR, 2);
  player.Open(SEVEN, 0, false);
  CHECK(player.Think() == Cards{&six});
  CHECK(player.Best == Cards{&six});
}

// Base lets cards lie up to 2 lower, so the sixes at 3 and 4 both stay among the best. The draw
// then leaves out the one at 4, and only the one at 3 remains. Twenty rounds are played because
// the draw is random.
TEST_CASE("of several best cards one of the deepest is never drawn") {
  Thinking player;
  auto& lower = player.Open(SIX, 3);
  player.Open(SIX, 4);
  for (int i = 0; i < 20; ++i) CHECK(player.Think() == Cards{&lower});
}

TEST_CASE("the higher cards are preferred as far as the strategy says") {
  // The highest card lies at 4. A depth of 0 keeps only that one, 1 adds the card at 3, and 5 also
  // reaches the card at 1. However many are best, one is tapped.
  for (auto [depth, best] : {std::pair(0, 1), {1, 2}, {5, 3}}) {
    Thinking player({SimulatorIntelligenceTypes::ONLY_DEPTH, 0, depth});
    for (int height : {4, 3, 1}) player.Open(SIX, height);
    CHECK(player.Think().size() == 1);
    CHECK(int(player.Best.size()) == best);
  }
}

// Neither six leads to a longer run than the other. ONLY_STREAKS ignores height and keeps both;
// STREAKS_THEN_DEPTH with a depth of 0 drops the six at 1, which lies 2 below the other.
TEST_CASE("equal faces are best together: at any height, or only side by side") {
  for (auto [type, best] :
       {std::pair(SimulatorIntelligenceTypes::ONLY_STREAKS, 2), {SimulatorIntelligenceTypes::STREAKS_THEN_DEPTH, 1}}) {
    Thinking player({type, 2, 0});
    player.Open(SIX, 3);
    player.Open(SIX, 1);
    player.Think();
    CHECK(int(player.Best.size()) == best);
  }
}

// All cards here are clubs, so the colour component decides and not the suit. The second six is
// given no colour and still passes; only the black one is dropped. The depth of 9 keeps height out
// of it.
TEST_CASE("a strategy may keep to the tray card's colour") {
  Thinking player({SimulatorIntelligenceTypes::ONLY_DEPTH, 0, 9, true});
  player.Tray().ReplaceCardSuitColor(CardSuitColorType::RED);
  auto& red = player.Open(SIX, 0);
  auto& wild = player.Open(SIX, 0);
  player.Open(SIX, 0).ReplaceCardSuitColor(CardSuitColorType::BLACK);
  red.ReplaceCardSuitColor(CardSuitColorType::RED);
  player.Think();
  CHECK(player.Best == Cards{&red, &wild});
}

TEST_CASE("every kind of player makes its move") {
  using enum SimulatorIntelligenceTypes;
  struct Row {
    SimulatorIntelligenceTypes Type;
    bool Moves;
  };
  // A lone card is tapped by each of these types. Once there are three to choose from,
  // DEPTH_THEN_STREAKS taps none, which its false records.
  for (auto [type, moves] : {Row{DEFAULT, true}, Row{RANDOM_PLAYABLE, true}, Row{ONLY_DEPTH, true},
                             Row{ONLY_STREAKS, true}, Row{STREAKS_THEN_DEPTH, true}, Row{DEPTH_THEN_STREAKS, false}}) {
    CAPTURE(ToText(type));
    Thinking player({type, 2, 2});
    auto& first = player.Open(SIX, 0);
    CHECK(player.Think() == Cards{&first});
    player.Open(SIX, 0);
    player.Open(FOUR, 0);
    CHECK(player.Think().size() == size_t(moves));
    // This flag stops the player before it gathers candidates, so Considered stays empty as well.
    player.World().isDisallowPlayerStepByLogic(true);
    CHECK(player.Think().empty());
    CHECK(player.Considered.empty());
  }
}

// The stack card is first free to draw and then marked as played, which leaves neither a fitting
// card nor a draw. The request to draw is taken back by hand, because no rule answers it here.
TEST_CASE("without a card that fits the player draws, and without a draw it is stuck") {
  Thinking player;
  auto& stack = player.World().CreateEntity();
  stack.AddStackCard(1);
  player.Think();
  CHECK(player.World().isRequiredNextStackCard());
  CHECK(!player.World().isNoPlayableCards());
  player.World().isRequiredNextStackCard(false);
  stack.AddPlayedCard(1, 0);
  player.Think();
  CHECK(!player.World().isRequiredNextStackCard());
  CHECK(player.World().isNoPlayableCards());
  auto& pulled = player.Open(SIX, 0, false);
  // A card that waits to be played by itself will still change the board, so the stuck flag is
  // taken down again.
  pulled.isRequestAutoplayCard(true);
  player.Think();
  CHECK(!player.World().isNoPlayableCards());
}

TEST_CASE("special cards speak before all others") {
  Thinking player;
  auto& plain = player.Open(SIX, 0);
  auto& squirrel = player.Open(NONE, 1, false);
  squirrel.isSquirrel(true);
  auto& nut = player.Open(SIX, 0);
  nut.isNut(true);
  // The nut points at its squirrel by id. With the squirrel at depth 1 the nut is an ordinary
  // candidate beside the plain six; at depth 2 it pushes the plain six out.
  nut.AddUnblockStep(squirrel.id().Id);
  player.Think();
  CHECK(player.Considered == Cards{&plain, &nut});  // it sits too low to matter
  squirrel.ReplaceTreeDepth(2);
  player.Think();
  CHECK(player.Considered == Cards{&nut});

  auto& lily = player.Open(SIX, 0);
  lily.isLily(true);
  player.Think();
  CHECK(player.Considered == Cards{&nut, &lily});
  // Of the three bombs the one with 5 moves isn't pressing. The two with 2 join the nut and the
  // lily, which makes four candidates.
  for (int moves : {5, 2, 2}) player.Open(SIX, 0).AddBomb(9, moves);
  player.Think();
  CHECK(player.Considered.size() == 4);
  CHECK(player.Best.size() == 2);  // the bombs
}

TEST_CASE("codes are broken first, and value changers wait") {
  Thinking player;
  auto& plain = player.Open(SIX, 0);
  plain.isNormalCard(true);
  auto& changer = player.Open(SIX, 0);
  changer.AddValueChanger(Data::Cards::CardChangerType::FACE_INC);
  auto& codeBreaker = player.World().CreateEntity();
  codeBreaker.AddCodeBreaker(Data::CodeBreaker::DirectionType::LEFT);
  Data::Cards::CardValue four;
  four.CardFace = FOUR;
  codeBreaker.AddCodeBreakerValues(std::make_shared<const std::vector<Data::Cards::CardValue>>(1, four));
  // The ids run parallel to the wanted values, one for each element. Here -1 stands for an element
  // that no card has broken; once it holds 7 the four is no longer urgent and competes with the
  // plain six.
  codeBreaker.AddCodeBreakerElementBreakingCardsIds(std::vector{-1});
  player.Think();
  CHECK(player.Considered == Cards{&plain});
  auto& breaking = player.Open(FOUR, 0);
  player.Think();
  CHECK(player.Considered == Cards{&breaking});
  codeBreaker.codeBreakerElementBreakingCardsIds().Value[0] = 7;
  player.Think();
  CHECK(player.Considered == Cards{&plain, &breaking});
}

TEST_CASE("on a board that scrolls the player begins at the end that is left first") {
  // Only the low six moves between the rounds. At 2.05 it lies almost level with the six at 2 and
  // is considered; at 5 it is too far off and the count falls to 2. When scrolling has ended,
  // position no longer matters and all three count.
  for (auto [x, isConsidered] : {std::pair(5.f, false), {2.05f, true}}) {
    Thinking player;
    player.World().isScrollLevel(true);
    player.World().ReplaceScrollDirection(1);
    auto& low = player.Open(SIX, 0);
    low.AddCardPosition(glm::vec2(x, 0));
    player.Open(SIX, 2).AddCardPosition(glm::vec2(2, 0));
    player.Open(FOUR, 1).AddCardPosition(glm::vec2(9, 0));
    player.Think();
    CHECK(player.Considered.size() == (isConsidered ? 3 : 2));
    player.World().isScrollEnded(true);
    player.Think();
    CHECK(player.Considered.size() == 3);
  }
}

TEST_CASE("an open reflection becomes the tray card for good") {
  Thinking player;
  player.Tray(NINE);
  auto& reflection = player.Open(NONE, 0, false);
  // Open gives every card a face, so it must go before the card can act as a reflection without a
  // value. The second tick, with a two on the tray, shows that the nine stays.
  reflection.RemoveClassicCard();
  reflection.AddReflectionCard(NONE, CardSuitType::NONE);
  player.Think();
  player.Tray(TWO);
  player.Think();
  CHECK(reflection.classicCard().CardFace == NINE);
  CHECK(!reflection.hasReflectionCard());
}

TEST_CASE("under a wild card a reflection gets a value only when nothing else can be played") {
  Thinking player;
  player.Tray().RemoveClassicCard();
  // A wild tray card has no face to copy. The entity is reached directly, since another call of
  // Tray would give it a five again.
  player.World().trayCardEntity()->isWildCard(true);
  auto& other = player.Open(TWO, 0);
  auto& reflection = player.Open(NONE, 0, false);
  reflection.RemoveClassicCard();
  reflection.AddReflectionCard(NONE, CardSuitType::NONE);
  player.Think();
  CHECK(reflection.hasReflectionCard());
  other.isAvailableToPlay(false);
  player.Think();
  CHECK(reflection.hasClassicCard());
}

// The king doesn't fit on a five and starts unavailable, yet the tick frees and taps it. Later
// changes are undone at once, without a tick, so the emulation answers the change itself. A card
// already played is left alone.
TEST_CASE("with wilds every free card fits and nothing is drawn") {
  auto strategy = SimulatorStrategy::Base;
  strategy.SimulateWithWilds = true;
  Thinking player(strategy);
  auto& far = player.Open(KING, 0, false);
  CHECK(player.Think() == Cards{&far});
  far.isAvailableToPlay(false);  // as the rules would find
  CHECK(far.isAvailableToPlay());
  player.World().isRequiredNextStackCard(true);
  CHECK(!player.World().isRequiredNextStackCard());
  far.AddPlayedCard(0, 1);
  far.isAvailableToPlay(false);
  CHECK(!far.isAvailableToPlay());
}
