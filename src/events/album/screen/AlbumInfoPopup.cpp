#include "events/album/screen/AlbumInfoPopup.h"

#include "common/animation/AnimatorTasks.h"
#include "engine/motion/Tween.h"
#include "engine/ui/CanvasGroup.h"

namespace Features::Collectibles::Album {

AlbumInfoPopupPage ToAlbumInfoPopupPage(AlbumInfoPopupRequestSource source) {
  switch (source) {
    case AlbumInfoPopupRequestSource::Album: return AlbumInfoPopupPage::HowToPlay;
    case AlbumInfoPopupRequestSource::CrownCenter: return AlbumInfoPopupPage::CrownCenter;
  }
  throw ArgumentOutOfRange("source", std::to_string(int(source)));
}

void AlbumInfoPopupPageView::Describe(Fields<AlbumInfoPopupPageView>& f) {
  f("_type", &AlbumInfoPopupPageView::Type);
  f("_pageAnimator", &AlbumInfoPopupPageView::_pageAnimator);
}

void AlbumInfoPopupPageView::SetVisibilityState(bool isVisible) const {
  _pageAnimator->SetTrigger(isVisible ? "page_show" : "page_hide");
}
Task<> AlbumInfoPopupPageView::SlideToShow(int direction, CancellationToken token) const {
  return Common::TriggerAsync(_pageAnimator, direction < 0 ? "page_right_show" : "page_left_show", std::move(token),
                              Common::Sample::Now);
}
Task<> AlbumInfoPopupPageView::SlideToHide(int direction, CancellationToken token) const {
  return Common::TriggerAsync(_pageAnimator, direction < 0 ? "page_right_hide" : "page_left_hide", std::move(token),
                              Common::Sample::Now);
}

void AlbumInfoPopupView::Describe(Fields<AlbumInfoPopupView>& f) {
  f.Base<ClosableWindow>();
  f("_leftArrowButton", &AlbumInfoPopupView::_leftArrowButton);
  f("_rightArrowButton", &AlbumInfoPopupView::_rightArrowButton);
  f("_pages", &AlbumInfoPopupView::_pages);
  f("_indicators", &AlbumInfoPopupView::_indicators);
}

void AlbumInfoPopupView::OnCreated() {
  ClosableWindow::OnCreated();
  Bind(_leftArrowButton, LeftArrowClicked);
  Bind(_rightArrowButton, RightArrowClicked);
}

int AlbumInfoPopupView::GetPageIndexByPageType(AlbumInfoPopupPage type) const {
  auto found = std::ranges::find(_pages, type, [](auto& page) { return page->Type; });
  if (found == _pages.end()) throw InvalidOperation("The album's information has no such page.");
  return int(found - _pages.begin());
}

void AlbumInfoPopupView::ShowPage(int page) const {
  for (int i = 0; i < PagesCount(); ++i) _pages[size_t(i)]->SetVisibilityState(i == page);
  ShowPlace(page, Change::Now);
}

Task<> AlbumInfoPopupView::GoToPage(int page, int direction, CancellationToken token) const {
  co_await _pages[size_t(page - direction)]->SlideToHide(direction, token);
  ShowPlace(page, Change::Fades);
  co_await _pages[size_t(page)]->SlideToShow(direction, token);
}

void AlbumInfoPopupView::ShowPlace(int page, Change arrows) const {
  for (size_t i = 0; i < _indicators.size(); ++i) _indicators[i]->SetActive(int(i) == page);
  auto show = [arrows](const Link<Engine::Button>& arrow, bool isShown) {
    constexpr float kFadeSeconds = 0.2f;
    auto& group = *arrow->Owner().Get<Engine::CanvasGroup>();
    group.SetBlocksTouches(isShown);
    if (arrows == Change::Now) {
      group.SetAlpha(isShown);
    } else if (group.Alpha() != float(isShown)) {
      FadeTo(group, isShown, kFadeSeconds);
    }
  };
  show(_leftArrowButton, page > 0);
  show(_rightArrowButton, page < PagesCount() - 1);
}

Task<> AlbumInfoPopupState::OnOpen(CancellationToken token) {
  co_await OpenWindow(AlbumInfoPopupView::TemplateKey, Payload().Container, token);
  _shownPage = View().GetPageIndexByPageType(ToAlbumInfoPopupPage(Payload().RequestSource));
  View().ShowPage(_shownPage);
  OnTap(View().LeftArrowClicked, [this] { return ChangePage(-1); });
  OnTap(View().RightArrowClicked, [this] { return ChangePage(+1); });
  OnTap(_swiped, [this](int direction) { return ChangePage(direction); });
  co_await Children().InitAndRun(_touch, {}, token);
  if (!_gestures) co_return;
  Listen(_gestures->FingerSwipe,
         [this](const Engine::Finger& finger) { _swiped(finger.SwipeScreenDelta().x < 0 ? +1 : -1); });
}

Task<> AlbumInfoPopupState::ChangePage(int direction) {
  int next = _shownPage + direction;
  if (next < 0 || next >= View().PagesCount()) co_return;
  _shownPage = next;
  co_await View().GoToPage(next, direction, GetCancellationToken());
}

}  // namespace Features::Collectibles::Album
