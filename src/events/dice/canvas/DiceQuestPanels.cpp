/*
 * Fills the task panel and the jackpot panel from values that the caller hands in, and runs the
 * jackpot's tooltip. Texts that need formatting or translation arrive later through tasks, so a
 * panel may be on show before its text is. The jackpot panel remembers whether it is in its grand
 * state, and its brightness depends on that whenever it is darkened.
 */
#include "events/dice/canvas/DiceQuestPanels.h"

#include "base/FrameLoop.h"
#include "base/RaisedFlag.h"
#include "common/animation/AnimatorTasks.h"
#include "common/finance/RewardTexts.h"
#include "common/numbers/ScientificNotation.h"
#include "engine/scene/LinkFields.h"
#include "events/dice/DiceQuestTerms.h"

namespace Features::DiceQuest {

namespace Terms = Common::Localization::DiceQuest;

void DiceQuestTaskRewardItemView::Describe(Fields<DiceQuestTaskRewardItemView>& f) {
  f("_rewardItem", &DiceQuestTaskRewardItemView::_rewardItem);
  f("_countText", &DiceQuestTaskRewardItemView::_countText);
}

void DiceQuestTaskRewardItemView::Init(const Common::IReward& reward, std::string count) {
  _rewardItem->SetGraphicByReward(reward);
  _countText->Set(std::move(count));
}

void DiceQuestTaskPanelView::Describe(Fields<DiceQuestTaskPanelView>& f) {
  f("_animator", &DiceQuestTaskPanelView::_animator);
  f("_taskHeaderText", &DiceQuestTaskPanelView::_taskHeaderText);
  f("_rewardItemViews", &DiceQuestTaskPanelView::_rewardItemViews);
  f("_taskDots", &DiceQuestTaskPanelView::_taskDots);
  f("_dotDone", &DiceQuestTaskPanelView::_dotDone);
  f("_dotCurrent", &DiceQuestTaskPanelView::_dotCurrent);
  f("_dotToCome", &DiceQuestTaskPanelView::_dotToCome);
  f("_bonusLook", &DiceQuestTaskPanelView::_bonusLook);
}

void DiceQuestTaskPanelView::UpdateTaskPanel(int taskId, bool isBonusRound, const Common::RewardList& rewards) {
  // A copy, since the caller's list must keep its decorations.
  auto listed = rewards;
  std::erase_if(listed, [](auto& reward) { return Common::IsDecoType(*reward); });
  for (size_t i = 0; i < _rewardItemViews.size(); ++i) {
    // Items without a reward are hidden, and rewards beyond the number of items aren't shown.
    _rewardItemViews[i]->Owner().SetActive(i < listed.size());
    if (i < listed.size()) Fill(_rewardItemViews[i], listed[i], _formats).Forget();
  }
  for (int i = 0; i < int(_taskDots.size()); ++i) {
    // With taskId 2 and 4 dots, dots 0 and 1 are done, 2 is current and 3 is to come. In the last
    // task taskId equals the number of dots, so all are done.
    _taskDots[size_t(i)]->SetPicture(i < taskId ? _dotDone : i == taskId ? _dotCurrent : _dotToCome);
  }
  _bonusLook->SetActive(isBonusRound);
}

// Static, with its own copies of what it needs, so it doesn't touch the panel after the wait. The
// item may be destroyed while the text is being made, which is why the link is tested again.
Task<> DiceQuestTaskPanelView::Fill(Engine::Link<DiceQuestTaskRewardItemView> item, Ref<Common::IReward> reward,
                                    Ref<Common::IRewardFormatConverterFacade> formats) {
  auto count = co_await formats->GetFormattedReward(reward, {});
  if (item) item->Init(*reward, count);
}

Task<> DiceQuestTaskPanelView::SetLapsText(int lapsLeftToFinish) {
  // 0 and 1 take the singular, 2 and more the plural. The word has to be translated first because
  // it is an argument of the header.
  auto word =
      co_await Common::GetTranslation(lapsLeftToFinish < 2 ? Terms::DiceQuestLapsSingular : Terms::DiceQuestLapsPlural);
  auto header = co_await Common::GetTranslation(Terms::DiceQuestTaskHeader, {lapsLeftToFinish, word});
  _taskHeaderText->Set(header);
}

void JackPotKeyTaskView::Describe(Fields<JackPotKeyTaskView>& f) { f("_animator", &JackPotKeyTaskView::_animator); }

Task<> JackPotKeyTaskView::OpenJP(CancellationToken token) {
  return Common::TriggerAsync(_animator, "PointOpen", std::move(token));
}

void DiceQuestJackpotView::Describe(Fields<DiceQuestJackpotView>& f) {
  using T = DiceQuestJackpotView;
  f("_animator", &T::_animator);
  f("_tooltip", &T::_tooltip);
  f("_decoReward", &T::_decoReward);
  f("_creditsReward", &T::_creditsReward);
  f("_plusSign", &T::_plusSign);
  f("_keysRoot", &T::_keysRoot);
  f("_backgroundTransform", &T::_backgroundTransform);
  f("_creditsText", &T::_creditsText);
  f("_jpKeys", &T::_jpKeys);
  f("_textDeco", &T::_textDeco);
  f("_textJP", &T::_textJP);
  f("_tooltipAppearButton", &T::_tooltipAppearButton);
  f("_tooltipDisappearButton", &T::_tooltipDisappearButton);
}

// The tooltip starts hidden. The first button toggles it, the second only closes it and is active
// just while the tooltip is open.
void DiceQuestJackpotView::OnCreated() {
  _clicks.push_back(
      _tooltipAppearButton->Clicked.Subscribe(this, [this] { TrySetTooltipActive(!_isTooltipActive).Forget(); }));
  _clicks.push_back(_tooltipDisappearButton->Clicked.Subscribe(this, [this] { TrySetTooltipActive(false).Forget(); }));
  _tooltipDisappearButton->Owner().SetActive(false);
  _tooltip->Owner().SetActive(false);
}

void DiceQuestJackpotView::UpdateJackpotRewardState(bool hasDecoReward, bool hasCreditsReward,
                                                    std::int64_t creditsAmount) {
  _decoReward->SetActive(hasDecoReward);
  _creditsReward->SetActive(hasCreditsReward);
  _plusSign->SetActive(hasDecoReward && hasCreditsReward);
  _textDeco->SetActive(hasDecoReward);
  _textJP->SetActive(hasCreditsReward);
  // Without a credits reward the old text stays, hidden or not, until the next update that has
  // one.
  if (hasCreditsReward) _creditsText->Set(Common::ScientificNotation::SetScientificNotationString(creditsAmount));
}

void DiceQuestJackpotView::SetGrand(bool isGrand, int keysCount, int foundKeys) {
  // Has to be set before DarkenPanel, which reads it and keeps a grand panel bright.
  _isGrand = isGrand;
  _keysRoot->SetActive(isGrand);
  DarkenPanel();
  for (int i = 0; i < int(_jpKeys.size()); ++i) {
    auto& key = *_jpKeys[size_t(i)];
    key.Owner().SetActive(i < keysCount);
    // With 5 keys wanted and 2 found, keys 0 to 4 are shown and 0 and 1 light up. Nothing here
    // turns a lit key off again.
    if (isGrand && i < foundKeys) key.ActivateJP();
  }
}

// An index out of range gives the nearest key: 7 gives key 4 of 5. There must be at least one key,
// or the bounds of the clamp would be reversed.
JackPotKeyTaskView& DiceQuestJackpotView::KeyAt(int index) const {
  return *_jpKeys[size_t(std::clamp(index, 0, int(_jpKeys.size()) - 1))];
}

Task<> DiceQuestJackpotView::TrySetTooltipActive(bool isActive) {
  // A call that comes during the movement is dropped, not queued, so a caller can't count on the
  // tooltip having changed.
  if (_isTooltipActive == isActive || _isTooltipMoving) co_return;
  RaisedFlag moving(_isTooltipMoving);
  // Changes before the animation, so from here on the tooltip counts as closed although it is
  // still fading from view.
  _isTooltipActive = isActive;
  _tooltipDisappearButton->Owner().SetActive(isActive);
  isActive ? BrightenPanel() : DarkenPanel();
  // The node has to be active before its animator can play, and when hiding it may go only after
  // the animation has ended.
  if (isActive) _tooltip->Owner().SetActive(true);
  co_await Common::TriggerAsync(_tooltip, isActive ? "ShowTooltip" : "HideTooltip", Destroyed());
  if (!isActive) _tooltip->Owner().SetActive(false);
}

// Ends when the hiding begins, not when it is over, because the flag falls first. It also ends
// when the view is destroyed: the link is tested so that the condition doesn't read a view that is
// gone.
Task<> DiceQuestJackpotView::WaitUntilTooltipClosed(CancellationToken token) {
  co_await WaitUntil([self = Engine::Link<DiceQuestJackpotView>(this)] { return !self || !self->_isTooltipActive; },
                     token);
}

}  // namespace Features::DiceQuest
