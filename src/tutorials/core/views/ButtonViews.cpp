#include "tutorials/core/views/ButtonViews.h"

namespace Common::Tutorial {

void TutorialCloneButtonView::Describe(Fields<TutorialCloneButtonView>& f) {
  f("_defaultOnClickAudio", &TutorialCloneButtonView::_defaultOnClickAudio);
}

void TutorialCloneButtonView::CopyEvents(Engine::Link<Engine::Button> button, bool playDefaultAudio) {
  _target = button;
  _playsDefaultAudio = playDefaultAudio;
}

void TutorialCloneButtonView::OnPointerClick(Engine::PointerEvent& event) {
  if (_playsDefaultAudio || !_target) _defaultOnClickAudio->Play();
  PassOn(&IPointerClick::OnPointerClick, event);
  ClearEvents();  // a second tap before the lesson goes on must not buy twice
  ButtonClicked();
}

}  // namespace Common::Tutorial
