#pragma once
#include "base/Event.h"
#include "base/Fields.h"
#include "engine/input/Pointer.h"
#include "engine/scene/Component.h"
#include "engine/scene/Link.h"
#include "presentation/animation/AnimationAdapter.h"
#include "presentation/animation/AnimationTimeline.h"

namespace Features::AnimalsOnMap {

namespace ZavMapAnimationNames {
inline constexpr auto ZavAnimationSleep = "sleep", ZavAnimationWake = "wake", ZavAnimationTurn = "turn",
                      ZavAnimationScratch = "scrath", ZavAnimationButterfly = "butterfly",
                      ZavAnimationIdleButterfly = "idle_butterfly", ZavAnimationBackToSleep = "back_to_sleep",
                      ZavAnimationDogBark = "dog_bark";
}

/// The dog on the map. Awake it idles, and after each bark it lies down again.
class ZavMapView : public Engine::Component, public Engine::IPointerClick {
 public:
  static constexpr double TimeOut = 1;  ///< the least seconds between two barks

  ZavMapView();

  Event<> ZavClicked;

  void Initialize() { _currentAnimationTimeline->GoToNextFrame(*_animationAdapter); }
  /// Whether the dog has begun to bark, or to fall asleep. A sleeping dog only wakes up.
  bool BarkOrSleep(bool shallSleep);

  void OnPointerClick(Engine::PointerEvent&) override { ZavClicked(); }
  static void Describe(Fields<ZavMapView>& f) { f("_animationAdapter", &ZavMapView::_animationAdapter); }

 protected:
  void OnUpdate() override;

 private:
  void GoTo(Common::IAnimationTimeline& timeline, const char* animation);

  Engine::Link<Common::AnimationAdapter> _animationAdapter;
  Common::RandomAnimationTimeline _randomAnimationTimeline;
  Common::SequentialAnimationTimeline _sleepAnimationTimeline, _transitionAnimationTimeline;
  Common::IAnimationTimeline* _currentAnimationTimeline = &_randomAnimationTimeline;
  double _lastTimeStep = 0;
};

}  // namespace Features::AnimalsOnMap
