#pragma once
#include "tutorials/core/TutorialActionNeeds.h"
#include "tutorials/core/TutorialCanvas.h"
#include "tutorials/core/TutorialPrompt.h"

namespace Engine {
class Camera;
}

namespace Common::Tutorial {

/// A member of the Needs of a step that shows TargetedPrompts.
struct PromptNeeds {
  Ref<TutorialCanvas> Overlay;
  TutorialActionNeeds Actions;
};

/// Without an end size it is close around the target.
struct HoleLayout {
  Engine::vec2 Offset{0}, StartSize{2100}, EndSize{0};
  float Alpha = 0.7f;
  TutorialHighlighterMaskType Mask = TutorialHighlighterMaskType::Circle;
};
struct HandLayout {
  Engine::vec2 Offset{0};
  float Angle = 0, Scale = 1;
  TutorialHandAnimationType Animation = TutorialHandAnimationType::Tap;
  float Delay = 0;  ///< seconds
};

/// A prompt around one node of another canvas or of the world. Offsets count from the middle of that node; they and all
/// sizes are in the units of its parent.
class TargetedPrompt : public TutorialPrompt {
 public:
  /// Without a camera the target lies on a canvas above the screen.
  TargetedPrompt(ControllerBase& step, const PromptNeeds& needs, Engine::Node& target, const Engine::Camera* camera);

  /// The place counts in the world of the lessons' canvas.
  Engine::vec2 Project(Engine::vec2 offset = Engine::vec2(0)) const { return _middle + offset * _pixelsPerUnit; }
  /// A target that the player can't tap must get no mask.
  bool IsTargetOnScreen() const;

  void AddHighlighter(const HoleLayout& hole);
  void AddHand(const HandLayout& hand);
  void AddText(std::string text, bool slides = false);
  /// The arrow leads from the text to the target. The key is a TutorialArrowKey.
  void AddArrow(const char* key = TutorialArrowKey::RoundArrowKey);
  /// For a prompt without a mask.
  void AddGlow();
  /// Passes its tap on to the button, which may be none.
  void AddCloneButton(Engine::vec2 size, Engine::Link<Engine::Button> button = nullptr,
                      Engine::vec2 offset = Engine::vec2(0));
  /// A tap area with the click of a button.
  void AddAudibleCloneButton(Engine::vec2 size);
  /// A tap anywhere counts.
  void AddScreenButton();

 private:
  const PromptNeeds& _use;
  Engine::vec2 _middle;
  Engine::Rect _area;            // of the target on the screen
  float _pixelsPerUnit, _scale;  // a unit of the target: on the screen, and in those of the lessons' canvas
};

}  // namespace Common::Tutorial
