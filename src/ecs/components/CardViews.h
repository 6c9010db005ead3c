/*
 * Gives entities their link to what is drawn, as plain data with no methods. Each struct wraps a
 * single value, and several wrap the same type, so the struct and not the field says what the
 * value is for. Views are held by link, animation states as enums by value, and cancellation
 * sources as optionals. Views and enums are only declared through Forward.h: a system that calls a
 * view or names a state has to include its definition. The field is called View, Value or after
 * the view itself, so generic code cannot count on one name.
 */
#pragma once
#include <optional>

#include "base/Cancellation.h"
#include "ecs/components/Forward.h"
#include "engine/scene/Link.h"

// The views of cards and of what they carry, what these show, and what cancels their animations.

namespace Ecs::Components::Playfield::Views {
struct BlockCardViewComponent {
  Engine::Link<PlayfieldViews::BlockCard::Infrastructure::IBlockCardView> BlockCardView;
};
// The enum is stored by value although its enumerators are unknown here: its declaration fixes int
// as the underlying type, and with it the size.
struct CardAnimationTypeComponent {
  PlayfieldData::Cards::CardAnimationType Value{};
};
// Starts without a source, so having this component does not yet mean that there is something to
// cancel. Test Value before dereferencing it.
struct CardCancellationTokenSourceComponent {
  std::optional<CancellationSource> Value;
};
struct CardViewComponent {
  Engine::Link<PlayfieldViews::CardView> View;
};
struct CurrentMouseAnimationStateComponent {
  PlayfieldData::Mouse::MouseAnimationState Value{};
};
struct LadderStateComponent {
  PlayfieldData::Ladder::LadderState Value{};
};
// Shares its enum with CurrentMouseAnimationStateComponent but is a type apart, so one entity can
// hold both. Setting this one leaves the current state as it is.
struct PendingMouseAnimationStateComponent {
  PlayfieldData::Mouse::MouseAnimationState Value{};
};
struct ReflectionCardViewComponent {
  Engine::Link<PlayfieldViews::Reflection::ReflectionCardView> View;
};
// Held by Ref, while the other view types in these components are held by Engine::Link.
struct VisibilitySwitchComponent {
  Ref<PlayfieldViews::Visibility::Infrastructure::ICardVisibility> CardVisibility;
};
}  // namespace Ecs::Components::Playfield::Views

namespace Ecs::Components::Playfield::Cards::SurpriseCards {
struct SurpriseCardViewCancellationTokenComponent {
  std::optional<CancellationSource> Value;
};
struct SurpriseCardViewComponent {
  Engine::Link<PlayfieldViews::SurpriseCardView> View;
};
}  // namespace Ecs::Components::Playfield::Cards::SurpriseCards

namespace Ecs::Components::Playfield::Cards::AddNCards {
struct AddNCardViewComponent {
  Engine::Link<PlayfieldViews::AddNCardView> View;
};
}  // namespace Ecs::Components::Playfield::Cards::AddNCards

namespace Ecs::Components::Playfield::Cards::Addons {
namespace Bomb::View {
// Distinct from CardCancellationTokenSourceComponent, so an entity can hold both and a system can
// replace this source without touching the card's.
struct BombViewCancellationTokenComponent {
  std::optional<CancellationSource> Value;
};
struct BombViewComponent {
  Engine::Link<PlayfieldViews::BombView> BombView;
};
}  // namespace Bomb::View
namespace Cheese::View {
// The view is declared under Mouse, the component under Cheese: the two paths do not mirror each
// other.
struct CheeseViewComponent {
  Engine::Link<PlayfieldViews::Mouse::CheeseView> CheeseView;
};
}  // namespace Cheese::View
namespace Frog::View {
struct CurrentFrogAnimationComponent {
  PlayfieldData::Frog::FrogAnimationType Value{};
};
struct FrogCancellationTokenSourceComponent {
  std::optional<CancellationSource> Value;
};
struct FrogViewComponent {
  Engine::Link<PlayfieldViews::Frog::FrogView> Value;
};
struct WaterDropViewComponent {
  Engine::Link<PlayfieldViews::Frog::WaterDropView> Value;
};
}  // namespace Frog::View
namespace Lily::View {
struct LilyViewComponent {
  Engine::Link<PlayfieldViews::Frog::LilyView> LilyView;
};
}  // namespace Lily::View
namespace Mouse::View {
struct MouseViewComponent {
  // The field may bear the name of its class because the type is written with its namespace.
  Engine::Link<PlayfieldViews::Mouse::MouseView> MouseView;
};
}  // namespace Mouse::View
namespace Nut::View {
struct NutViewComponent {
  Engine::Link<PlayfieldViews::Squirrel::NutView> NutView;
};
}  // namespace Nut::View
namespace Ropes::View {
struct RopeOverlayViewComponent {
  Engine::Link<PlayfieldViews::Ropes::RopeOverlayView> View;
};
struct RopePinViewComponent {
  Engine::Link<PlayfieldViews::Ropes::RopePinView> View;
};
struct RopeViewComponent {
  Engine::Link<PlayfieldViews::Ropes::RopeView> View;
};
}  // namespace Ropes::View
namespace Squirrel::View {
// Value starts at 0, which looks the same as a state of 0 that was set. Only the absence of the
// component can tell that there is no state.
struct CurrentSquirrelAnimationStateComponent {
  PlayfieldData::Squirrel::SquirrelAnimationState Value{};
};
struct PendingSquirrelAnimationStateComponent {
  PlayfieldData::Squirrel::SquirrelAnimationState Value{};
};
struct SquirrelViewComponent {
  Engine::Link<PlayfieldViews::Squirrel::SquirrelView> SquirrelView;
};
}  // namespace Squirrel::View
namespace ValueChanger::View {
struct ValueChangerViewComponent {
  Engine::Link<PlayfieldViews::ValueChangerView> ValueChangerView;
};
}  // namespace ValueChanger::View
}  // namespace Ecs::Components::Playfield::Cards::Addons

namespace Ecs::Components::Playfield::Ladder::View {
// The alias PlayfieldViews matters here: a bare Ladder:: would find the enclosing namespace of
// components, not the one of views.
struct LadderViewComponent {
  Engine::Link<PlayfieldViews::Ladder::LadderView> LadderView;
};
}  // namespace Ecs::Components::Playfield::Ladder::View

namespace Ecs::Components::Playfield::LootCard {
struct LootCardViewComponent {
  Engine::Link<PlayfieldViews::LootCardView> View;
};
}  // namespace Ecs::Components::Playfield::LootCard

namespace Ecs::Components::Playfield::Particles::View {
// Finance is an alias of ::Common. The amount comes from this transaction, not from a number
// copied into the component.
struct TransactionParticlesRewardComponent {
  Ref<Finance::ITransactionWithAmount> Value;
};
struct TransactionParticlesViewComponent {
  Engine::Link<PlayfieldViews::Particles::ITransactionParticlesView> Value;
};
}  // namespace Ecs::Components::Playfield::Particles::View

namespace Ecs::Components::Playfield::PowerUps {
namespace SliceCards::Visual {
struct SlicedCardViewComponent {
  Engine::Link<PlayfieldViews::PowerUps::SlicedCardView> View;
};
}  // namespace SliceCards::Visual
namespace WildDrop::Visual {
struct WildDropViewComponent {
  Engine::Link<PlayfieldViews::PowerUps::WildDropView> WildDropView;
};
}  // namespace WildDrop::Visual
namespace Windmill::Visual {
struct WindmillCardViewComponent {
  Engine::Link<PlayfieldViews::PowerUps::WindmillAnimatedCardView> View;
};
}  // namespace Windmill::Visual
}  // namespace Ecs::Components::Playfield::PowerUps

namespace Ecs::Components::Playfield::Streak {
struct StreakCardCancellationTokenSourceComponent {
  std::optional<CancellationSource> Value;
};
}  // namespace Ecs::Components::Playfield::Streak
