#include "map/data/TutorialExtension.h"

#include "common/player/queries/CropQueries.h"
#include "playfield/data/LevelQueries.h"

namespace Features::Map::Data {

TutorialType GetTutorialLevelTypeByLevelProperty(const Deal& deal, const Common::ITutorialDataPart& shown) {
  struct Lesson {
    TutorialType Type;
    bool IsNeeded, IsShown;
  };
  using enum TutorialType;
  auto features = Playfield::Data::Extensions::GetLevelFeatures(deal);
  const Lesson lessons[] = {
      {BigCard, features.HasBigCards, shown.TutorialBigCardShown},
      {ColorCard, features.HasColorCards, shown.TutorialColorCardShown},
      {Ladder, features.HasLadder, shown.TutorialLadderShown},
      {Rope, features.HasConnectedCards, shown.TutorialConnectedCardsShown},
      {Squirrel, features.HasSquirrel, shown.TutorialSquirrelShown},
      {Mouse, features.HasMouse, shown.TutorialMouseShown},
      {ZavAndBones, Playfield::Data::Extensions::HasBones(deal), shown.TutorialZavAndBonesShown},
      {Frog, features.HasFrog, shown.TutorialFrogShown},
      {Surprise, features.HasSurpriseCards, shown.TutorialSurpriseCardShown},
      {Reflection, features.HasReflectionCard, shown.TutorialReflectionShown},
  };
  for (auto& lesson : lessons) {
    if (lesson.IsNeeded && !lesson.IsShown) return lesson.Type;
  }
  return None;
}

bool IsIndexBasedTutorialLevel(const PlayerProgress& progress, const TutorialLevelData& tutorials) {
  int index = Common::GetCurrentLevel(progress.Player).Index();
  if (index != tutorials.FirstScrollingLevel && index != tutorials.FirstValueChangerLevel &&
      index != tutorials.FirstSuicideLevel && index != tutorials.FirstCodeBreakerLevel) {
    return false;
  }
  auto played = Common::TryGetPlayerLevelProperty(progress.Crops, progress.Player.LevelIndex);
  return !played || played->NumWon < 1;
}

bool IsTutorialLevel(const Deal& deal, const PlayerProgress& progress, const TutorialLevelData& tutorials) {
  return IsIndexBasedTutorialLevel(progress, tutorials) || IsFeatureBasedTutorialLevel(deal, progress.Tutorials);
}

TutorialType GetWinStreakTutorialType(const Deal& deal, const PlayerProgress& progress,
                                      const TutorialLevelData& tutorials) {
  if (IsTutorialLevel(deal, progress, tutorials)) return TutorialType::None;
  if (progress.Tutorials.TutorialWinStreakFirstProgressLevelAvailable) return TutorialType::WinstreakProgress1;
  if (progress.Tutorials.TutorialWinStreakSecondProgressLevelAvailable) return TutorialType::WinstreakProgress2;
  return TutorialType::None;
}

TutorialType GetTutorialLevelType(const Deal& deal, const PlayerProgress& progress, const TutorialLevelData& tutorials,
                                  bool isWinStreakSupported) {
  auto type = GetTutorialLevelTypeByLevelProperty(deal, progress.Tutorials);
  if (type != TutorialType::None || !isWinStreakSupported) return type;
  return GetWinStreakTutorialType(deal, progress, tutorials);
}

Ref<Deal> TryGetTutorialLevelProperty(const TutorialLevelData& tutorials, TutorialType type) {
  auto index = std::size_t(type);
  return index < tutorials.Tutorials.size() ? tutorials.Tutorials[index] : nullptr;
}

Ref<Deal> TryGetTutorialLevelProperty(const TutorialWinStreakLevelData& tutorials, TutorialType type) {
  using namespace TutorialWinStreakLevelDataConstants;
  if (type != TutorialType::WinstreakProgress1 && type != TutorialType::WinstreakProgress2) return nullptr;
  auto name =
      type == TutorialType::WinstreakProgress1 ? WinStreakFirstProgressLevelName : WinStreakSecondProgressLevelName;
  auto crop = std::ranges::find(tutorials.CropFields, ToText(Common::CropType::CARROT),
                                &TutorialWinStreakLevelData::CropField::CropType);
  if (crop == tutorials.CropFields.end()) return nullptr;
  for (auto& deal : crop->Levels) {
    if (!deal || deal->Name != name) continue;
    deal->IsLevelReplacedByWinStreakTutorialLevel = true;
    return deal;
  }
  return nullptr;
}

}  // namespace Features::Map::Data
