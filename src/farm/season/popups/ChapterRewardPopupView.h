#pragma once
#include "farm/season/popups/PopupFigures.h"
#include "presentation/components/MeshEffects.h"
#include "presentation/rewards/RewardsView.h"
#include "presentation/windows/UIWindow.h"

namespace Features::Farm {

/// The bar's gift jumps to the middle and opens on the chapter's rewards.
class ChapterRewardPopupView : public Common::UIWindow {
 public:
  Common::CollectableRewardsView& RewardsView() const { return *_rewardsView; }
  void SetGiftBoxSkin(int skinId);
  /// Ends when the rewards have been seen for a while. The button can't be used before SetInteractable.
  Task<> Present(Common::RewardList rewards, int chapterId, Engine::vec3 giftJumpPosition, CancellationToken token);
  Task<> ClaimRewards(CancellationToken token);
  /// Darkens the popup itself, for another one above it.
  void MoveFaderAboveRoot() { _faderGo->SetSiblingIndex(int(Owner().Children().size())); }
  void MoveFaderBelowRoot() { _faderGo->SetSiblingIndex(0); }
  static void Describe(Fields<ChapterRewardPopupView>& f);

 private:
  Task<> AnimateGiftJump(Engine::vec3 from, CancellationToken token);

  Engine::Link<Engine::Animator> _animator;
  Engine::Link<Common::CollectableRewardsView> _rewardsView;
  Engine::Link<Engine::Node> _giftBox, _faderGo;
  Engine::Link<ChapterRewardPopupSpineView> _spineView;  // may be missing
};

}  // namespace Features::Farm
