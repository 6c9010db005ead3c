#pragma once
#include "presentation/windows/ClosableWindow.h"

namespace Engine {
class Text;
}

namespace Features::Farm {

/// Offers to play a finished season again.
class RecompletionPopupView : public Common::ClosableWindow {
 public:
  Event<> Recomplete;
  /// 0.125 is "+12%": halves go to the even number.
  void SetDailyHarvestBonus(double multiplier);
  static void Describe(Fields<RecompletionPopupView>& f);

 protected:
  void OnCreated() override;

 private:
  Engine::Link<Engine::Button> _recompleteButton;
  Engine::Link<Engine::Text> _dailyHarvestPercentageText;
};

enum class StartOverResponseType { Yes, No, Cross };

/// Asks once more before the farm is run down again.
class StartOverPopupView : public Common::ClosableWindow {
 public:
  Event<> Yes, No;
  static void Describe(Fields<StartOverPopupView>& f);

 protected:
  void OnCreated() override;

 private:
  Engine::Link<Engine::Button> _yesButton, _noButton;
};

}  // namespace Features::Farm
