/*
 * Connects the scene's plot, crate, buttons and counters to the states that drive the game. Clicks
 * go out as events, while animations come back as tasks that the states can await or combine. A
 * prize's position in _prizes is its place number, the same number that the facade stores with a
 * pick. The plot also remembers which crate spot the next fruit flies to.
 */
#include "farm/crop-master/mini-game/MiniGameViews.h"

#include "base/Errors.h"
#include "base/FrameLoop.h"
#include "base/WhenAll.h"
#include "common/animation/AnimatorTasks.h"
#include "farm/crop-master/CropMasterTerms.h"

namespace Features::CropMaster {

void CropMasterMiniGameView::Describe(Fields<CropMasterMiniGameView>& f) {
  f("_background", &CropMasterMiniGameView::_background);
  f("_prizes", &CropMasterMiniGameView::_prizes);
  f("_fruitAnimationTargets", &CropMasterMiniGameView::_fruitAnimationTargets);
  f("_front", &CropMasterMiniGameView::_front);
  f("_side", &CropMasterMiniGameView::_side);
  f("_back", &CropMasterMiniGameView::_back);
  f("_frontSkins", &CropMasterMiniGameView::_frontSkins);
  f("_sideSkins", &CropMasterMiniGameView::_sideSkins);
  f("_backSkins", &CropMasterMiniGameView::_backSkins);
}

void CropMasterMiniGameView::OnCreated() {
  // Checked before any subscription: NextFruitAnimationTarget indexes the targets without a test
  // and needs at least one.
  if (int(_prizes.size()) != CropMasterMiniGameConstants::MaxPicks || _fruitAnimationTargets.empty()) {
    throw InvalidOperation("The plot needs 15 places, and the crate one.");
  }
  for (int place = 0; auto& prize : _prizes) {
    // The place is captured by value, so each handler keeps its own number while the loop counts
    // on.
    _clicks.push_back(prize->OnClick.Subscribe(this, [this, place] { PrizeClicked(place); }));
    ++place;
  }
}

const Engine::Node& CropMasterMiniGameView::Crate() const { return *_front->Owner().Parent(); }

// The crate type is an index into three parallel skin lists. A list that is too short throws
// instead of showing a wrong picture.
void CropMasterMiniGameView::SetCrateType(CrateType crate) {
  _front->SetPicture(_frontSkins.at(size_t(crate)));
  _side->SetPicture(_sideSkins.at(size_t(crate)));
  _back->SetPicture(_backSkins.at(size_t(crate)));
}
void CropMasterMiniGameView::SetFruitImage(const Engine::Sprite& fruit) {
  for (auto& prize : _prizes) prize->SetFruitImage(fruit);
}

// Moves on by one with each call and stops at the last target: three targets are given out as 0,
// 1, 2, 2, 2. The position is never reset, so picks replayed by the intro fill the first spots and
// new ones follow.
Engine::Link<Engine::Node> CropMasterMiniGameView::NextFruitAnimationTarget() {
  auto target = _fruitAnimationTargets[_nextTarget];
  if (_nextTarget + 1 < _fruitAnimationTargets.size()) ++_nextTarget;
  return target;
}
// The target is taken when the call is made, so fruits that fly at the same time still get
// successive spots. A PickIndex outside the plot throws.
Task<> CropMasterMiniGameView::PickAnimation(MiniGameReward reward, CancellationToken token) {
  return _prizes.at(size_t(reward.PickIndex))->PickAnimation(reward, NextFruitAnimationTarget(), std::move(token));
}

void MiniGameButtonView::Describe(Fields<MiniGameButtonView>& f) {
  f("_animator", &MiniGameButtonView::_animator);
  f("_button", &MiniGameButtonView::_button);
}
void MiniGameButtonView::OnCreated() {
  Bind(_button, Clicked);
  // The button starts inactive, so Hide does nothing until it has been shown.
  Owner().SetActive(false);
}
Task<> MiniGameButtonView::Show(CancellationToken token) {
  // The object is activated before its animator is triggered, and taps are enabled again because
  // Hide turned them off.
  Owner().SetActive(true);
  _button->SetInteractable(true);
  return TriggerAsync(_animator, "Show", std::move(token), Common::Sample::Now);
}
// May be called on a hidden button, which the states rely on when the video button has already
// gone. Taps are turned off before the animation and the object after it, so a button that is
// fading can't be clicked.
Task<> MiniGameButtonView::Hide(CancellationToken token) {
  if (!Owner().IsActive()) co_return;
  _button->SetInteractable(false);
  co_await TriggerAsync(_animator, "Hide", token, Common::Sample::Now);
  Owner().SetActive(false);
}

void CropMasterMiniGameUIView::Describe(Fields<CropMasterMiniGameUIView>& f) {
  f("_animator", &CropMasterMiniGameUIView::_animator);
  f("_picksAnimator", &CropMasterMiniGameUIView::_picksAnimator);
  f("_picksTextView", &CropMasterMiniGameUIView::_picksTextView);
  f("_collectButton", &CropMasterMiniGameUIView::_collectButton);
  f("_creditsMeter", &CropMasterMiniGameUIView::_creditsMeter);
  f("_videoAdsButton", &CropMasterMiniGameUIView::_videoAdsButton);
}
Task<> CropMasterMiniGameUIView::SetPicksLeft(int picksLeft) {
  return _picksTextView->Init(picksLeft, Common::Localization::CropMaster::MiniGame_PicksLeft);
}
Task<> CropMasterMiniGameUIView::ShowIntro(CancellationToken token) {
  return TriggerAsync(_animator, "Show", std::move(token), Common::Sample::Now);
}
Task<> CropMasterMiniGameUIView::ShowOutro(CancellationToken token) {
  constexpr double kLongest = 2.75;
  // Whichever ends first completes the outro, so a long or stuck animation holds up the return to
  // the map for at most 2.75 seconds.
  co_await WhenAny(TaskList(Common::TriggerAsync(_animator, "Hide", token), Delay(kLongest, token)));
}

}  // namespace Features::CropMaster
