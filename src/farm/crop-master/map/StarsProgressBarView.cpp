/*
 * Fills the bar on the way to the next crate. Initialize sets the text, width and crate picture as
 * they were before the level, and Show then plays the entrance while Animate counts up to the new
 * stars. Initialize has to come first, as the width grows from whatever the bar has at that
 * moment.
 */
#include "farm/crop-master/map/StarsProgressBarView.h"

#include "base/WhenAll.h"
#include "common/animation/AnimatorTasks.h"
#include "engine/motion/Tween.h"

namespace Features::CropMaster {

void CropMasterStarsProgressBarView::Describe(Fields<CropMasterStarsProgressBarView>& f) {
  f("_animator", &CropMasterStarsProgressBarView::_animator);
  f("_crate", &CropMasterStarsProgressBarView::_crate);
  f("_skins", &CropMasterStarsProgressBarView::_skins);
  f("_text", &CropMasterStarsProgressBarView::_text);
  f("_barFilling", &CropMasterStarsProgressBarView::_barFilling);
}

float CropMasterStarsProgressBarView::CalculateProgressBarWidth(int previousThreshold, int nextThreshold, int stars) {
  int way = nextThreshold - previousThreshold;
  // From 10 to 20 stars, 15 give a share of 0.5 and a width of 80. Equal thresholds would divide
  // by zero, so they give a full bar. The clamp keeps stars outside the range within the bar's
  // ends.
  float share = way ? float(stars - previousThreshold) / float(way) : 1;
  return std::lerp(MinWidth, MaxWidth, std::clamp(share, 0.f, 1.f));
}

void CropMasterStarsProgressBarView::Initialize(const CropMasterStarsProgressBarPayload& progress) {
  SetStars(progress.StarsBefore, progress.NextStarsThreshold);
  SetWidth(
      CalculateProgressBarWidth(progress.PreviousStarsThreshold, progress.NextStarsThreshold, progress.StarsBefore));
  // A crate type without a skin throws here.
  _crate->SetPicture(_skins.at(size_t(progress.NextCrateType)));
}

Task<> CropMasterStarsProgressBarView::Show(CropMasterStarsProgressBarPayload progress, CancellationToken token) {
  co_await WhenAll(TaskList(TriggerAsync(_animator, "ShowBar", token, Common::Sample::Now), Animate(progress, token)));
}

// The payload is taken by value, since it is read again after the delay.
Task<> CropMasterStarsProgressBarView::Animate(CropMasterStarsProgressBarPayload progress, CancellationToken token) {
  co_await Delay(ProgressDelay, token);
  float width =
      CalculateProgressBarWidth(progress.PreviousStarsThreshold, progress.NextStarsThreshold, progress.StarsNow);
  // Runs beside the count below with the same duration, so only the count is awaited.
  Engine::TweenValue(*this, _barFilling->Size().x, width, Duration, [this](float w) { SetWidth(w); });
  co_await Engine::TweenValue(*this, progress.StarsBefore, progress.StarsNow, Duration,
                              [this, threshold = progress.NextStarsThreshold](int stars) {
                                SetStars(stars, threshold);
                                // Listeners hear the same number that the text has just been
                                // given.
                                CurrentStarsUpdated(stars);
                              })
      .Await(token);
}

}  // namespace Features::CropMaster
