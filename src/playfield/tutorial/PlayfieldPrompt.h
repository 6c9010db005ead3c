#pragma once
#include "playfield/tutorial/PlayfieldTutorialStep.h"
#include "tutorials/core/TutorialPrompt.h"

namespace Common::Tutorial {

/// A prompt around one thing of a level. Offsets count from that anchor, in the units of the anchor's parent.
///
///   PlayfieldPrompt prompt(*this, NodeOf(card));
///   prompt.AddHighlighter();
///   prompt.AddHand({180, -100}, 50);
///   prompt.AddCloneButton(NodeOf(card).Size());
///   co_await prompt.RunFor(card, token);
class PlayfieldPrompt : public TutorialPrompt {
 public:
  enum class Scale { AsBoard, AsMeters };  ///< of texts and pointers
  enum class Tap { Screen, Clone, None };  ///< None: the level has ended meanwhile

  PlayfieldPrompt(PlayfieldTutorialStep& step, Engine::Node& anchor, Scale scale = Scale::AsBoard);
  ~PlayfieldPrompt();

  /// The place counts in the world of the tutorial canvas.
  Engine::vec2 Project(Engine::vec2 offset = {}) const { return Project(*_anchor, offset); }
  Engine::vec2 Project(Engine::Node& otherAnchor, Engine::vec2 offset) const;

  void AddSound();
  /// A hole that shrinks onto the anchor and what belongs to it, and shows nothing by halves. Touches don't get through
  /// from Initialize on.
  void AddHighlighter(const std::vector<Engine::Node*>& others = {});
  /// Glows around the anchor, where there is no highlighter.
  void AddGlow();
  void AddText(std::string text, float delay = 0);
  void AddHand(Engine::vec2 offset, float angle, TutorialHandAnimationType animation = TutorialHandAnimationType::Tap,
               float delay = 0, float scale = 1);
  /// The arrow leads from the text to what the prompt shows. The key is a TutorialArrowKey.
  void AddArrow(const char* key = TutorialArrowKey::RoundArrowKey);
  void AddAnimatedArrow(Engine::vec2 offset, Engine::vec3 rotation, float delay = 0);
  void AddThreeArrows(Engine::vec2 offset);
  /// Belongs before the clone, where there are both. The tap ends the prompt and acts on nothing else.
  void AddScreenButton();
  void AddCloneButton(Engine::vec2 size, Engine::Link<Engine::Button> target = {}, Engine::vec2 offset = {});
  /// A glow and a text with an arrow, until a tap anywhere.
  void AddExplanation(std::string text);

  /// Shows everything and waits for the tap, after Initialize.
  Task<Tap> Present(CancellationToken token);
  /// Initializes, presents and kills.
  Task<Tap> Run(CancellationToken token);
  /// The same; a tap on the clone goes to the card, as soon as the level takes one.
  Task<> RunFor(PlayFieldEntity& card, CancellationToken token);
  /// Only the wait for the tap, after Show.
  Task<Tap> WaitForTapOrFinish(CancellationToken token);

 private:
  PlayfieldTutorialStep& _lesson;
  Engine::Link<TutorialCanvas> _overlay;
  Engine::Link<Engine::Node> _anchor;
  std::vector<Tap> _taps;  // what each button stands for
};

}  // namespace Common::Tutorial
