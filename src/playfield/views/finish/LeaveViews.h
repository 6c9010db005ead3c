#pragma once
#include "common/data/GameModes.h"
#include "common/scene/ViewWithButtons.h"
#include "engine/ui/Image.h"
#include "playfield/views/finish/WinWindow.h"

// What ends a level without a win, or asks whether to.

namespace Features::Playfield::Views {

namespace FinishLevel {
class FinishLevelWithLooseView : public FinishLevelBaseView {
 public:
  Event<> OnExitToMap, OnRetry, OnOk;
  void InitOnlyOkButton(bool active);
  /// Says that the challenge counts too, and that the way out leads to the glade.
  void InitForGlade();
  static void Describe(Fields<FinishLevelWithLooseView>& f);

 protected:
  void OnCreated() override;

 private:
  Engine::Link<Engine::Button> _exitToMapButton, _retryButton, _okButton, _closeButton;
  Engine::Link<Engine::Node> _toMapAndRetryButtonBtnGO, _okOnlyBtnGO, _subTitle;
  std::vector<Subscription> _clicks;
};
}  // namespace FinishLevel

/// Offers to end the level when the stack is empty.
class ProposeFinishLevelView : public Common::ViewWithButtons {
 public:
  Event<> OnLevelQuit;
  Common::UIView& View() const { return *_subView; }
  static void Describe(Fields<ProposeFinishLevelView>& f);

 protected:
  void OnCreated() override;

 private:
  Engine::Link<Common::UIView> _subView;
  Engine::Link<Engine::Button> _endLevelButton;
};

/// The five extra cards that are offered beside it.
class Plus5View : public Engine::Component {
 public:
  Event<> OnShow;
  Common::UIView& View() const { return *_subView; }
  bool IsHiding() const { return _subView->CurrentVisibility() == Common::UIView::Visibility::Hiding; }
  /// False for a mode without a picture: then it shows the first mode's.
  bool ShowMode(Common::GamePriceMode mode);
  static void Describe(Fields<Plus5View>& f);

 protected:
  void OnCreated() override;

 private:
  Engine::Link<Common::UIView> _subView;
  Engine::Link<Engine::Image> _spriteRenderer;
  Engine::Sprite _mode1, _mode2, _mode3;
  Subscription _shown;
};

}  // namespace Features::Playfield::Views
