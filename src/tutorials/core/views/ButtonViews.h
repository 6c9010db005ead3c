#pragma once
#include "engine/ui/Button.h"
#include "presentation/audio/AudioComponents.h"
#include "tutorials/core/views/TutorialView.h"

namespace Common::Tutorial {

/// An unseen area that takes touches above a lesson's mask, and passes them on to the button below it.
class TutorialCloneButtonView : public TutorialView,
                                public Engine::IPointerClick,
                                public Engine::IPointerDown,
                                public Engine::IPointerUp,
                                public Engine::IPointerEnter,
                                public Engine::IPointerExit {
 public:
  Event<> ButtonClicked;

  /// The button may be none. It is clicked once at most.
  void CopyEvents(Engine::Link<Engine::Button> button, bool playDefaultAudio);
  void ClearEvents() { CopyEvents(nullptr, false); }

  void OnPointerClick(Engine::PointerEvent& event) override;
  void OnPointerDown(Engine::PointerEvent& event) override { PassOn(&IPointerDown::OnPointerDown, event); }
  void OnPointerUp(Engine::PointerEvent& event) override { PassOn(&IPointerUp::OnPointerUp, event); }
  void OnPointerEnter(Engine::PointerEvent& event) override { PassOn(&IPointerEnter::OnPointerEnter, event); }
  void OnPointerExit(Engine::PointerEvent& event) override { PassOn(&IPointerExit::OnPointerExit, event); }
  static void Describe(Fields<TutorialCloneButtonView>& f);

 private:
  template <class I>
  void PassOn(void (I::*operation)(Engine::PointerEvent&), Engine::PointerEvent& event) {
    if (_target) Engine::Send(_target->Owner(), operation, event);
  }

  Engine::Link<Audio> _defaultOnClickAudio;
  Engine::Link<Engine::Button> _target;
  bool _playsDefaultAudio = false;
};

/// An unseen button that fills its parent.
class TutorialScreenButtonView : public TutorialView {
 public:
  Engine::Button& Button() const { return *Owner().Get<Engine::Button>(); }
  void PlayAudio() { Owner().Get<Audio>()->Play(); }
  static void Describe(Fields<TutorialScreenButtonView>&) {}
};

}  // namespace Common::Tutorial
