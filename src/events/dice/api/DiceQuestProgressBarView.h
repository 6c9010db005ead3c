#pragma once
#include "base/Cancellation.h"
#include "base/Event.h"
#include "base/Fields.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Slider.h"

namespace Features::DiceQuest {

/// The energy on its way to the next dice. A bar that is full fades and begins anew with what is left.
class DiceQuestProgressBarView : public Engine::Component {
 public:
  /// Seconds for a whole bar, and for its fading.
  struct AnimConfig {
    float ProgressDuration = 3.7f, FadeDuration = 2.1f;
    static void Describe(Fields<AnimConfig>& f);
  };

  Event<> BarFilled;
  Event<> FillingCompleted;  ///< all that has come is shown

  bool IsFilling() const { return _isFilling; }
  void SetBarSize(int size);
  /// Jumps there, unless the bar is just filling.
  void SetEnergy(int energyCount);
  void AddEnergy(int energyCount, CancellationToken token);
  /// Moves the bar to a new total, which may also be less.
  void UpdateEnergy(int energyCount, CancellationToken token);
  static void Describe(Fields<DiceQuestProgressBarView>& f);

 private:
  Task<> Fill(CancellationToken token);
  Task<> FillSteps(CancellationToken token);
  float Share() const { return float(_currentSize) / float(_barSize); }

  Engine::Link<Engine::Slider> _progressBar;
  Engine::Link<Engine::CanvasGroup> _image;  // what fades
  AnimConfig _animationConfig;
  int _bufferSize = 0;  // has come and isn't shown yet
  int _currentSize = 0, _barSize = 1;
  bool _isFilling = false;
};

}  // namespace Features::DiceQuest
