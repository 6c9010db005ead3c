/*
 * Plays two kinds of loader through animator triggers. Show switches the node on before its
 * trigger, and the waits also end when the view is destroyed, through the linked token. The text
 * loader switches its node off after hiding; the clouds leave theirs on.
 */
#include "presentation/windows/loaders/LoaderViews.h"

#include "common/animation/AnimatorTasks.h"
#include "engine/text/Text.h"

namespace Common {

void ElasticLoaderView::Describe(Fields<ElasticLoaderView>& f) {
  f("_animator", &ElasticLoaderView::_animator);
  f("_loaderText", &ElasticLoaderView::_loaderText);
  f("_loaderShowTriggerName", &ElasticLoaderView::_loaderShowTriggerName);
  f("_loaderHideTriggerName", &ElasticLoaderView::_loaderHideTriggerName);
}

void ElasticLoaderView::InitView(std::string loadingText) {
  _loaderText->Set(std::move(loadingText));
  // Hidden until Show, so the loader is not seen before its animation.
  Owner().SetActive(false);
}

Task<> ElasticLoaderView::Show(CancellationToken token) {
  Owner().SetActive(true);
  return TriggerAsync(*_animator, _loaderShowTriggerName, GetLinkedToken(std::move(token), Destroyed()), Sample::Now);
}

Task<> ElasticLoaderView::Hide(CancellationToken token) {
  // Awaited first: switching the node off earlier would cut the animation short.
  co_await TriggerAsync(*_animator, _loaderHideTriggerName, GetLinkedToken(std::move(token), Destroyed()), Sample::Now);
  Owner().SetActive(false);
}

void LoaderCloudsView::Describe(Fields<LoaderCloudsView>& f) {
  f("_cloudAnimator", &LoaderCloudsView::_cloudAnimator);
  f("_preloader", &LoaderCloudsView::_preloader);
  f("_cloudsOpen", &LoaderCloudsView::_cloudsOpen);
  f("_cloudsClose", &LoaderCloudsView::_cloudsClose);
}

Task<> LoaderCloudsView::Show(CancellationToken token) {
  Owner().SetActive(true);
  // The preloader may be missing; the animator may not.
  if (_preloader) _preloader->SetActive(true);
  // Closing clouds are what covers the screen, so showing plays the close trigger.
  return TriggerAsync(*_cloudAnimator, _cloudsClose, GetLinkedToken(std::move(token), Destroyed()), Sample::Now);
}

Task<> LoaderCloudsView::Hide(CancellationToken token) {
  if (_preloader) _preloader->SetActive(false);
  return TriggerAsync(*_cloudAnimator, _cloudsOpen, GetLinkedToken(std::move(token), Destroyed()));
}

}  // namespace Common
