#pragma once
#include "farm/season/popups/PopupFigures.h"
#include "presentation/rewards/RewardsView.h"
#include "presentation/windows/ClosableWindow.h"

namespace Features::Farm {

/// Introduces a chapter and what it pays. Its one button closes it.
class IntroPopupView : public Common::ClosableWindow {
 public:
  Common::RewardsView& RewardsView() const { return *_rewardsView; }
  Task<> Init(Common::RewardList rewards, int seasonNumber, int chapterNumber, int totalChaptersAmount);
  static void Describe(Fields<IntroPopupView>& f);

 protected:
  void OnShow() override;

 private:
  Engine::Link<Common::RewardsView> _rewardsView;
  Engine::Link<Engine::Text> _chapterCounterText, _chapterNameText, _chapterDescriptionText;
};

}  // namespace Features::Farm
