#pragma once
#include "base/Task.h"
#include "engine/graphics/Sprite.h"
#include "engine/scene/Component.h"
#include "playfield/data/Cards.h"

namespace Engine {
class Animator;
class CanvasGroup;
class Image;
}  // namespace Engine

namespace Features::Playfield::Views {

/// The place of one card in the streak meter. A carrot of the win streak may stand in for the card.
class StreakIndicatorItemView : public Engine::Component {
 public:
  /// Red or black; anything else takes the mark away.
  void SetMark(Data::Cards::CardSuitColorType color);

  bool IsVisibleStatus() const { return _isVisibleStatus; }
  void SetVisible(bool isVisible);
  Task<> TrySetVisible(bool isVisible, CancellationToken token);  ///< fades

  bool IsCarrotVisible() const;
  bool IsCarrotShowAnimationFinished() const { return _isCarrotShowAnimationFinished; }
  void SetCarrotActive(bool active);
  Task<> PlayCarrotShowAnimation();
  void PlayCarrotIdleAnimation();

  static void Describe(Fields<StreakIndicatorItemView>& f);

 protected:
  void OnCreated() override { SetMark(Data::Cards::CardSuitColorType::NONE); }
  void OnDisabled() override { _isCarrotShowAnimationFinished = false; }

 private:
  Engine::Link<Engine::Image> _indicator;
  Engine::Link<Engine::CanvasGroup> _canvasGroup;
  Engine::Link<Engine::Animator> _carrotAnimator;
  Engine::Sprite _indicatorBlack, _indicatorRed;
  bool _isVisibleStatus = true, _isCarrotShowAnimationFinished = false;
};

}  // namespace Features::Playfield::Views
