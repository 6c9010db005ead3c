/*
 * Initializes the audio manager as a step of the loading.
 */
#pragma once
#include "common/startup/LoadingStep.h"
#include "presentation/audio/AudioManager.h"

namespace Common {

class AudioManagerInitController : public BaseLoadingStepController {
 public:
  explicit AudioManagerInitController(Ref<AudioManager> audio) : _audioManager(std::move(audio)) {}
  // Steps run in rising order, so this one waits for CommonClassesBootstrapController, whose order
  // is 1.
  int Order() const override { return 2; }

 protected:
  Task<> Running(CancellationToken token) override { return _audioManager->Initialize(std::move(token)); }

 private:
  Ref<AudioManager> _audioManager;
};

}  // namespace Common
