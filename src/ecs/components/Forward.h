// What components hold of other layers, declared where those define it. Headers of components stay light this way, and
// a system includes the definitions that it needs.
#pragma once
#include <cstdint>

namespace Engine {
enum class Ease : std::uint8_t;
class SortingGroup;
template <class T>
class Link;
}  // namespace Engine

namespace Common {
enum class RewardType : int;
struct CropLevelIndex;
struct IPrice;
struct IReward;
struct ITransactionWithAmount;
}  // namespace Common

namespace Features::Playfield::Data {
enum class PlayFieldUnfoldState : int;
enum class PlayfieldExplosionType : int;
namespace Cards {
enum class CardAnimationType : int;
enum class CardBackType : int;
enum class CardChangerType : int;
enum class CardFaceType : int;
enum class CardSuitColorType : int;
enum class CardSuitType : int;
enum class ColorCardType : int;
enum class UnfoldCardType : int;
struct CardCorners;
struct CardValue;
}  // namespace Cards
namespace Challange {
struct ChallengeProperty;
}
namespace CodeBreaker {
enum class DirectionType : int;
}
namespace Events {
enum class OpenedStackCardStatus : int;
}
namespace Frog {
enum class FrogAnimationType : int;
enum class FrogState : int;
enum class FrogStrategyType : int;
}  // namespace Frog
namespace Ladder {
enum class LadderCounterState : int;
enum class LadderState : int;
}  // namespace Ladder
namespace Mouse {
enum class MouseAnimationState : int;
}
namespace SamsTreat {
enum class BonesRewardPosition : int;
}
namespace Scroll {
struct BorderPlayfieldData;
}
namespace Squirrel {
enum class SquirrelAnimationState : int;
}
namespace Stars {
struct StarLogicConfiguration;
}
namespace Streaks {
struct StreakElementProperty;
}
}  // namespace Features::Playfield::Data

namespace Features::Playfield::Views {
class AddNCardView;
class BombView;
class CardView;
class DiceQuestEnergyMeterView;
class GemsBasketView;
class GoldenGladeMeterView;
class LootCardView;
class SurpriseCardView;
class ValueChangerView;
namespace BlockCard::Infrastructure {
class IBlockCardView;
}
namespace CodeBreaker {
class CodeBreakerCloudsView;
class CodeBreakerView;
}  // namespace CodeBreaker
namespace Frog {
class FrogView;
class LilyView;
class WaterDropView;
}  // namespace Frog
namespace Ladder {
class LadderView;
}
namespace Mouse {
class CheeseView;
class MouseView;
}  // namespace Mouse
namespace Particles {
class ITransactionParticlesView;
}
namespace PowerUps {
class SlicedCardView;
class WildDropView;
class WindmillAnimatedCardView;
}  // namespace PowerUps
namespace Reflection {
class ReflectionCardView;
}
namespace Ropes {
class RopeOverlayView;
class RopePinView;
class RopeView;
}  // namespace Ropes
namespace SamsTreat {
class AnimatedBoneView;
class SamsTreatProgressBarView;
class SamsTreatRewardView;
}  // namespace SamsTreat
namespace Squirrel {
class NutView;
class SquirrelView;
}  // namespace Squirrel
namespace Visibility::Infrastructure {
class ICardVisibility;
}
}  // namespace Features::Playfield::Views

namespace Features::Map {
namespace Data::Crops {
enum class CropState : int;
}
namespace Data::Harvest {
struct HarvestAnimationData;
}
namespace Views::Crops {
class CropsView;
}
namespace Views::LevelStone {
class LevelStoneView;
}
namespace Views::LuckyWheel {
class LuckyWheelView;
}
}  // namespace Features::Map

/// Shorter names for the fields of components.
namespace Ecs::Components {
namespace Finance = ::Common;
namespace MapData = ::Features::Map::Data;
namespace MapViews = ::Features::Map::Views;
namespace PlayerData = ::Common;
namespace PlayfieldData = ::Features::Playfield::Data;
namespace PlayfieldViews = ::Features::Playfield::Views;
}  // namespace Ecs::Components
