#pragma once
#include "ecs/PlayField.h"
#include "framework/systems/EcsNames.h"

namespace Features::Playfield::Timeline {

/// Moves the time of all timelines on and ends those that are over. Before everything else that is seen in a tick.
class PlayfieldApplyCurrentKeyIndexTimelineSystem : public EcsSystemController, public Common::Ecs::IExecuteSystem {
 public:
  explicit PlayfieldApplyCurrentKeyIndexTimelineSystem(Ref<PlayFieldContext> playField);
  void Execute() override;

 private:
  std::vector<PlayFieldGroup> _running;  // by kind
};

/// Puts things where their timelines have them. After everything that starts or changes one.
class PlayfieldEvaluateTimelineSystem : public EcsSystemController, public Common::Ecs::IExecuteSystem {
 public:
  explicit PlayfieldEvaluateTimelineSystem(Ref<PlayFieldContext> playField);
  void Execute() override;

 private:
  std::vector<PlayFieldGroup> _running;  // by kind
};

}  // namespace Features::Playfield::Timeline
