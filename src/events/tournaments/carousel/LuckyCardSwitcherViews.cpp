#include "events/tournaments/carousel/LuckyCardSwitcherViews.h"

#include "base/FrameLoop.h"
#include "engine/app/Lifecycle.h"
#include "engine/scene/LinkFields.h"

namespace Features::Tournaments {

// ---- the arrows

void LongPressButton::Describe(Fields<LongPressButton>& f) {
  f.Base<Selectable>();
  f("_timeForLongPress", &LongPressButton::_timeForLongPress);
}

void LongPressButton::OnPointerDown(Engine::PointerEvent& event) {
  Selectable::OnPointerDown(event);
  _isHeldDown = CanBeUsed();
  _timePassedOnPress = -float(FrameLoop::Main().Delta());  // this frame's time has passed before the press
}

void LongPressButton::OnUpdate() {
  if (!_isHeldDown || _isLongPress) return;
  _timePassedOnPress += float(FrameLoop::Main().Delta());
  if (_timePassedOnPress < _timeForLongPress) return;
  _isLongPress = true;
  ButtonLongPressed();
}

void LongPressButton::OnPointerUp(Engine::PointerEvent& event) {
  Selectable::OnPointerUp(event);
  Release(true);
}

void LongPressButton::OnDisabled() {
  Selectable::OnDisabled();
  Release(false);
}

void LongPressButton::Release(bool isCounted) {
  bool wasDown = std::exchange(_isHeldDown, false), wasLong = std::exchange(_isLongPress, false);
  _timePassedOnPress = 0;
  if (wasLong) return ButtonLongPressEnded();
  if (wasDown && isCounted) ButtonPressed();
}

// ---- faces

CardFaceType IncrementLuckyCard(CardFaceType face) {
  return face == CardFaceType::KING ? CardFaceType::ACE : CardFaceType(int(face) + 1);
}
CardFaceType DecrementLuckyCard(CardFaceType face) {
  return face == CardFaceType::ACE ? CardFaceType::KING : CardFaceType(int(face) - 1);
}

void TournamentSwitchCardSpritesConfig::Entry::Describe(Fields<Entry>& f) {
  f("_cardFace", &Entry::CardFace);
  f("_bigRedSprite", &Entry::BigRedSprite);
  f("_bigBlackSprite", &Entry::BigBlackSprite);
  f("_smallRedSprite", &Entry::SmallRedSprite);
  f("_smallBlackSprite", &Entry::SmallBlackSprite);
}

void TournamentSwitchCardSpritesConfig::Describe(Fields<TournamentSwitchCardSpritesConfig>& f) {
  f("_cardSpritesConfiguration", &TournamentSwitchCardSpritesConfig::CardSpritesConfiguration);
}

const LuckyCardSpritesConfig& TournamentSwitchCardSpritesConfig::GetLuckyCardConfigByFace(CardFaceType face) const {
  static const Entry kNone;
  auto found = std::ranges::find(CardSpritesConfiguration, face, &Entry::CardFace);
  return found == CardSpritesConfiguration.end() ? kNone : *found;
}

// ---- the wheel

void LuckyCardSwitcherRotateView::Describe(Fields<LuckyCardSwitcherRotateView>& f) {
  using T = LuckyCardSwitcherRotateView;
  f("_leftCards", &T::_leftCards);
  f("_rightCards", &T::_rightCards);
  f("_leftMockCards", &T::_leftMockCards);
  f("_rightMockCards", &T::_rightMockCards);
  f("_currentCards", &T::_currentCards);
  f("_nextCards", &T::_nextCards);
  f("_cardsAnimator", &T::_cardsAnimator);
  f("_leftArrowButton", &T::_leftArrowButton);
  f("_rightArrowButton", &T::_rightArrowButton);
  f("_cardSpritesConfig", &T::_cardSpritesConfig);
  f.Raises<&T::OnShiftChangeCards>("OnShiftChangeCards", "left_shift");
  f.Raises<&T::OnShiftEnded>("OnShiftEnded", "left_shift");
  f.Raises<&T::UpdateNextCardAndMocks>("UpdateNextCardAndMocks", "left_speed");
}

void LuckyCardSwitcherRotateView::OnCreated() {
  auto bind = [this](LongPressButton& arrow, Way way) {
    _presses.push_back(arrow.ButtonPressed.Subscribe(this, [this, way] { Shift(way); }));
    _presses.push_back(arrow.ButtonLongPressed.Subscribe(this, [this, way] { Scroll(way); }));
    _presses.push_back(arrow.ButtonLongPressEnded.Subscribe(this, [this, way] { StopScroll(way); }));
  };
  bind(*_rightArrowButton, Way::Left);
  bind(*_leftArrowButton, Way::Right);
  // The end of a hold may get lost in the background.
  _presses.push_back(Engine::Lifecycle::Current().PauseChanged.Subscribe(this, [this](bool isPaused) {
    if (isPaused && _animationInProgress) StopScroll(_scrollWay);
  }));
}

void LuckyCardSwitcherRotateView::OnDisabled() { _animationInProgress = false; }

void LuckyCardSwitcherRotateView::Init(CardFaceType selectedCard) {
  _currentSelectedCard = selectedCard;
  UpdateCardsLayout();
}

static CardFaceType Neighbour(CardFaceType face, bool isHigher) {
  return isHigher ? IncrementLuckyCard(face) : DecrementLuckyCard(face);
}

void LuckyCardSwitcherRotateView::Shift(Way way) {
  if (std::exchange(_animationInProgress, true)) return;
  _currentSelectedCard = Neighbour(_currentSelectedCard, way == Way::Left);
  PaintPair(_nextCards, _currentSelectedCard);
  PaintStrips(_leftMockCards, _rightMockCards);
  _cardsAnimator->SetTrigger(way == Way::Left ? "left_shift" : "right_shift");
}

void LuckyCardSwitcherRotateView::Scroll(Way way) {
  _cardsAnimator->ResetTrigger(way == Way::Left ? "left_speed_stop" : "right_speed_stop");
  _scrollWay = way;
  if (std::exchange(_animationInProgress, true)) return;
  UpdateNextCardAndMocks();
  _cardsAnimator->SetTrigger(way == Way::Left ? "left_speed" : "right_speed");
}

void LuckyCardSwitcherRotateView::StopScroll(Way way) {
  _cardsAnimator->SetTrigger(way == Way::Left ? "left_speed_stop" : "right_speed_stop");
}

void LuckyCardSwitcherRotateView::UpdateNextCardAndMocks() {
  UpdateCardsLayout();
  _currentSelectedCard = Neighbour(_currentSelectedCard, _scrollWay == Way::Left);
  PaintPair(_nextCards, _currentSelectedCard);
  PaintStrips(_leftMockCards, _rightMockCards);
}

void LuckyCardSwitcherRotateView::UpdateCardsLayout() {
  PaintPair(_currentCards, _currentSelectedCard);
  PaintStrips(_leftCards, _rightCards);
}

void LuckyCardSwitcherRotateView::PaintPair(const Cards& pair, CardFaceType face) const {
  auto& sprites = _cardSpritesConfig.GetLuckyCardConfigByFace(face);
  if (pair.size() != 2) return;
  pair[0]->SetCardFront(sprites.BigBlackSprite, sprites.SmallBlackSprite);
  pair[1]->SetCardFront(sprites.BigRedSprite, sprites.SmallRedSprite);
}

void LuckyCardSwitcherRotateView::PaintStrips(const Cards& left, const Cards& right) const {
  auto paint = [this](const Cards& strip, bool isHigher) {
    auto face = _currentSelectedCard;
    for (auto& card : strip) {
      face = Neighbour(face, isHigher);
      auto& sprites = _cardSpritesConfig.GetLuckyCardConfigByFace(face);
      card->SetCardFront(sprites.BigRedSprite, sprites.SmallRedSprite);
    }
  };
  paint(left, false);
  paint(right, true);
}

// ---- the popup

void LuckyCardSwitcherPopupView::Describe(Fields<LuckyCardSwitcherPopupView>& f) {
  f.Base<UIWindow>();
  f("_pickButton", &LuckyCardSwitcherPopupView::_pickButton);
  f("_luckyCardSwitcherRotateView", &LuckyCardSwitcherPopupView::_luckyCardSwitcherRotateView);
  f("_luckyCardPoints", &LuckyCardSwitcherPopupView::_luckyCardPoints);
}

void LuckyCardSwitcherPopupView::OnCreated() {
  UIWindow::OnCreated();
  Bind(_pickButton, PickClicked);
}

void LuckyCardSwitcherPopupView::InitLuckyCard(CardFaceType face, std::int32_t points) {
  _luckyCardPoints->Set("+" + std::to_string(points));
  _luckyCardSwitcherRotateView->Init(face == CardFaceType::NONE ? CardFaceType::ACE : face);
}

}  // namespace Features::Tournaments
