/*
 * Base for lessons that are tied to one flag in the player's tutorial data. A subclass names its
 * flag in the constructor; IsEnabledTutorial reads it, FinishTutorial sets it and asks for a save,
 * and PromptAround builds prompts from the injected needs. InjectBase has to come before these
 * three, as they all use _base.
 */
#pragma once
#include "base/Cancellation.h"
#include "common/player/queries/TutorialQueries.h"
#include "common/player/records/PlayerData.h"
#include "common/player/repositories/IRepository.h"
#include "common/player/repositories/SaveNotifier.h"
#include "engine/graphics/Sprite.h"
#include "engine/scene/Node.h"
#include "engine/ui/Canvas.h"
#include "store/videos/api/IVideoAdService.h"
#include "tutorials/core/TargetedPrompt.h"
#include "tutorials/core/TutorialStep.h"

namespace Common::Tutorial {

/// A lesson of a video's offer. It comes until the player has once seen it to its end.
template <class TArgs>
class VideoAdTutorial : public TutorialStepControllerWithResult<TArgs, bool> {
 public:
  struct LessonNeeds {
    Ref<IRepository<ITutorialDataPart>> Tutorials;
    Ref<IRequestSaveNotifier> Save;
    Ref<VideoAdService::IVideoAdPlacementAnalytics> Analytics;
    PromptNeeds Prompts;
  };
  void InjectBase(LessonNeeds needs) { _base = std::move(needs); }

 protected:
  explicit VideoAdTutorial(bool TutorialFlags::* flag) : _flag(flag) {}

  bool IsEnabledTutorial() override {
    // A player without stored flags counts as one who has seen no lesson, so the lesson is
    // enabled.
    auto flags = _base.Tutorials->Get()->TutorialFlags;
    return !flags || !((*flags).*_flag);
  }
  void FinishTutorial() {
    // The flag is set before the save is requested, so that the save can include it.
    Update(*_base.Tutorials, [this](auto& tutorials) { FlagsOf(tutorials).*_flag = true; });
    _base.Save->RequestSave();
  }
  TargetedPrompt PromptAround(Engine::Node& target) {
    return {*this, _base.Prompts, target, Engine::Canvas::Around(target)->Root().ViewCamera()};
  }

  LessonNeeds _base;

 private:
  bool TutorialFlags::* _flag;
};

}  // namespace Common::Tutorial
