/*
 * Turns a list of progress values into the widths of the star fills and lights a star once its
 * fill has arrived.
 */
#include "playfield/views/meters/StarMeterView.h"

#include "base/Log.h"
#include "engine/motion/Tween.h"
#include "engine/scene/LinkFields.h"

namespace Features::Playfield::Views {

void StarMeterView::StarView::Describe(Fields<StarView>& f) {
  f("_fill", &StarView::_fill);
  f("_starObject", &StarView::_starObject);
}
void StarMeterView::Describe(Fields<StarMeterView>& f) {
  f("_starViews", &StarMeterView::_starViews);
  f("_particleTarget", &StarMeterView::_particleTarget);
}

void StarMeterView::OnCreated() {
  for (auto& star : _starViews) {
    // The laid-out width is the only record of a full fill, so it must be read before the fill is
    // emptied.
    star.Width = star._fill->SizeDelta().x;
    star._fill->SetSizeDelta({0, star._fill->SizeDelta().y});
    star._starObject->SetActive(false);
  }
}

void StarMeterView::UpdateStars(std::span<const float> progress) {
  if (progress.size() != _starViews.size()) {
    GetLogger<StarMeterView>()->Error("Don't match length in arrays");
    return;
  }
  for (size_t i = 0; i < progress.size(); ++i) SetProgress(_starViews[i], progress[i]);
}

void StarMeterView::SetProgress(const StarView& star, float progress) {
  constexpr float kDuration = 0.3f;
  // A newer value replaces a fill still under way, which then goes on from its present width.
  KillTweens(*star._fill);
  ResizeTo(*star._fill, {std::clamp(progress, 0.f, 1.f) * star.Width, star._fill->SizeDelta().y}, kDuration)
      .OnComplete([object = star._starObject, progress] {
        // Tests the unclamped value: 1.2 fills just the full width and still lights the star, and
        // a later 0.8 puts it out.
        if (object) object->SetActive(progress >= 1);
      });
}

void StarMeterView::OnPointerUp(Engine::PointerEvent& event) { Unpressed(event.Hit && event.Hit->IsBelow(Owner())); }

}  // namespace Features::Playfield::Views
