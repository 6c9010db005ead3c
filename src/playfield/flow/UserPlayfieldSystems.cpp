#include "playfield/flow/UserPlayfieldSystems.h"

#include "playfield/core/PlayfieldFeaturesByLevelProperty.h"
#include "playfield/data/LevelQueries.h"
#include "playfield/requests/LevelParts.h"
#include "playfield/tutorial/TutorialsInitializeSystem.h"

namespace Features::Playfield {

using Common::Ecs::CustomEcsFeatureSetup;
using Common::Ecs::EcsFeatureSetup;

std::vector<Ref<EcsFeatureSetup>> UserPlayfieldSystems::GetSystemSetups(const Data::LevelPropertyBase& deal,
                                                                        const Data::AdditionalLevelFeatures& features) {
  auto removed = PlayfieldFeaturesByLevelProperty::GetByUnused(deal);
  std::ranges::copy(GetAdditionalUnusedFeatures(features, deal), std::back_inserter(removed));
  return {std::make_shared<CustomEcsFeatureSetup>(DisableFeatures(PlayfieldSystemsOrder::Root(), removed)),
          std::make_shared<Tutorial::EcsFeatures::TutorialPlayfieldVisualFeature>()};
}

EcsBusinessFeatures UserPlayfieldSystems::GetAdditionalUnusedFeatures(const Data::AdditionalLevelFeatures& features,
                                                                      const Data::LevelPropertyBase& deal) {
  using enum EcsFeatures::PlayfieldFeature;
  auto has = Data::Extensions::GetLevelFeatures(deal);
  bool hasWildCards = Data::Extensions::HasWildCard(deal) || has.HasSurpriseCards || features.HasWildDropFeature;
  const std::pair<EcsFeatures::PlayfieldFeature, bool> powerUps[] = {
      {RemoveBombsFeature, features.HasRemoveBombFeature},
      {RemoveCodeBreakersFeature, features.HasRemoveCodeBreakerFeature && has.HasCodeBreaker},
      {WildDropFeature, features.HasWildDropFeature},
      {WildCardFeature, hasWildCards},
      {RemoveValueChangerFeature, features.HasRemoveValueChangerFeature && has.HasAddonChanger},
      {SliceCardFeature, features.HasSliceCardFeature},
  };
  EcsBusinessFeatures unused;
  auto add = [&](auto feature, bool isUsed) {
    if (!isUsed) unused.push_back(&EcsFeatures::GetFeature(feature));
  };
  for (auto& row : LevelMetaFeatures::Rows) add(row.Systems, features.*row.Flag);
  for (auto [feature, isUsed] : powerUps) add(feature, isUsed);
  return unused;
}

}  // namespace Features::Playfield
