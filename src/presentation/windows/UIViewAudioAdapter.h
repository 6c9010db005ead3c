#pragma once
#include "presentation/audio/AudioComponents.h"

namespace Common {

/// Lets the view on its node be heard as it comes and goes.
class UIViewAudioAdapter : public AudioBehaviourBase {
 public:
  static constexpr bool kOnePerNode = true;
  static void Describe(Fields<UIViewAudioAdapter>& f);

 protected:
  void OnCreated() override;

 private:
  AudioAsset _audioOnStartShow, _audioOnStartHide;  // either may be missing
  AudioFadeConfig _audioFadeConfigOnStartShow, _audioFadeConfigOnStartHide;
  Subscription _showStarted, _hideStarted;
};

}  // namespace Common
