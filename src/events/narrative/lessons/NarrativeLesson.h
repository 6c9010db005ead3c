#pragma once
#include "common/localization/Localization.h"
#include "common/player/records/PlayerData.h"
#include "common/player/records/TutorialRecords.h"
#include "events/narrative/config/NarrativeConfigDataProvider.h"
#include "tutorials/core/TargetedPrompt.h"
#include "tutorials/core/TutorialStep.h"

namespace Features::Narrative {

/// A lesson that points at a button.
struct ButtonLessonLayout {
  Common::Tutorial::HoleLayout Hole;
  bool IsShownAtOnce = false;  ///< else the mask, the words and the area to tap come one after the other
};

/// A second base class for the steps of the story's lessons.
class NarrativeLesson {
 public:
  static constexpr float kMaskAlpha = 0.82f;

  struct LessonNeeds {
    Ref<Common::IRepository<Common::ITutorialDataPart>> Tutorials;
    Ref<NarrativeConfigDataProvider> Configs;
    Common::Tutorial::PromptNeeds Prompts;
  };
  virtual ~NarrativeLesson() = default;
  void InjectBase(LessonNeeds needs) { _base = std::move(needs); }

 protected:
  bool IsPuzzleKnown() const {
    return _base.Tutorials->Get()->TutorialFlags->TutorialMissionsV4NarrativesPuzzleCompleted;
  }
  bool IsCollectionKnown() const {
    return _base.Tutorials->Get()->TutorialFlags->TutorialMissionsV4NarrativesFirstCollectionCompleted;
  }
  void MarkPuzzleKnown() const;
  /// The puzzle then needs no introduction either.
  void MarkCollectionKnown() const;

  /// Ends after the tap, which doesn't press the button itself. False, without showing anything, for a button that is
  /// out of sight.
  Task<bool> PointAt(Engine::Link<Engine::Node> button, ButtonLessonLayout layout,
                     Common::LocalizationConstantData text, CancellationToken token);
  /// Lights an area and ends with a tap anywhere, or after a while. `onDark` may clear a place for the words, which
  /// then come half a second later.
  Task<> Explain(Engine::Link<Engine::Node> target, Common::Tutorial::HoleLayout hole,
                 Common::LocalizationConstantData text, CancellationToken token, std::function<void()> onDark = {});

  LessonNeeds _base;

 private:
  ControllerBase& Step() { return dynamic_cast<ControllerBase&>(*this); }
};

/// A step without a result.
template <class TArgs = Unit>
class NarrativeLessonStep : public Common::Tutorial::TutorialStepController<TArgs>, public NarrativeLesson {};

}  // namespace Features::Narrative
