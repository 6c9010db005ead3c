// What a test sees of the lessons, and how it answers them.
#pragma once
#include "engine/ui/Canvas.h"
#include "tests/GameTest.h"
#include "tutorials/core/TutorialActionNeeds.h"

/// The view of this kind that a lesson shows now; none when there is none.
template <class TView>
TView* ShownByLesson(const GameTest& game) {
  for (auto* view : game.Screen.Scene.Root().template AllBelow<TView>(Engine::Search::ActiveOnly)) {
    if (view->Owner().template GetAbove<Engine::Canvas>() && view->CanvasGroup().Alpha() > 0) return view;
  }
  return nullptr;
}

inline bool IsPrompting(const GameTest& game) {
  return game.Resolve<Common::Tutorial::TutorialCanvas>()->OpenPrompts > 0;
}

/// Fails where the words of a lesson lie on what they speak of, on what is to be tapped, or on cards that the player
/// needs: at each size of the screen. With PICTURES=1 LESSON_WORDS=1 every lesson is drawn: build/pictures/words_*.
void CheckWords(GameTest& game);

/// Taps where the finger of the hand is, else on the area that the prompt lets through, else in a corner.
inline void AnswerPrompt(GameTest& game, double secondsAfter = 0.7) {
  using namespace Common::Tutorial;
  game.Play(1.2);
  CheckWords(game);
  Engine::vec2 pixel(5);
  if (auto* clone = ShownByLesson<TutorialCloneButtonView>(game)) pixel = clone->Owner().WorldPosition();
  if (auto* hand = ShownByLesson<TutorialHandView>(game)) pixel = hand->Owner().Find("Ripple")->WorldPosition();
  game.Input.Tap(pixel);
  game.Play(secondsAfter);
}
