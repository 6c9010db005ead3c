#pragma once
#include "events/album/screen/AlbumScreen.h"
#include "presentation/flows/Background.h"
#include "presentation/windows/ClosableWindow.h"
#include "presentation/windows/MultiTouchController.h"
#include "presentation/windows/WindowState.h"

namespace Features::Collectibles::Album {

enum class AlbumInfoPopupPage { HowToPlay, CardRarity, Packs, CrownCenter };
enum class AlbumInfoPopupRequestSource { Album, CrownCenter };

/// The page that opens first.
AlbumInfoPopupPage ToAlbumInfoPopupPage(AlbumInfoPopupRequestSource source);

struct AlbumInfoPopupStatePayload {
  Link<Engine::Node> Container;
  AlbumInfoPopupRequestSource RequestSource = AlbumInfoPopupRequestSource::Album;
};

/// One page; it comes from the side to which the player goes.
class AlbumInfoPopupPageView : public Engine::Component {
 public:
  AlbumInfoPopupPage Type = AlbumInfoPopupPage::HowToPlay;
  void SetVisibilityState(bool isVisible) const;
  Task<> SlideToShow(int direction, CancellationToken token) const;
  Task<> SlideToHide(int direction, CancellationToken token) const;
  static void Describe(Fields<AlbumInfoPopupPageView>& f);

 private:
  Link<Engine::Animator> _pageAnimator;
};

/// Explains the album on several pages.
class AlbumInfoPopupView : public Common::ClosableWindow {
 public:
  static constexpr auto TemplateKey = "AlbumInfoPopupView";
  Event<> LeftArrowClicked, RightArrowClicked;
  int PagesCount() const { return int(_pages.size()); }
  /// Fails when there is no such page.
  int GetPageIndexByPageType(AlbumInfoPopupPage type) const;
  void ShowPage(int page) const;
  Task<> GoToPage(int page, int direction, CancellationToken token) const;
  static void Describe(Fields<AlbumInfoPopupView>& f);

 protected:
  void OnCreated() override;

 private:
  enum class Change { Now, Fades };
  void ShowPlace(int page, Change arrows) const;

  Link<Engine::Button> _leftArrowButton, _rightArrowButton;
  std::vector<Link<AlbumInfoPopupPageView>> _pages;
  std::vector<Link<Engine::Node>> _indicators;  // of the shown page, one for each
};

/// Arrows and swipes turn the pages.
class AlbumInfoPopupState : public Common::WindowState<AlbumInfoPopupView, AlbumInfoPopupStatePayload>,
                            public Common::UseBackgroundAttribute {
 public:
  AlbumInfoPopupState(Ref<Engine::Gestures> gestures, Factory<Common::MultiTouchController> touch)
      : _gestures(gestures.get()), _touch(std::move(touch)) {}
  void OnBackKeyPressed() override {}  // like all of the album, only its buttons close it

 private:
  Task<> OnOpen(CancellationToken token) override;
  Task<> ChangePage(int direction);

  Link<Engine::Gestures> _gestures;
  Factory<Common::MultiTouchController> _touch;
  Event<int> _swiped;
  int _shownPage = 0;
};

}  // namespace Features::Collectibles::Album
