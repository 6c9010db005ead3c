#pragma once
#include "common/scene/ViewWithButtons.h"
#include "engine/motion/Animator.h"
#include "farm/hall/views/HallOfFarmsBookPageView.h"

namespace Engine {
class Camera;
}

namespace Features::HallOfFarms {

/// The small book of a season, below the large one.
class HallOfFarmsNavigationBookView : public Common::ViewWithButtons {
 public:
  static void Describe(Fields<HallOfFarmsNavigationBookView>& f);

  Event<> BookSelected;
  int SeasonId() const { return _seasonId; }
  bool IsLoading() const { return _loadingText->IsActive(); }
  void SetShown(bool isShown) { Owner().SetActive(isShown); }
  void SetSelected(bool isSelected) { _selectionEffect->SetActive(isSelected); }
  void SetLoading(bool isLoading) { _loadingText->SetActive(isLoading); }
  void SetComplete(bool isComplete) { _completeRibbon->SetActive(isComplete); }

 protected:
  void OnCreated() override { Bind(_bookButton, BookSelected); }

 private:
  Engine::Link<Engine::Button> _bookButton;
  Engine::Link<Engine::Node> _selectionEffect, _completeRibbon, _loadingText;
  int _seasonId = 0;
};

/// What lies above the large book: the words and pictures of its pages, the arrows and the small books.
class HallOfFarmsCanvas : public Common::ViewWithButtons {
 public:
  static constexpr float ShiftDelta = 30, HideShowDuration = 0.5f;
  static void Describe(Fields<HallOfFarmsCanvas>& f);

  Event<> CloseButtonClicked, ForwardArrowClicked, BackArrowClicked;
  Engine::Link<HallOfFarmsBookPageView> LeftPage, RightPage;
  Engine::Link<Engine::Button> ForwardArrowButton, BackArrowButton;
  /// The books in the order in which they stand. Those that are switched off when the canvas is made don't count.
  const std::vector<Engine::Link<HallOfFarmsNavigationBookView>>& NavigationBooks() const { return _navigationBooks; }

  void ShowButtons() { MoveArrows(true); }
  void HideButtons() { MoveArrows(false); }
  Task<> ShowPages(CancellationToken token);
  Task<> HidePages(CancellationToken token);
  void SetUICamera(Engine::Camera* uiCamera);

 protected:
  void OnCreated() override;

 private:
  void MoveArrows(bool isShown);

  Engine::Link<Engine::Animator> _animator;
  Engine::Link<Engine::Button> _closeButton;
  std::vector<Engine::Link<HallOfFarmsNavigationBookView>> _navigationBooks;
  float _initialForwardLocalPositionX = 0, _initialBackwardLocalPositionX = 0;
  Subscription _resized;
};

}  // namespace Features::HallOfFarms
