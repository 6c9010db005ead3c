/*
 * Checks the entity worlds through their public calls: creating and destroying entities, groups,
 * handlers, collectors, indices, undo copies and reset. Each case builds a context of its own, so
 * numbering starts at 0 and the creation indices written in the checks are literal. The calls
 * change components on entities, and the checks then read what groups, indices or collectors made
 * of it. Many cases depend on the order of their steps, because places of destroyed entities are
 * reused and members keep an order; moving a line can change the expected lists.
 */
#include <doctest/doctest.h>

#include "base/Errors.h"
#include "ecs/Collector.h"
#include "ecs/ContextsExtensions.h"
#include "ecs/Input.h"
#include "ecs/components/Boosters.h"
#include "ecs/components/Cards.h"
#include "ecs/components/Finish.h"
#include "ecs/components/Infrastructure.h"
#include "ecs/components/Map.h"

using namespace Common::Ecs;
using M = PlayFieldMatcher;
using Features::Playfield::Data::Cards::CardFaceType;
using Features::Playfield::Data::Cards::CardSuitType;

namespace {
// Keeps the order of the walk, so a comparison with its result checks the order of the members and
// not just who belongs.
std::vector<int> IndicesOf(const PlayFieldEntities& entities) {
  std::vector<int> indices;
  for (auto& entity : entities) indices.push_back(entity.CreationIndex());
  return indices;
}

// Catches InvalidOperation alone; an exception of another type passes through and fails the test
// case.
std::string ErrorOf(const std::function<void()>& call) {
  try {
    call();
  } catch (const InvalidOperation& error) {
    return error.what();
  }
  return "";
}
}  // namespace

TEST_CASE("kinds have the numbers that their classes' names give them") {
  CHECK(PlayFieldComponentsLookup::TotalComponents == 358);
  CHECK(MapComponentsLookup::TotalComponents == 40);
  CHECK(InputComponentsLookup::TotalComponents == 1);
  // These neighbours fit an order that ignores case: FrogJumpsCount stands before FrogJumpTargets,
  // though by character code the capital T would come before the small s. CropsToHarvest and
  // CropView below show the same. A new kind shifts the numbers of those sorted after it.
  CHECK(M::FrogJumpsCount == 27);
  CHECK(M::FrogJumpTargets == 28);
  CHECK(M::ExtraCard == 96);
  CHECK(M::ExtraStackCard == 97);
  CHECK(M::WinStreakProgress == 357);
  CHECK(MapMatcher::CropsToHarvest == 15);
  CHECK(MapMatcher::CropView == 16);
  int undone = 0;
  for (auto& info : PlayFieldComponentsLookup::Infos) undone += info.IsUndone;
  CHECK(undone == 291);
}

TEST_CASE("a kind marked unique has an entity of its own") {
  MapContext map;
  // The first replace finds no entity and makes one; the second changes that same entity, so the
  // count stays 1. Setting, in contrast, refuses when the component is already there.
  map.ReplaceHarvestDuration(2.5f);
  map.ReplaceHarvestDuration(3.f);
  CHECK(map.Count() == 1);
  CHECK(map.harvestDuration().Duration == 3);
  CHECK(ErrorOf([&] { map.SetHarvestDuration(1.f); }) ==
        "Could not set HarvestDuration!\n"
        "Map already has an entity with Ecs.Components.Map.Crops.HarvestDurationComponent!\n"
        "You should check if the context already has a harvestDurationEntity before setting it or use "
        "context.ReplaceHarvestDuration().");

  map.isCurrentCrop(true);
  // Repeating the flag must not make a second entity: the count of 2 is the duration's entity and
  // the crop's.
  map.isCurrentCrop(true);
  CHECK(map.Count() == 2);
  map.currentCropEntity()->AddCropIndex(7);
  // Clearing the flag destroys its whole entity, so the CropIndex added to it goes too.
  map.isCurrentCrop(false);
  CHECK(map.Count() == 1);
  CHECK(map.GetGroup(MapMatcher::CropIndex).IsEmpty());

  // Setting the flag on entities directly goes past the context's rule of one entity per unique
  // kind. The duplicate is noticed when the context is asked for the single one.
  map.CreateEntity().isCurrentCrop(true);
  map.CreateEntity().isCurrentCrop(true);
  CHECK(ErrorOf([&] { map.isCurrentCrop(); }) == "Map has several entities with CurrentCrop.");
  map.RemoveHarvestDuration();
  CHECK(ErrorOf([&] { map.harvestDuration(); }) == "Map has no entity with HarvestDuration.");
}

TEST_CASE("an entity refuses what does not fit its state") {
  PlayFieldContext context;
  auto& card = context.CreateEntity();
  card.AddStackCard(3);
  CHECK(ErrorOf([&] { card.AddStackCard(4); }) == "Cannot add StackCard to entity 0 of PlayField: it has one.");
  CHECK(card.stackCard().Order == 3);
  CHECK(ErrorOf([&] { card.testId(); }) == "No TestId on entity 0 of PlayField.");
  CHECK(ErrorOf([&] { card.RemoveTestId(); }) == "No TestId on entity 0 of PlayField.");
  // Without this reference the place could go to a new entity, and the checks below would ask that
  // one instead of the destroyed card.
  EntityRef<PlayFieldEntity> held(card);
  context.Destroy(card);
  CHECK(!card.hasStackCard());
  // It has to be true here: SetFlag returns early when the flag already has the wanted value,
  // before it checks whether the entity is enabled.
  CHECK(ErrorOf([&] { card.isOpened(true); }) == "Cannot add Opened to entity 0 of PlayField: it is destroyed.");
  CHECK(ErrorOf([&] { card.ReplaceStackCard(1); }) ==
        "Cannot add StackCard to entity 0 of PlayField: it is destroyed.");
  CHECK(ErrorOf([&] { context.Destroy(card); }) == "entity 0 of PlayField is destroyed already.");
}

TEST_CASE("a group may change while it is walked") {
  PlayFieldContext context;
  auto opened = context.GetGroup(M::Opened);
  std::vector<PlayFieldEntity*> cards;
  for (int i = 0; i < 6; ++i) {
    cards.push_back(&context.CreateEntity());
    cards.back()->isOpened(true);
  }
  std::vector<int> met;
  for (auto& card : opened) {
    met.push_back(card.CreationIndex());
    // All changes happen while the walk stands at entity 1, so they hit members already met (0),
    // still ahead (2) and at the very end (5).
    if (card.CreationIndex() != 1) continue;
    cards[2]->isOpened(false);
    cards[5]->isOpened(false);              // the last one leaves,
    context.CreateEntity().isOpened(true);  // and one comes to where it was
    cards[0]->isOpened(false);
    cards[0]->isOpened(true);
  }
  // 2 and 5 left before their turn. 6 and the returned 0 joined during the walk and are not met,
  // even though 6 came to where 5 had been. Afterwards both stand at the end, in the order they
  // joined.
  CHECK(met == std::vector{0, 1, 3, 4});
  CHECK(IndicesOf(opened) == std::vector{1, 3, 4, 6, 0});
  CHECK(opened.First() == cards[1]);
  CHECK(opened.Count() == 5);
}

TEST_CASE("a group made late holds its members in the order of their creation") {
  PlayFieldContext context;
  for (int i = 0; i < 4; ++i) context.CreateEntity().AddTestId(i);
  context.Destroy(*context.GetGroup(M::TestId).First());
  context.CreateEntity().AddTestId(4);  // in the place of the first
  // The first with a TestId is now entity 1, as 0 is destroyed. It has both kinds, yet appears
  // once in the AnyOf group, and NoneOf leaves it out of the other.
  context.GetGroup(M::TestId).First()->isOpened(true);
  // Entity 4 sits in the place that entity 0 had, so collecting by place would give 4, 1, 2, 3.
  CHECK(IndicesOf(context.GetGroup(M::AnyOf(M::TestId, M::Opened))) == std::vector{1, 2, 3, 4});
  CHECK(IndicesOf(context.GetGroup(M::AllOf(M::TestId).NoneOf(M::Opened))) == std::vector{2, 3, 4});
}

TEST_CASE("handlers find everything up to date and do not hear of what was undone") {
  PlayFieldContext context;
  auto played = context.GetGroup(M::PlayedCard);
  auto onTray = context.GetGroup(M::AllOf(M::PlayedCard, M::TrayCard));
  std::string heard;
  // Writes the number, then "t" if the tray group already holds the card. With number 7 it removes
  // the component from inside the handler, which is a nested change.
  auto first = played.OnAdded([&](PlayFieldEntity& card, const GroupChange& change) {
    heard += std::to_string(change.As<Ecs::Components::Playfield::Cards::Stack::PlayedCardComponent>().StackCardIndex);
    heard += onTray.Contains(card) ? "t" : "-";
    if (card.playedCard().StackCardIndex == 7) card.RemovePlayedCard();
  });
  auto second = played.OnAdded([&](PlayFieldEntity&) { heard += "+"; });
  // Writes "r" when the card still has the component, so it was replaced, and "x" when it is gone.
  // The number comes from the change, which still gives the old component.
  auto third = played.OnRemoved([&](PlayFieldEntity& card, const GroupChange& change) {
    heard += card.hasPlayedCard() ? "r" : "x";
    heard += std::to_string(change.As<Ecs::Components::Playfield::Cards::Stack::PlayedCardComponent>().StackCardIndex);
  });
  auto& card = context.CreateEntity();
  card.isTrayCard(true);
  card.AddPlayedCard(1, 0);
  CHECK(heard == "1t+");
  heard.clear();
  card.ReplacePlayedCard(2, 0);
  // A replace is told as a removal with the old value 1, then as an addition with the new value 2.
  CHECK(heard == "r12t+");
  heard.clear();
  context.Destroy(card);
  CHECK(heard == "x2");
  heard.clear();
  context.CreateEntity().AddPlayedCard(7, 0);
  // The first handler takes the component away again, so the second never hears of the addition
  // and no "+" appears. The removal is still told, with the value 7.
  CHECK(heard == "7-x7");
  heard.clear();
  second.Dispose();
  context.CreateEntity().AddPlayedCard(3, 0);
  CHECK(heard == "3-");
}

TEST_CASE("a collector gathers each entity once until they are taken") {
  PlayFieldContext context;
  Collector collector(context, {M::AllOf(M::StackCard).Added(), M::AllOf(M::Opened).Removed()});
  auto& a = context.CreateEntity();
  auto& b = context.CreateEntity();
  auto gathered = [&] {
    std::vector<int> indices;
    // The indices are copied out while this object lives; once it ends, places of destroyed
    // entities may be reused.
    Collector::Taken taken(collector);
    for (auto* entity : taken.Entities()) indices.push_back(entity->CreationIndex());
    return indices;
  };
  a.isOpened(true);
  CHECK(collector.IsEmpty());
  b.AddStackCard(1);
  b.ReplaceStackCard(2);
  a.isOpened(false);
  // Entity 1 was gathered twice but is listed once, at its first position, ahead of 0.
  CHECK(gathered() == std::vector{1, 0});
  CHECK(collector.IsEmpty());
  b.ReplaceStackCard(3);
  context.Destroy(b);
  auto& c = context.CreateEntity();
  CHECK(&c != &b);  // its place is kept until then
  CHECK(gathered() == std::vector{1});
  CHECK(&context.CreateEntity() == &b);

  // Gathers a while the collector is still active, so the empty check below shows that
  // deactivating drops what was gathered as well as ignoring later changes.
  a.AddStackCard(0);
  collector.Deactivate();
  a.ReplaceStackCard(1);
  CHECK(collector.IsEmpty());
  collector.Activate();
  a.ReplaceStackCard(2);
  CHECK(gathered() == std::vector{0});
}

TEST_CASE("indices follow the components") {
  PlayFieldContext context;
  CHECK(ErrorOf([&] { GetEntityWithId(context, 0); }) == "PlayField has no index of Id.");
  using namespace Ecs::Components;
  auto& a = context.CreateEntity();
  // The id comes before the index is made, so finding entity 0 later shows that a new index takes
  // in the components already present.
  a.AddId(0);
  context.AddIndex(M::Id, MakeIndex<&Infrastructure::IdComponent::Id>(EntityIndex::Keys::Unique));
  context.AddIndex(M::PlayedCard,
                   MakeIndex<&Playfield::Cards::Stack::PlayedCardComponent::StackCardIndex>(EntityIndex::Keys::Shared));
  auto& b = context.CreateEntity();
  // The refusal comes before the entity changes: b is left without an Id and can take 1
  // afterwards.
  CHECK(ErrorOf([&] { b.AddId(0); }) == "Another entity has the same Id as entity 1 of PlayField is to get.");
  CHECK(!b.hasId());
  b.AddId(1);
  CHECK(GetEntityWithId(context, 0) == &a);
  CHECK(GetEntityWithId(context, 1) == &b);
  CHECK(GetEntityWithId(context, 2) == nullptr);
  CHECK(GetEntityWithId(context, -1) == nullptr);

  a.AddPlayedCard(3, 0);
  b.AddPlayedCard(3, 1);
  CHECK(IndicesOf(GetEntitiesWithPlayedCard(context, 3)) == std::vector{0, 1});
  CHECK(GetEntitiesWithPlayedCard(context, 4).IsEmpty());
  // Each replace moves the card from key 3 to key 4 while the entities of key 3 are being walked;
  // both must still be reached.
  for (auto& card : GetEntitiesWithPlayedCard(context, 3)) card.ReplacePlayedCard(4, 0);
  CHECK(GetEntitiesWithPlayedCard(context, 3).IsEmpty());
  a.playedCard().StackCardIndex = 9;  // without a replace nobody notices
  // The index still has a under 4, while its component now says 9. The removal must clear the
  // entry under 4, or the next check would find entity 0 there too.
  a.RemovePlayedCard();
  CHECK(IndicesOf(GetEntitiesWithPlayedCard(context, 4)) == std::vector{1});
  context.Destroy(b);
  CHECK(GetEntitiesWithPlayedCard(context, 4).IsEmpty());
  CHECK(GetEntityWithId(context, 1) == nullptr);
}

TEST_CASE("an undo copy gives an entity its earlier state back") {
  PlayFieldContext context;
  auto& card = context.CreateEntity();
  context.CreateEntity();
  auto& other = context.CreateEntity();
  other.AddTestId(5);
  card.AddClassicCard(CardFaceType(3), CardSuitType(1));
  card.AddLockedByCards(std::vector{1, 2});
  card.AddDepthOrder(1000);
  card.isOpened(true);
  auto group = context.GetGroup(M::ClassicCard);
  auto copy = context.CopyEntity(card);
  CHECK(group.Count() == 1);
  // Uses entity 2 because the number of entity 0 stays 0 when negated.
  CHECK(context.CopyEntity(other)->CreationIndex() == -2);
  // Gives the copy a flag that the card lacks, so that taking back has something to add.
  copy->isPlacedOnCurrentTrayPos(true);

  card.ReplaceClassicCard(CardFaceType(9), CardSuitType(1));
  // Changes the list in place before removing it, to show that the copy holds its own values and
  // not the card's list.
  card.lockedByCards().EntitiesCreationIndex = {9};
  card.RemoveLockedByCards();
  card.ReplaceDepthOrder(2000);
  card.isOpened(false);
  card.AddPlayedCard(0, 1);
  // Made after the card's own changes, so what it gathers can come only from taking the copy back.
  Collector collector(context, {M::AllOf(M::Opened).Added()});

  card.TakeBack(*copy, context.UndoneKinds());
  CHECK(int(card.classicCard().CardFace) == 3);
  CHECK(card.lockedByCards().EntitiesCreationIndex == std::vector{1, 2});
  // This kind is not among the undone ones, so TakeBack leaves it alone. PlayedCard below is among
  // them and missing in the copy, so it is removed.
  CHECK(card.depthOrder().Value == 2000);  // stays as it is
  CHECK(card.isOpened());
  CHECK(card.isPlacedOnCurrentTrayPos());
  CHECK(!card.hasPlayedCard());
  CHECK(!collector.IsEmpty());
}

TEST_CASE("records of undo steps end with their world") {
  auto context = std::make_shared<PlayFieldContext>();
  auto& card = context->CreateEntity();
  auto price = std::make_shared<int>(1);
  card.AddPriceWithoutDiscount(Ref<Common::IPrice>(price, reinterpret_cast<Common::IPrice*>(price.get())));
  auto& record = context->CreateEntity();
  record.AddUndoStep(context->CopyEntity(card), &card);
  // The owners are the local variable, the card's component and the copy's component.
  CHECK(price.use_count() == 3);

  SUBCASE("when it is destroyed, the copy goes, and the target's place is free again") {
    context->Destroy(card);
    CHECK(!record.undoStep().TargetEntity->IsEnabled());
    CHECK(price.use_count() == 2);
    // The record still refers to the destroyed card and so keeps its place; the new entity has to
    // go elsewhere.
    CHECK(&context->CreateEntity() != &card);
    // Ends the last reference to the copy, which gives up its price, and the count falls from 2 to
    // 1.
    context->Destroy(record);
    CHECK(price.use_count() == 1);
  }
  SUBCASE("and at the latest with the context") {
    // The record refers to entities of the same context, so these references must end within its
    // destruction. The variables card and record must not be used after this.
    context = nullptr;
    CHECK(price.use_count() == 1);
  }
}

TEST_CASE("a reset destroys everything and counts from 0 again") {
  PlayFieldContext context;
  for (int i = 0; i < 3; ++i) context.CreateEntity().AddTestId(i);
  auto group = context.GetGroup(M::TestId);
  int left = 0;
  auto subscription = group.OnRemoved([&](PlayFieldEntity&) {
    // Makes an entity in the middle of the reset. The reset must destroy it too, or the count
    // would be 1 and Opened would have a member. It has no TestId, so left still ends at 3.
    if (++left == 2) context.CreateEntity().isOpened(true);
  });
  context.Reset();
  CHECK(left == 3);
  CHECK(context.Count() == 0);
  CHECK(context.GetGroup(M::Opened).IsEmpty());
  CHECK(context.CreateEntity().CreationIndex() == 0);
}
