#pragma once
#include "common/player/records/CropRecords.h"
#include "playfield/data/Cards.h"
#include "playfield/data/Groups.h"
#include "playfield/data/SpecialCards.h"
#include "playfield/data/Streaks.h"

namespace Features::Playfield::Data {

namespace Bones {
using Common::BoneRewardsElementProperty;
using Common::BoneRewardsProperty;
}  // namespace Bones

enum class UnfoldType : int { DEFAULT, DISTANCE_IN, DISTANCE_OUT, RANDOM };
enum class GladeDifficultyType : int { NONE = -1, EASY, MEDIUM, HARD };

/// One deal of a level: its cards, most of them still without a value, and how values are found for them. What play
/// adds to it is kept with it, so that a step taken back and played again brings the same cards.
struct LevelPropertyBase {
  std::string Name, UUID;
  std::int32_t LevelIndex = 0;
  std::vector<Cards::CardProperty> Playfield;  ///< a later card lies above an earlier one
  std::vector<Cards::CardProperty> Stack;      ///< stored with the first to play last: see PrepareLevel
  std::vector<CodeBreaker::CodeBreakerProperty> CodeBreakers;
  /// Seconds of the intro's deal; 0 leaves them to the intro.
  float DealDuration = 0, DealStackDuration = 0;
  std::vector<std::int32_t> DefaultAvailableCardsForGeneration;  ///< card type indices
  /// How the board cards turn over at the end of the intro.
  Data::UnfoldType UnfoldType{};
  glm::vec2 UnfoldCenter{0};
  float UnfoldDuration = 0;  ///< seconds
  std::vector<Groups::GroupProperty> Groups;
  std::vector<Streaks::StreakProperty> Streaks;              ///< play uses the first
  std::vector<Ref<Bones::BoneRewardsProperty>> BoneRewards;  ///< one for each group of players
  /// Which simulated games a deal must lead to: at most so many stack cards left when the board is cleared, board cards
  /// when the stack is used up. -1 in either: any.
  std::int32_t SimulateBoundStack = 10, SimulateBoundPlayfield = 5;
  std::int32_t SimulateAlternativePlayfieldOffset = 1;
  std::vector<float> StarProbs;
  /// Shares of the full score; the manual ones take precedence.
  std::vector<float> StarLimits, StarLimitsManual;
  bool UsesAlternativeLevel = false;  ///< played in place of the level's original deal
  GladeDifficultyType GladeDifficulty{};
  Ref<Bones::BoneRewardsProperty> RestoredBoneRewards;  ///< of this play, with what was collected in earlier ones
  std::optional<Frog::FrogProperty> FrogProperty;
  std::optional<Surprise::SurpriseCards> SurpriseCards;
  std::optional<Challange::ChallengeProperty> Challenge;

  // Never stored.
  std::vector<Cards::CardProperty> ExtraCardsByStreakRandom, ExtraCardsByStreakWild, ExtraCardsByAddNCard;
  std::vector<std::int32_t> CurrentAvailableCardsForGeneration;  ///< the generator's working pool
  std::int32_t GlobalOffset = 0;
  Cards::CardFaceType LastFaceType = Cards::CardFaceType::NONE;
  std::int32_t LastFaceCounter = 0;  ///< how often the generator drew that face in a row
  std::int32_t LevelExportIndex = -1;
  bool HasCornerWildCard = true, HasPlus5 = true, HasUndo = true;  ///< which boosters are offered
  bool HasLootCard = false;
  std::int32_t WinStreakProgress = 0;  ///< carrots collected before the level
  bool HasWinStreak = false;
  std::int32_t CarrotCardsAmount = 0;    ///< dealt into the stack
  std::int32_t StreakCarrotsAmount = 0;  ///< on the streak meter
  bool IsLevelReplacedByWinStreakTutorialLevel = false;

  /// How many stack cards are shown at once.
  int MaxVisibleCardsCount() const;
  /// Becomes a deep copy, but keeps its own extra cards and whether it stands in for a tutorial.
  void CopyFrom(const LevelPropertyBase& from);
  static void Describe(Fields<LevelPropertyBase>& f);
};

/// A level. In JSON the keys of the original deal and "Alternatives" stand side by side; the whole may also stand in a
/// text. A misspelled key of the level fails: nobody would notice a level without its streaks.
struct LevelProperty {
  LevelPropertyBase Original;
  std::vector<LevelPropertyBase> Alternatives;  ///< of the same level, for some replays of it
  void CopyFrom(const LevelProperty& from);
};

}  // namespace Features::Playfield::Data

template <>
struct TypeOf<Features::Playfield::Data::LevelProperty> {
  static const TypeInfo& Info();
};
