#pragma once
#include <glm/vec2.hpp>

#include "common/player/records/Cards.h"

// What a deal says about the special cards and obstacles on its board.

namespace Features::Playfield::Data {

namespace Frog {
enum class FrogStrategyType : int { SEQUENCE, RANDOM, RANDOM_WEIGHT };
enum class FrogPrizeType : int { NONE, SMALL, MEDIUM, LARGE };
struct FrogProperty {
  FrogStrategyType StrategyType{};
  FrogPrizeType PrizeType{};
  std::int32_t StackCardPoints = 3, PlayfieldCardPoints = 1;
  std::int32_t ThresholdJumpPointsMin = 6, ThresholdJumpPointsMax = 9;
  bool UseNonPlayable = false, UseSimulatedParams = true;
  bool operator==(const FrogProperty&) const = default;
  static void Describe(Fields<FrogProperty>& f);
};
}  // namespace Frog

namespace Surprise {
struct SurpriseCards {
  float PositiveRatio = 0.5f;  ///< share of the pleasant ones
  std::int32_t MinBombMoves = 15, MaxBombMoves = 20;
  std::int32_t MinCardsToAdd = 1, MaxCardsToAdd = 3;
  static void Describe(Fields<SurpriseCards>& f);
};
}  // namespace Surprise

namespace CodeBreaker {
/// The side of the board that is closed.
enum class DirectionType : int { NONE, LEFT, RIGHT };
struct CodeBreakerProperty {
  DirectionType Direction{};
  glm::vec2 Position{0};
  std::vector<Cards::CardValue> CardValues;
  static void Describe(Fields<CodeBreakerProperty>& f);
};
}  // namespace CodeBreaker

namespace Challange {
enum class ChallengeType : int { NONE = -1, LEVEL, STREAK };
struct ChallengeProperty {
  std::vector<Cards::CardValue> CardValues;
  Challange::ChallengeType ChallengeType = Challange::ChallengeType::LEVEL;
  static void Describe(Fields<ChallengeProperty>& f);
};
}  // namespace Challange

}  // namespace Features::Playfield::Data
