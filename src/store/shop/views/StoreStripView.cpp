/*
 * Moves the shop's row of columns: first by a scripted opening, then under the player's finger.
 * Arrange sets the sizes and parks the content off screen with scrolling off, and AnimateScroll
 * slides it in and hands control over. From then on OnUpdate follows the position to drive the
 * shadows, the sounds and the range of columns seen so far. The methods share a position that
 * grows as the content moves left, the negative of its anchored x.
 */
#include "store/shop/views/StoreStripView.h"

#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Mask.h"
#include "engine/ui/ScrollView.h"
#include "presentation/audio/AudioComponents.h"
#include "store/shop/StoreLayout.h"

namespace Features::Store {

using Engine::Ease;

static constexpr float kStartPosition = 1826, kOpeningOvershoot = 576;
static constexpr float kLeftTime = 0.7f, kRightTime = 0.63f, kScrollToFitTime = 0.25f;
static constexpr float kLeftShadowOffset = -9, kShadowHideTolerance = 1;
static constexpr float kScrollBorderMax = 0.15f, kScrollBorderMin = 0.05f;

void StoreStripView::Describe(Fields<StoreStripView>& f) {
  using T = StoreStripView;
  f("_scrollView", &T::_scrollView);
  f("_scrollCanvasGroup", &T::_scrollCanvasGroup).On("_scrollView");
  f("_leftShadowAnim", &T::_leftShadowAnim);
  f("_rightShadowAnim", &T::_rightShadowAnim);
  f("_cantScroll", &T::_cantScroll);
  f("_columnChanged", &T::_columnChanged);
}

Engine::Node& StoreStripView::Content() const { return *_scrollView->Content(); }
float StoreStripView::Position() const { return -Content().AnchoredPosition().x; }

float StoreStripView::ScrollableWidth() const {
  return std::max(Content().Size().x - _scrollView->Viewport().Size().x, 1.f);
}

void StoreStripView::FitContent() {
  float width = std::max(_leftOffset + kColumnWidth * float(_columnsCount), _scrollView->Viewport().Size().x);
  if (Content().Size().x != width) Content().SetSize({width, Content().Size().y});
}

void StoreStripView::Arrange(int columnsCount, float leftOffset) {
  _columnsCount = columnsCount;
  _leftOffset = leftOffset;
  _leftShadow = {_leftShadowAnim};
  _rightShadow = {_rightShadowAnim};
  if (leftOffset > 0) {
    _scrollView->Owner().Get<Engine::RectMask>()->SetPadding({leftOffset + kLeftShadowOffset, 0, 0, 0});
    // The shadow is moved from where it stands, so a second Arrange with an offset would shift it
    // again.
    auto& shadow = _leftShadowAnim->Owner();
    shadow.SetAnchoredPosition(shadow.AnchoredPosition() + Engine::vec2(leftOffset + kLeftShadowOffset, 0));
  }
  SetScrollOn(false);
  FitContent();
  Content().SetAnchoredPosition(
      {std::max(kStartPosition, _scrollView->Viewport().Size().x), Content().AnchoredPosition().y});
}

void StoreStripView::SetScrollOn(bool isOn) {
  using Movement = Engine::ScrollView::Movement;
  _isScrollOn = isOn;
  _scrollCanvasGroup->SetBlocksTouches(isOn);
  _scrollView->StopMovement();
  _scrollView->SetInertia(isOn);
  // Unrestricted while scripts move the content, because elastic movement would pull it back from
  // places beyond its ends.
  _scrollView->SetMovement(isOn ? Movement::Elastic : Movement::Unrestricted);
}

Task<> StoreStripView::MoveScrollTo(float position, float seconds, Ease ease, CancellationToken token) {
  return MoveAnchoredTo(Content(), Engine::Along::X, -position, seconds).By(ease).Await(std::move(token));
}

Task<> StoreStripView::AnimateScroll(int column, CancellationToken token) {
  float target = std::clamp(kColumnWidth * float(column), 0.f, ScrollableWidth());
  // Goes 576 too far first: for column 0 the content runs to x = -576 and then back to 0.
  co_await MoveScrollTo(target + kOpeningOvershoot, kLeftTime, Ease::OutSine, token);
  co_await MoveScrollTo(target, kRightTime, Ease::InOutSine, token);
  SetScrollOn(true);
  // Set here so that the first update doesn't take the starting column for a change and play its
  // sound.
  _currentColumn = int(target / kColumnWidth);
  UpdateShownIndexes();
}

Task<> StoreStripView::AnimateScrollToFitProduct(Engine::Link<Engine::Node> product, CancellationToken token) {
  _scrollView->StopMovement();
  float left = product->AnchoredPosition().x, right = left + product->Size().x;
  // Moves no further than needed. With a view 1000 wide, an offset of 200 and position 0, a
  // product from 900 to 1200 gives 200. The min comes last, so a product too wide to fit shows its
  // left edge.
  float fitting = std::min(std::max(Position(), right - _scrollView->Viewport().Size().x), left - _leftOffset);
  return fitting == Position() ? Task<>() : MoveScrollTo(fitting, kScrollToFitTime, Ease::Linear, std::move(token));
}

void StoreStripView::Shadow::Show(bool isShown) {
  if (std::exchange(IsShown, isShown) != isShown) Animator->Play(isShown ? "ShadowShow" : "ShadowHide");
}

void StoreStripView::OnUpdate() {
  if (!_isScrollOn) return;
  FitContent();  // the window may have changed
  _leftShadow.Show(Position() > kShadowHideTolerance);
  _rightShadow.Show(ScrollableWidth() - Position() > kShadowHideTolerance);
  UpdateShownIndexes();
  ProcessScrollSounds();
}

void StoreStripView::UpdateShownIndexes() {
  float column = Position() / kColumnWidth, visible = (_scrollView->Viewport().Size().x - _leftOffset) / kColumnWidth;
  // Rounds, so a column more than half hidden no longer counts: a position of 0.6 columns gives 1.
  int left = int(column + 0.5f);
  _mostLeftColumn = std::min(_mostLeftColumn.value_or(left), left);
  _mostRightColumn = std::max(_mostRightColumn, int(std::nearbyint(column + visible - 1)));
}

void StoreStripView::SoundAtBorder(float overshoot, bool& isReached) {
  // Two limits keep the sound from repeating at the border: 0.2 plays it, a dip to 0.1 keeps it
  // silent, and below 0.05 it is armed again.
  if (overshoot > kScrollBorderMax && !std::exchange(isReached, true)) _cantScroll->Play();
  if (overshoot < kScrollBorderMin) isReached = false;
}

void StoreStripView::ProcessScrollSounds() {
  SoundAtBorder(-Position(), _isLeftBorderReached);
  SoundAtBorder(Position() - ScrollableWidth(), _isRightBorderReached);
  // Floor and not a cast, which would turn -0.3 into column 0. Beyond the ends the current column
  // is kept, so coming back to it is silent.
  int column = int(std::floor(Position() / kColumnWidth));
  if (column >= 0 && column < _columnsCount && std::exchange(_currentColumn, column) != column) _columnChanged->Play();
}

}  // namespace Features::Store
