#pragma once
#include "playfield/data/LevelProperty.h"

namespace Features::Map::Data {

/// The lessons that have a deal of their own.
enum class TutorialType {
  None = -1,
  BigCard,
  ColorCard,
  Ladder,
  Rope,
  Squirrel,
  ZavAndBones,
  Frog,
  Surprise,
  Mouse,
  Spider,  ///< never chosen
  Reflection,
  WinstreakProgress1,
  WinstreakProgress2,
};

/// The asset "TutorialConfig".
struct TutorialLevelData {
  /// The first level of the main map that has the feature, counted from 0.
  std::int32_t FirstCodeBreakerLevel = 0, FirstValueChangerLevel = 0, FirstSuicideLevel = 0, FirstScrollingLevel = 0,
               FirstBigCardLevel = 0, FirstColorCardLevel = 0, FirstLadderLevel = 0, FirstConnectedCardsLevel = 0,
               FirstWildCardLevel = 0, FirstSquirrelLevel = 0, FirstMouseLevel = 0, FirstZavAndBonesLevel = 0,
               FirstFrogLevel = 0, FirstSurpriseCardLevel = 0;
  std::vector<Ref<Playfield::Data::LevelPropertyBase>> Tutorials;  ///< by TutorialType; some are none
  static void Describe(Fields<TutorialLevelData>& f);
};

/// The asset "WinStreakConfig": the deals that teach the win streak stand among the levels of the first crop.
struct TutorialWinStreakLevelData {
  struct CropField {
    std::string CropType;  ///< "CARROT"
    std::int32_t CropIndex = 0;
    std::vector<Ref<Playfield::Data::LevelPropertyBase>> Levels, Glades;
    static void Describe(Fields<CropField>& f);
  };
  std::int32_t Version = 0;
  std::vector<CropField> CropFields, Glades, VipTiers;
  static void Describe(Fields<TutorialWinStreakLevelData>& f);
};

namespace TutorialWinStreakLevelDataConstants {
inline constexpr std::string_view WinStreakFirstProgressLevelName = "FTUE_02",
                                  WinStreakSecondProgressLevelName = "FTUE_01",
                                  WinStreakFirstProgressLevelUuid = "D166DBF1-2D52-4DFC-9267-41AEED3A954F",
                                  WinStreakSecondProgressLevelUuid = "959A4FE0-9ECC-4DAB-9C3D-19C94656FFE5";
}

}  // namespace Features::Map::Data
