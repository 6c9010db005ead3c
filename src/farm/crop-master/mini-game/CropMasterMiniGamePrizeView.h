/*
 * Declares one place of the mini-game's plot. The owner sets the fruit's picture, calls Show and
 * listens to OnClick. After the pick it calls PickAnimation for the chosen place or
 * PlayRevealUnselected for the others, and the collecting calls come after that.
 */
#pragma once
#include "common/scene/ViewWithButtons.h"
#include "engine/motion/Animator.h"
#include "engine/text/Text.h"
#include "engine/ui/Image.h"
#include "farm/crop-master/rules/CropMasterData.h"
#include "presentation/graphics/SkuGraphics.h"

namespace Features::CropMaster {

/// A place of the plot: a fruit, and behind it a prize.
class CropMasterMiniGamePrizeView : public Common::ViewWithButtons {
 public:
  // Says nothing of which place was tapped, so a listener has to know whose event it bound.
  Event<> OnClick;

  void SetFruitImage(const Engine::Sprite& fruit) { _fruitIcon->SetPicture(fruit); }
  Task<> Show(CancellationToken token);
  /// The prize appears, and the fruit flies to that place in the crate.
  Task<> PickAnimation(MiniGameReward reward, Engine::Link<Engine::Node> targetSlot, CancellationToken token);
  Task<> PlayReadyToCollect(CancellationToken token) { return Play("ReadyToCollect", std::move(token)); }
  Task<> PlayRevealUnselected(MiniGameReward reward, CancellationToken token);
  Task<> CollectNonCreditsReward(Engine::vec3 target, double delay, CancellationToken token);
  /// The coins themselves are the meter's.
  Task<> CollectCreditsAnimation(CancellationToken token);
  // The container stays active while credits are collected, so coins can start from it even though
  // the icon is hidden.
  Engine::Link<Engine::Node> CoinParticleOrigin() const { return _rewardContainer; }

  static void Describe(Fields<CropMasterMiniGamePrizeView>& f);

 protected:
  void OnCreated() override {
    Bind(_button, OnClick);
    // Hidden from the start, so the place isn't seen before Show.
    Owner().SetActive(false);
  }

 private:
  // Shared by picked and unpicked places. Only the glow differs, and both lock the button.
  void ShowReward(const MiniGameReward& reward, bool isPicked);
  Task<> AnimateFruitToCrate(Engine::Link<Engine::Node> targetSlot, CancellationToken token);
  Task<> Play(std::string trigger, CancellationToken token);

  // The fruit's container is moved under a slot of the crate on a pick, so it doesn't stay a child
  // of this view.
  Engine::Link<Engine::Node> _fruitIconContainer, _pickedGlow, _rewardContainer;
  Engine::Link<Engine::Image> _fruitIcon;
  Engine::Link<Engine::Button> _button;
  Engine::Link<Engine::Animator> _animator;
  Engine::Link<Common::SkuGraphic> _rewardIcon;
  Engine::Link<Engine::Text> _rewardAmountText;
};

}  // namespace Features::CropMaster
