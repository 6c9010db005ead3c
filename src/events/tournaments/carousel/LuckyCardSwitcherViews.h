#pragma once
#include "events/tournaments/api/TournamentTriggerViews.h"

namespace Features::Tournaments {

/// A button that tells a tap from a hold: a tap when it is let go, a hold as it begins and when it ends.
class LongPressButton : public Engine::Selectable {
 public:
  Event<> ButtonPressed, ButtonLongPressed, ButtonLongPressEnded;
  void OnPointerDown(Engine::PointerEvent& event) override;
  void OnPointerUp(Engine::PointerEvent& event) override;
  static void Describe(Fields<LongPressButton>& f);

 protected:
  void OnUpdate() override;
  void OnDisabled() override;

 private:
  void Release(bool isCounted);

  float _timeForLongPress = 0.2f, _timePassedOnPress = 0;
  bool _isHeldDown = false, _isLongPress = false;
};

/// The pictures of all faces.
struct TournamentSwitchCardSpritesConfig {
  struct Entry : LuckyCardSpritesConfig {
    CardFaceType CardFace = CardFaceType::NONE;
    static void Describe(Fields<Entry>& f);
  };
  std::vector<Entry> CardSpritesConfiguration;
  const LuckyCardSpritesConfig& GetLuckyCardConfigByFace(CardFaceType face) const;
  static void Describe(Fields<TournamentSwitchCardSpritesConfig>& f);
};

/// The row of faces that turns like a wheel, from the king round to the ace. The chosen face lies in the middle in
/// black and in red, lower ones to the left, higher ones to the right. Its animator moves the cards and calls the
/// operations below, which change the pictures while nobody sees it.
class LuckyCardSwitcherRotateView : public Engine::Component {
 public:
  CardFaceType CurrentSelectedCard() const { return _currentSelectedCard; }
  void Init(CardFaceType selectedCard);

  // Events of a shift by one card.
  void OnShiftChangeCards() { UpdateCardsLayout(); }
  void OnShiftEnded() { _animationInProgress = false; }
  // Events of a fast scroll: one card further at each round, and its end.
  void UpdateNextCardAndMocks();

  static void Describe(Fields<LuckyCardSwitcherRotateView>& f);

 protected:
  void OnCreated() override;
  void OnDisabled() override;

 private:
  using Cards = std::vector<Engine::Link<TournamentLuckyCardView>>;
  enum class Way { Left, Right };  ///< where the cards go: to the left the faces rise
  void Shift(Way way);
  void Scroll(Way way);
  void StopScroll(Way way);
  void UpdateCardsLayout();
  void PaintPair(const Cards& pair, CardFaceType face) const;
  void PaintStrips(const Cards& left, const Cards& right) const;

  Cards _leftCards, _rightCards, _leftMockCards, _rightMockCards;  // the nearest to the middle first
  Cards _currentCards, _nextCards;                                 // a black and a red one each
  Engine::Link<Engine::Animator> _cardsAnimator;
  Engine::Link<LongPressButton> _leftArrowButton, _rightArrowButton;
  TournamentSwitchCardSpritesConfig _cardSpritesConfig;
  CardFaceType _currentSelectedCard = CardFaceType::ACE;
  Way _scrollWay = Way::Left;
  bool _animationInProgress = false;
  std::vector<Subscription> _presses;
};

CardFaceType IncrementLuckyCard(CardFaceType face);
CardFaceType DecrementLuckyCard(CardFaceType face);

class LuckyCardSwitcherPopupView : public Common::UIWindow {
 public:
  Event<> PickClicked;
  void InitLuckyCard(CardFaceType face, std::int32_t points);
  CardFaceType GetSelectedLuckyCard() const { return _luckyCardSwitcherRotateView->CurrentSelectedCard(); }
  static void Describe(Fields<LuckyCardSwitcherPopupView>& f);

 protected:
  void OnCreated() override;

 private:
  Engine::Link<Engine::Button> _pickButton;
  Engine::Link<LuckyCardSwitcherRotateView> _luckyCardSwitcherRotateView;
  Engine::Link<Engine::Text> _luckyCardPoints;
};

}  // namespace Features::Tournaments
