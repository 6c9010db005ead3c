/*
 * Plays one sound when the view on the same node starts to show and another when it starts to
 * hide, by subscribing to the view's two events.
 */
#include "presentation/windows/UIViewAudioAdapter.h"

#include "presentation/windows/UIView.h"

namespace Common {

void UIViewAudioAdapter::Describe(Fields<UIViewAudioAdapter>& f) {
  f.Base<AudioBehaviourBase>();
  f("_audioOnStartShow", &UIViewAudioAdapter::_audioOnStartShow);
  f("_audioOnStartHide", &UIViewAudioAdapter::_audioOnStartHide);
  f("_audioFadeConfigOnStartShow", &UIViewAudioAdapter::_audioFadeConfigOnStartShow);
  f("_audioFadeConfigOnStartHide", &UIViewAudioAdapter::_audioFadeConfigOnStartHide);
}

void UIViewAudioAdapter::OnCreated() {
  AudioBehaviourBase::OnCreated();
  // Adds the view if the node has none yet, so it doesn't matter which component is created first.
  auto& view = Owner().GetOrAdd<UIView>();
  _showStarted =
      view.ShowStarted.Subscribe(this, [this] { PlayAudio(_audioOnStartShow, _audioFadeConfigOnStartShow); });
  _hideStarted =
      view.HideStarted.Subscribe(this, [this] { PlayAudio(_audioOnStartHide, _audioFadeConfigOnStartHide); });
}

}  // namespace Common
