/*
 * Decides whether two levels match by descending from the level to its deals, their lists and the
 * single elements, with one IsSame overload for each type. Discrete values are tied together and
 * compared exactly, while floats and positions get a small tolerance. Lists are compared in order,
 * and within a deal an empty list on either side counts as a match. The result is therefore no
 * strict equality: it need not carry over from one pair to the next.
 */
#include "playfield/data/LevelComparison.h"

#include <limits>

#include "playfield/data/LevelQueries.h"

namespace Features::Playfield::Data::Extensions {

namespace {
// The tolerance is a millionth of the larger magnitude, so 0.7 and 0.71 differ: 0.01 is far above
// 0.00000071. The tiny floor is needed for two zeros, whose relative tolerance would be 0 and fail
// the strict comparison. NaN is near nothing, itself included.
bool IsNear(float a, float b) {
  float least = 8 * std::numeric_limits<float>::denorm_min();
  return std::abs(b - a) < std::max(1e-6f * std::max(std::abs(a), std::abs(b)), least);
}
// Saves the square root, so callers compare against squared limits: 0.0001 stands for a distance
// of 0.01.
float SquaredDistance(glm::vec2 a, glm::vec2 b) {
  auto way = a - b;
  return way.x * way.x + way.y * way.y;
}

template <class T, class F>
bool AreSame(const std::vector<T>& source, const std::vector<T>& target, F isSame) {
  // Lists of different length are unequal, and so are the same elements in another order.
  return std::ranges::equal(source, target, isSame);
}
/// Only where both have one.
template <class T, class F>
bool AreSameIfBoth(const std::vector<T>& source, const std::vector<T>& target, F isSame) {
  // An empty list matches a list of three, but a list of one does not match a list of two. Two
  // different lists can thus both match an empty one.
  return source.empty() || target.empty() || AreSame(source, target, isSame);
}
// Wraps the overload set in an object that can be passed on, and the element type picks the
// overload. New overloads must be declared before this line, since their argument types live in
// other namespaces and would not lead the compiler here.
constexpr auto kSame = [](auto& source, auto& target) { return IsSame(source, target); };
constexpr auto kSameOptional = [](auto& source, auto& target) {
  // Two absent values match, one absent value does not; the contents are only read when both
  // exist.
  return source && target ? IsSame(*source, *target) : source.has_value() == target.has_value();
};
constexpr auto kSameBones = [](auto& source, auto& target) {
  return EqualsWithoutCollected(source.get(), target.get());
};
}  // namespace

bool IsSame(const Cards::CardProperty& a, const Cards::CardProperty& b) {
  auto values = [](const Cards::CardProperty& card) {
    // Ties references, so nothing is copied. A member missing from this list, such as
    // ColorCardType, never makes cards differ.
    return std::tie(card.UID, card.GroupIndex, card.Generated, card.CardBack, card.CardSuit, card.CardFace,
                    card.CardSuit2, card.CardFace2, card.ExtraType, card.AddonType, card.NumberOfCardsToAdd,
                    card.FrogQuality, card.SurpriseType, card.SurpriseStrategy, card.NumberOfMoves,
                    card.CardChangerType, card.ConnectedCardIndex, card.ShowFront);
  };
  // A card moved by 0.005 still matches (0.000025 squared), one moved by 0.02 does not (0.0004).
  return values(a) == values(b) && IsNear(a.RopeLengthFactor, b.RopeLengthFactor) &&
         SquaredDistance(a.Position, b.Position) < 0.0001f && IsNear(a.Angle, b.Angle);
}

bool IsSame(const Surprise::SurpriseCards& a, const Surprise::SurpriseCards& b) {
  return std::tie(a.MinBombMoves, a.MaxBombMoves, a.MinCardsToAdd, a.MaxCardsToAdd) ==
             std::tie(b.MinBombMoves, b.MaxBombMoves, b.MinCardsToAdd, b.MaxCardsToAdd) &&
         IsNear(a.PositiveRatio, b.PositiveRatio);
}
bool IsSame(const CodeBreaker::CodeBreakerProperty& a, const CodeBreaker::CodeBreakerProperty& b) {
  return a.Direction == b.Direction && SquaredDistance(a.Position, b.Position) <= 0.0001f &&
         a.CardValues == b.CardValues;
}
bool IsSame(const Challange::ChallengeProperty& a, const Challange::ChallengeProperty& b) {
  // A challenge without values does not even match itself, so two deals that both hold such a
  // challenge differ.
  return !a.CardValues.empty() && a.CardValues == b.CardValues && a.ChallengeType == b.ChallengeType;
}

bool IsSame(const Streaks::StreakElementProperty& a, const Streaks::StreakElementProperty& b) {
  // The null checks must come first, because the comparisons after them dereference both pointers.
  return a.BoneProperty && b.BoneProperty && a.BoneProperty->Type == b.BoneProperty->Type &&
         a.BoneProperty->Count == b.BoneProperty->Count && a.StreakType == b.StreakType && a.StarPoints == b.StarPoints;
}
bool IsSame(const Streaks::StreakProperty& a, const Streaks::StreakProperty& b) {
  return AreSame(a.StreakList, b.StreakList, kSame);
}

bool IsSame(const LevelPropertyBase& a, const LevelPropertyBase& b) {
  // HasLootCard and the carrot and win streak members are absent here, so they have no influence
  // on the result.
  auto values = [](const LevelPropertyBase& deal) {
    return std::tie(deal.Name, deal.LevelIndex, deal.UUID, deal.UnfoldType, deal.SimulateBoundStack,
                    deal.SimulateBoundPlayfield, deal.SimulateAlternativePlayfieldOffset, deal.UsesAlternativeLevel,
                    deal.GladeDifficulty, deal.GlobalOffset, deal.LastFaceType, deal.LastFaceCounter,
                    deal.LevelExportIndex, deal.HasCornerWildCard, deal.HasPlus5, deal.HasUndo);
  };
  // The unfold center has a tighter limit than card positions, about 0.003 in distance. The lists
  // use the lenient comparison, but the optional parts do not: a challenge on one side only makes
  // the deals differ.
  return values(a) == values(b) && IsNear(a.DealDuration, b.DealDuration) &&
         IsNear(a.DealStackDuration, b.DealStackDuration) && IsNear(a.UnfoldDuration, b.UnfoldDuration) &&
         SquaredDistance(a.UnfoldCenter, b.UnfoldCenter) <= 0.00001f && a.FrogProperty == b.FrogProperty &&
         kSameBones(a.RestoredBoneRewards, b.RestoredBoneRewards) && kSameOptional(a.SurpriseCards, b.SurpriseCards) &&
         kSameOptional(a.Challenge, b.Challenge) && AreSameIfBoth(a.Playfield, b.Playfield, kSame) &&
         AreSameIfBoth(a.Stack, b.Stack, kSame) && AreSameIfBoth(a.CodeBreakers, b.CodeBreakers, kSame) &&
         AreSameIfBoth(a.Groups, b.Groups, std::equal_to()) && AreSameIfBoth(a.Streaks, b.Streaks, kSame) &&
         AreSameIfBoth(a.BoneRewards, b.BoneRewards, kSameBones) && AreSameIfBoth(a.StarProbs, b.StarProbs, IsNear) &&
         AreSameIfBoth(a.StarLimits, b.StarLimits, IsNear) &&
         AreSameIfBoth(a.StarLimitsManual, b.StarLimitsManual, IsNear) &&
         AreSameIfBoth(a.CurrentAvailableCardsForGeneration, b.CurrentAvailableCardsForGeneration, std::equal_to());
}
bool IsSame(const LevelProperty& a, const LevelProperty& b) {
  // Alternatives are compared strictly: a level without any differs from one that has some.
  return IsSame(a.Original, b.Original) && AreSame(a.Alternatives, b.Alternatives, kSame);
}

}  // namespace Features::Playfield::Data::Extensions
