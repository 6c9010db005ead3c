/*
 * Sets up one table of features, each with whether the deal needs it, and returns those on the
 * side that was asked for. Since both answers come from the same rows, they can't overlap or leave
 * a row out.
 */
#include "playfield/core/PlayfieldFeaturesByLevelProperty.h"

#include "playfield/data/LevelQueries.h"

namespace Features::Playfield {

// A new feature that depends on the deal needs a row in the table, or neither answer will name it.
EcsBusinessFeatures PlayfieldFeaturesByLevelProperty::Get(const Data::LevelPropertyBase& deal, bool isByUsed) {
  using enum EcsFeatures::PlayfieldFeature;
  auto has = Data::Extensions::GetLevelFeatures(deal);
  // A surprise card may turn into any of four others.
  const std::pair<EcsFeatures::PlayfieldFeature, bool> features[] = {
      {SurpriseCardsFeature, has.HasSurpriseCards},
      {BombFeature, has.HasAddonSuicide || has.HasSurpriseCards},
      {AddNCardsFeature, has.HasExtraAddCards || has.HasSurpriseCards},
      {ValueChangerFeature, has.HasAddonChanger || has.HasSurpriseCards},
      {ReflectionFeature, has.HasReflectionCard || has.HasSurpriseCards},
      {CodeBreakerFeature, has.HasCodeBreaker},
      {LadderFeature, has.HasLadder},
      {ScrollingFeature, has.HasScrolling},
      {ScrollCoreFeature, has.HasScrolling || has.HasLadder},
      {MouseFeature, has.HasMouse},
      {SquirrelFeature, has.HasSquirrel},
      {SamsTreatFeature, Data::Extensions::HasBones(deal)},
      {RopesFeature, has.HasConnectedCards},
      {FrogFeature, has.HasFrog},
      {CornerWildCardFeature, deal.HasCornerWildCard},
      {Plus5Feature, deal.HasPlus5},
      {UndoFeature, deal.HasUndo},
      {LootCardFeature, deal.HasLootCard},
      {WinStreakFeature, deal.HasWinStreak},
      {GoldenGladeFeature, Data::Extensions::HasGoldenGlade(deal)},
  };
  EcsBusinessFeatures found;
  for (auto [feature, isUsed] : features) {
    // If a ladder is all that the deal has, true gives LadderFeature and ScrollCoreFeature, false
    // the other 18. The pointers lead to GetFeature's static objects, so they stay valid.
    if (isUsed == isByUsed) found.push_back(&EcsFeatures::GetFeature(feature));
  }
  return found;
}

}  // namespace Features::Playfield
