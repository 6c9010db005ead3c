/*
 * Pins down the order of the playfield's systems and the features that a deal switches on. The
 * counts are fixed numbers, so adding or removing a system means changing them here along with the
 * order and the feature lists.
 */
#include <doctest/doctest.h>

#include <set>

#include "playfield/core/PlayfieldFeaturesByLevelProperty.h"
#include "playfield/data/LevelProperty.h"

using namespace Features::Playfield;
using namespace EcsFeatures;
using Common::Ecs::FeaturePresets::DisableFeatures;
using enum PlayfieldFeature;

TEST_CASE("every system stands once in the order and belongs to one feature") {
  auto& root = PlayfieldSystemsOrder::Root();
  CHECK(root.size() == 463);
  // The set drops duplicates, so a system listed twice makes it smaller than the order.
  CHECK(std::set(root.begin(), root.end()).size() == 463);
  size_t ofFeatures = 0;
  for (int i = 0; i < int(Count); ++i) {
    auto& feature = GetFeature(PlayfieldFeature(i));
    CHECK(!feature.SystemTypes.empty());
    ofFeatures += feature.SystemTypes.size();
  }
  CHECK(ofFeatures == 463);

  auto& logical = PlayfieldSystemsOrder::Logical();
  CHECK(logical.size() == 189);
  // The logical systems must be the first 189 of the root order, in the same sequence.
  CHECK(std::ranges::equal(logical, std::span(root).first(logical.size())));
  CHECK(ShortName(logical.back()->Name) == "RequestAutoplayForPlayCardByWindmillSystem");
  CHECK(ShortName(root.back()->Name) == "MissionsReactOnUndoCardSystem");
}

TEST_CASE("a deal decides which features run") {
  Data::LevelPropertyBase deal;
  deal.HasUndo = false;
  auto used = PlayfieldFeaturesByLevelProperty::GetByUsed(deal);
  auto unused = PlayfieldFeaturesByLevelProperty::GetByUnused(deal);
  CHECK(used == GetFeatures({CornerWildCardFeature, Plus5Feature}));
  // A feature missing from both lists would lower this sum.
  CHECK(used.size() + unused.size() == 20);
  auto systems = DisableFeatures(PlayfieldSystemsOrder::Root(), unused);
  CHECK(ShortName(systems.front()->Name) == "EntityIndexController");

  deal.Playfield.resize(1);
  deal.Playfield[0].AddonType = Data::Cards::CardAddonType::SURPRISE;
  deal.Playfield[0].Position.y = 900;
  // SurpriseType still has its zero value WILD here, yet the features of the bomb, the added
  // cards, the value changer and the reflection are expected too.
  used = PlayfieldFeaturesByLevelProperty::GetByUsed(deal);
  CHECK(used ==
        GetFeatures({SurpriseCardsFeature, BombFeature, AddNCardsFeature, ValueChangerFeature, ReflectionFeature,
                     LadderFeature, ScrollCoreFeature, CornerWildCardFeature, Plus5Feature}));
}
