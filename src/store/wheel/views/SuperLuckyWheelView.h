#pragma once
#include <string>
#include <vector>

#include "base/Cancellation.h"
#include "base/Fields.h"
#include "engine/scene/Link.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "presentation/audio/AudioComponents.h"
#include "store/wheel/views/LuckyWheelEdgeView.h"
#include "store/wheel/views/LuckyWheelPopupView.h"

namespace Features::LuckyWheel {

/// The paid wheel. Its black wedges show a tenth of their prize until the intro turns them up, one after the other.
class SuperLuckyWheelView : public LuckyWheelPopupViewBase {
 public:
  Task<> SetPurchaseInfo(std::string price);
  /// Ends when all black wedges are turned up.
  Task<> Show(bool isPurchased, CancellationToken token);
  /// Leaves out the intro, and puts the pointer on the winning wedge.
  Task<> ShowSpinned(CancellationToken token);
  /// True for the button with the price, false for the close button.
  Task<bool> WaitForPurchaseChoice(CancellationToken token);
  /// The back key presses it. Like the button, it counts only while the popup waits for a choice.
  void PressClose() const { _closeButton->Clicked(); }
  void PrepareForSpin();

  static void Describe(Fields<SuperLuckyWheelView>& f);

 private:
  void FillWheelRewards() override;
  Task<> RevealWedge(size_t wedge, CancellationToken token);
  void TurnUp(size_t wedge) const;

  std::vector<Engine::Link<SuperLuckyWheelEdgeView>> _superEdgeViews;
  Engine::Link<Engine::Text> _priceText, _topPrizeText;
  Engine::Link<Engine::Button> _closeButton;
  Engine::Link<Common::Audio> _appearingAudio, _prizesAppearingAudio, _lastPrizeAppearingAudio;
};

}  // namespace Features::LuckyWheel
