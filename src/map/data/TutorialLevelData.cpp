#include "map/data/TutorialLevelData.h"

namespace Features::Map::Data {

void TutorialLevelData::Describe(Fields<TutorialLevelData>& f) {
  using T = TutorialLevelData;
  f("FirstCodeBreakerLevel", &T::FirstCodeBreakerLevel);
  f("FirstValueChangerLevel", &T::FirstValueChangerLevel);
  f("FirstSuicideLevel", &T::FirstSuicideLevel);
  f("FirstScrollingLevel", &T::FirstScrollingLevel);
  f("FirstBigCardLevel", &T::FirstBigCardLevel);
  f("FirstColorCardLevel", &T::FirstColorCardLevel);
  f("FirstLadderLevel", &T::FirstLadderLevel);
  f("FirstConnectedCardsLevel", &T::FirstConnectedCardsLevel);
  f("FirstWildCardLevel", &T::FirstWildCardLevel);
  f("FirstSquirrelLevel", &T::FirstSquirrelLevel);
  f("FirstMouseLevel", &T::FirstMouseLevel);
  f("FirstZavAndBonesLevel", &T::FirstZavAndBonesLevel);
  f("FirstFrogLevel", &T::FirstFrogLevel);
  f("FirstSurpriseCardLevel", &T::FirstSurpriseCardLevel);
  f("Tutorials", &T::Tutorials);
}

void TutorialWinStreakLevelData::CropField::Describe(Fields<CropField>& f) {
  f("CropType", &CropField::CropType);
  f("CropIndex", &CropField::CropIndex);
  f("Levels", &CropField::Levels);
  f("Glades", &CropField::Glades);
}

void TutorialWinStreakLevelData::Describe(Fields<TutorialWinStreakLevelData>& f) {
  f("Version", &TutorialWinStreakLevelData::Version);
  f("CropFields", &TutorialWinStreakLevelData::CropFields);
  f("Glades", &TutorialWinStreakLevelData::Glades);
  f("VipTiers", &TutorialWinStreakLevelData::VipTiers);
}

}  // namespace Features::Map::Data
