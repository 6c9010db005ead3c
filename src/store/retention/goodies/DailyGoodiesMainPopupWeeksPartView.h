#pragma once
#include <string>
#include <vector>

#include "assets/provider/ViewTemplate.h"
#include "base/Cancellation.h"
#include "base/Fields.h"
#include "common/animation/AnimatorTasks.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Component.h"
#include "engine/scene/Link.h"
#include "engine/scene/Node.h"
#include "engine/text/Text.h"
#include "engine/ui/Image.h"
#include "presentation/audio/AudioComponents.h"
#include "store/retention/goodies/DailyGoodiesController.h"
#include "store/retention/goodies/DailyGoodiesCrateView.h"

namespace Features::DailyGoodies {

/// The board: four weeks of crates side by side on a strip, and today's crate, which comes to the front and opens.
class DailyGoodiesMainPopupWeeksPartView : public Engine::Component {
 public:
  /// Makes the weeks. The strip stands at the last one.
  Task<> InitCrates(DailyGoodiesDescriptionData board, Common::ViewTemplate<Engine::Node> week);
  const std::string& CurrentDayText() const { return CurrentCrate().LevelText->Get(); }

  Task<> PlayShowStartAnimation(CancellationToken token) {
    return Common::TriggerAsync(_animator, "weeks_show", token, Common::Sample::Now);
  }
  Task<> GetMoveContentToWeekAnimation(float time, int weekNumber, CancellationToken token);
  Task<> PlayMissedDaysAnimation(CancellationToken token);
  Task<> PlayNewGiftAnimation(CancellationToken token);
  /// Also after those above were cancelled: the crate then jumps to the front. The weeks go meanwhile.
  Task<> PlayOpenCrateAnimation(CancellationToken token);

  static void Describe(Fields<DailyGoodiesMainPopupWeeksPartView>& f);

 private:
  DailyGoodiesCrateView& CurrentCrate() const { return *_crateViews[size_t(_currentDay - 1)]; }
  float PositionOfWeek(int weekNumber) const { return float(weekNumber - 1) * _weekDistance; }
  void MoveWeeksToTheBack() const;
  void SwitchToCrateWithAnimation();
  Task<> PlayAudioAfter(Engine::Link<Common::Audio> audio, float delay, CancellationToken token);

  Engine::Link<Engine::Node> _contentParentTransform, _zavParent;
  Engine::Link<Engine::Animator> _animator;
  // The crate in front. The template shows it at its final place.
  Engine::Link<Engine::Animator> _crateWithAnimation;
  Engine::Link<Engine::Image> _frontBox, _frontLid;
  Engine::Link<Engine::Text> _frontText;
  Engine::Link<Common::Audio> _missedDaysAudio, _crateInFrontAudio;
  float _weekDistance = 0;
  Engine::vec4 _cratesColorWhenInBack{0.5f, 0.5f, 0.5f, 1};

  std::vector<Engine::Link<Engine::Node>> _weekTransforms;
  std::vector<Engine::Link<DailyGoodiesCrateView>> _crateViews;
  int _currentDay = 1, _currentWeek = 1, _missedDays = 0;
};

}  // namespace Features::DailyGoodies
