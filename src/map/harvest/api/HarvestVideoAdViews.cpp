/*
 * Swaps the harvest popup's plain collect button for a video offer and back, and fills the offer's
 * texts and animations. Showing and hiding both go through SetShown, which also keeps the flag
 * behind IsViewActive. Clicks leave as the two events bound at creation, so whoever listens
 * decides what a click does.
 */
#include "map/harvest/api/HarvestVideoAdViews.h"

#include "base/FrameLoop.h"
#include "common/localization/Localization.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"

namespace Features::Harvest {

void BaseHarvestVideoAdView::Describe(Fields<BaseHarvestVideoAdView>& f) {
  f("_baseCollectButton", &BaseHarvestVideoAdView::_baseCollectButton);
  f("_showVideoAdButtonParent", &BaseHarvestVideoAdView::_showVideoAdButtonParent);
  f("_showVideoAdButton", &BaseHarvestVideoAdView::_showVideoAdButton);
  f("_collectButtonParent", &BaseHarvestVideoAdView::_collectButtonParent);
  f("_collectButton", &BaseHarvestVideoAdView::_collectButton);
  f("_hintTextContainer", &BaseHarvestVideoAdView::_hintTextContainer);
  f("_buttonAnimation", &BaseHarvestVideoAdView::_buttonAnimation);
}

void BaseHarvestVideoAdView::OnCreated() {
  Bind(_showVideoAdButton, ShowVideoAdButtonClick);
  Bind(_collectButton, CollectButtonClick);
}

// After a call the plain collect button is active exactly when the three parts of the offer
// aren't, so the player has one set of buttons at a time.
void BaseHarvestVideoAdView::SetShown(bool isShown) {
  _isViewActive = isShown;
  _baseCollectButton->SetActive(!isShown);
  for (auto& part : {_showVideoAdButtonParent, _collectButtonParent, _hintTextContainer}) part->SetActive(isShown);
}

void TurboHarvestVideoAdView::Describe(Fields<TurboHarvestVideoAdView>& f) {
  f.Base<BaseHarvestVideoAdView>();
  f("_durationText", &TurboHarvestVideoAdView::_durationText);
}

Task<> TurboHarvestVideoAdView::SetDuration(std::int64_t duration) {
  // The text is awaited into a local first, so the label keeps its old words until the translation
  // has arrived.
  auto hours = co_await Common::GetTurboHarvestTranslation(duration);
  _durationText->Set(std::move(hours));
}

void TurboHarvestVideoAdView::PlayButtonAnimation() { _buttonAnimation->Play(); }

void DoubleHarvestVideoAdView::Describe(Fields<DoubleHarvestVideoAdView>& f) {
  f.Base<BaseHarvestVideoAdView>();
  f("_hintText", &DoubleHarvestVideoAdView::_hintText);
  f("VideoButtonRegularAnimationName", &DoubleHarvestVideoAdView::_videoButtonRegularAnimationName);
  f("VideoButtonTutorialAnimationName", &DoubleHarvestVideoAdView::_videoButtonTutorialAnimationName);
}

void DoubleHarvestVideoAdView::SetHintText(std::string hintText) { _hintText->Set(std::move(hintText)); }
void DoubleHarvestVideoAdView::PlayVideoButtonRegularAnimation() {
  _buttonAnimation->Play(_videoButtonRegularAnimationName);
}
void DoubleHarvestVideoAdView::PlayVideoButtonTutorialAnimation() {
  _buttonAnimation->Play(_videoButtonTutorialAnimationName);
}

Task<> DoubleHarvestVideoAdView::WaitForVideoButtonAnimationEnd(CancellationToken token) {
  // An empty link counts as over, so that the wait ends instead of reaching through it. As the
  // clip is asked for by name, the wait also ends when another clip has taken its place.
  auto isOver = [this] { return !_buttonAnimation || !_buttonAnimation->IsPlaying(_videoButtonTutorialAnimationName); };
  co_await WaitUntil(isOver, std::move(token));
}

}  // namespace Features::Harvest
