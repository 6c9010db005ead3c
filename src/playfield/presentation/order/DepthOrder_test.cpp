#include <doctest/doctest.h>

#include "ecs/ContextsExtensions.h"
#include "ecs/components/Boosters.h"
#include "ecs/components/CardAddons.h"
#include "ecs/components/CardViews.h"
#include "ecs/components/Cards.h"
#include "ecs/components/Infrastructure.h"
#include "playfield/data/PlayfieldStates.h"
#include "playfield/presentation/order/DepthOrderSystems.h"

using namespace Features::Playfield;
using Data::Cards::CardAnimationType;

namespace {
struct OrderedStage {
  Ref<PlayFieldContext> World = std::make_shared<PlayFieldContext>();
  Ref<Views::PlayfieldDepthOrderSystem> Board = std::make_shared<Views::PlayfieldDepthOrderSystem>(World);
  Ref<Views::TrayDepthOrderSystem> Tray = std::make_shared<Views::TrayDepthOrderSystem>(World);
  Ref<Views::StackDepthOrderSystem> Stack = std::make_shared<Views::StackDepthOrderSystem>(World);
  OrderedStage() {
    using ::Ecs::Components::Infrastructure::IdComponent;
    World->AddIndex(PlayFieldMatcher::Id,
                    Common::Ecs::MakeIndex<&IdComponent::Id>(Common::Ecs::EntityIndex::Keys::Unique));
  }
  void Tick() {
    Board->ReactiveSystemBase::Execute();
    Tray->ReactiveSystemBase::Execute();
    Stack->ReactiveSystemBase::Execute();
  }
};
}  // namespace

TEST_CASE("what moves on the board lies above what rests") {
  struct Row {
    CardAnimationType Type;
    int Depth, DepthWithCardsToAdd;
  };
  for (auto [type, depth, withCards] : {Row{CardAnimationType::ShowFront, 1140, 1140},
                                        {CardAnimationType::Shaking, 6140, 6140},
                                        {CardAnimationType::RopeShaking, 1140, 1140},
                                        {CardAnimationType::DealToPlayfield, 11140, 11140},
                                        {CardAnimationType::AddNCard, 11140, 10000}}) {
    CAPTURE(int(type));
    OrderedStage stage;
    for (bool addsCards : {false, true}) {
      auto& card = stage.World->CreateEntity();
      card.isPlayfieldCard(true);
      card.AddCardSortingOrder(7);
      if (addsCards) card.AddAddNCard(3);
      stage.Tick();
      CHECK(card.depthOrder().Value == 1140);
      card.AddCardAnimationType(type);
      stage.Tick();
      CHECK(card.depthOrder().Value == (addsCards ? withCards : depth));
      card.RemoveCardAnimationType();
      stage.Tick();
      CHECK(card.depthOrder().Value == 1140);
    }
  }
}

TEST_CASE("the tray lies in the order of play; the card that comes flies above it") {
  OrderedStage stage;
  std::vector<PlayFieldEntity*> cards;
  for (auto [stack, order] : {std::pair(2, 0), {0, 1}, {0, 0}}) {
    auto& card = stage.World->CreateEntity();
    card.AddPlayedCard(stack, order);
    card.isCardFrontShowed(true);
    cards.push_back(&card);
  }
  cards[0]->isTrayCard(true);
  cards[0]->AddCardAnimationType(CardAnimationType::PlayfieldToTray);
  stage.Tick();
  CHECK(cards[2]->depthOrder().Value == 7000);
  CHECK(cards[1]->depthOrder().Value == 7020);
  CHECK(cards[0]->depthOrder().Value == 17040);
}

TEST_CASE("the stack rises with each card drawn; extra cards follow the one they go back into, if it is there") {
  OrderedStage stage;
  stage.World->SetMaxVisibleStackCards(20);
  std::vector<PlayFieldEntity*> cards;
  for (int order = 0; order < 4; ++order) {
    cards.push_back(&stage.World->CreateEntity());
    cards.back()->AddStackCard(order);
  }
  cards[0]->AddPlayedCard(0, 0);
  stage.Tick();
  CHECK(cards[1]->depthOrder().Value == 10600);
  CHECK(cards[3]->depthOrder().Value == 10520);

  cards[3]->AddExtraStackCard(99, 1);  // there is no such card any more
  cards[3]->AddUndoMove(glm::vec3(0));
  cards[1]->AddPlayedCard(1, 0);
  cards[1]->AddCardAnimationType(CardAnimationType::StackToTray);
  stage.Tick();
  CHECK(cards[2]->depthOrder().Value == 10600);
  CHECK(cards[3]->depthOrder().Value == 10520);
}
