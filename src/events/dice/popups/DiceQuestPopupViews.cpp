/*
 * Fills the quest's popups and passes their button presses on as events. Each view registers its
 * scene links in Describe and binds its buttons in OnCreated, after the base class has done its
 * part. The setup methods then put counts, prices and prizes into the linked texts and nodes. The
 * completion popup works in two steps: ConfigurePopup fills the items and remembers which of them
 * fly, and TakeRewards later plays those flights.
 */
#include "events/dice/popups/DiceQuestPopupViews.h"

#include <fmt/format.h>

#include "base/FrameLoop.h"
#include "base/WhenAll.h"
#include "common/animation/AnimatorTasks.h"
#include "common/finance/RewardTexts.h"
#include "common/numbers/ScientificNotation.h"
#include "common/player/records/ShopProduct.h"
#include "engine/scene/LinkFields.h"
#include "events/dice/DiceQuestTerms.h"

namespace Features::DiceQuest {

namespace PopupTerms = Common::Localization::DiceQuest;
using Common::RewardSkuId, Common::SkuId;

void DiceQuestGiftPopupView::Describe(Fields<DiceQuestGiftPopupView>& f) {
  f("_takeButton", &DiceQuestGiftPopupView::_takeButton);
  f("_countText", &DiceQuestGiftPopupView::_countText);
  f("_benefitText", &DiceQuestGiftPopupView::_benefitText);
  f("_benefitPanel", &DiceQuestGiftPopupView::_benefitPanel);
  f("_flyTransform", &DiceQuestGiftPopupView::_flyTransform);
}

void DiceQuestGiftPopupView::OnCreated() {
  UIWindow::OnCreated();
  Bind(_takeButton, TakeClicked);
}

void DiceQuestGiftPopupView::SetupView(SkuId sku, std::int64_t count, std::int64_t benefitPoints) {
  _countText->Set(Common::GetRewardCountString(sku, count));
  // Both links are tested because a layout may come without the benefit part; the count above is
  // required.
  if (_benefitPanel) _benefitPanel->SetActive(benefitPoints > 0);
  if (_benefitText) _benefitText->Set(Common::GetRewardCountString(SkuId::BenefitPoints, benefitPoints));
}

void DiceQuestInfoPopupView::Describe(Fields<DiceQuestInfoPopupView>& f) {
  f.Base<ClosableWindow>();
  f("_growBtn", &DiceQuestInfoPopupView::_growBtn);
  f("_modesIndicator", &DiceQuestInfoPopupView::_modesIndicator);
  f("_jackpotIndicator", &DiceQuestInfoPopupView::_jackpotIndicator);
  f("_rootDynamicView", &DiceQuestInfoPopupView::RootDynamicView);
}

void DiceQuestInfoPopupView::OnCreated() {
  ClosableWindow::OnCreated();
  Bind(_growBtn, GrowClicked);
}

void DiceQuestInfoPopupView::SetupView(bool isModeActive, bool hasJackpot) {
  _modesIndicator->SetActive(isModeActive);
  _jackpotIndicator->SetActive(hasJackpot);
}

void DiceQuestLastChancePopupView::Describe(Fields<DiceQuestLastChancePopupView>& f) {
  f("_leaveBtn", &DiceQuestLastChancePopupView::_leaveBtn);
  f("_stayBtn", &DiceQuestLastChancePopupView::_stayBtn);
  f("_diceText", &DiceQuestLastChancePopupView::_diceText);
}

void DiceQuestLastChancePopupView::OnCreated() {
  UIWindow::OnCreated();
  Bind(_leaveBtn, LeaveClicked);
  Bind(_stayBtn, StayClicked);
}

void DiceQuestOutOfRollsPopupView::Describe(Fields<DiceQuestOutOfRollsPopupView>& f) {
  using T = DiceQuestOutOfRollsPopupView;
  f.Base<ClosableWindow>();
  f("_actionButton", &T::_actionButton);
  f("_descriptionText", &T::_descriptionText);
  f("_btnText", &T::_btnText);
  f("_diceText", &T::_diceText);
  f("_benefitText", &T::_benefitText);
  f("_energyPanel", &T::_energyPanel);
  f("_dicePanel", &T::_dicePanel);
  f("_benefitPanel", &T::_benefitPanel);
}

void DiceQuestOutOfRollsPopupView::OnCreated() {
  ClosableWindow::OnCreated();
  // The one button has two meanings, and the choice is made at the press, not at binding.
  // SetProduct can therefore turn a popup that is already open from playing to buying.
  Bind(_actionButton, [this] { _hasProduct ? BuyClicked() : GoPlayClicked(); });
}

// Puts the popup into its state without a product. The texts and panels are written after the last
// await, so SetProduct has to wait until this has finished: called earlier, it would find
// _keepRolling empty, and its panels would be overwritten here.
Task<> DiceQuestOutOfRollsPopupView::InitView() {
  auto backToFarm = co_await Common::GetTranslation(PopupTerms::OutOfRolls_BackToFarm);
  auto keepRolling = co_await Common::GetTranslation(PopupTerms::OutOfRolls_KeepRolling);
  auto playLevels = co_await Common::GetTranslation(PopupTerms::OutOfRolls_PlayLevels);
  // Kept for SetProduct, which isn't a coroutine and so can't await a translation.
  _keepRolling = keepRolling;
  _btnText->Set(backToFarm);
  _descriptionText->Set(playLevels);
  _energyPanel->SetActive(true);
  _dicePanel->SetActive(false);
  _benefitPanel->SetActive(false);
}

void DiceQuestOutOfRollsPopupView::SetProduct(const Common::ShopProduct& product) {
  _hasProduct = true;
  _energyPanel->SetActive(false);
  _dicePanel->SetActive(true);
  _benefitPanel->SetActive(product.BenefitPoints > 0);
  _descriptionText->Set(_keepRolling);
  _diceText->Set(Common::GetRewardCountString(SkuId::DiceQuestDice, product.DiceQuestDice));
  _benefitText->Set(Common::GetRewardCountString(SkuId::BenefitPoints, product.BenefitPoints));
  // The store's own price text is preferred. Without one the estimate is shown in dollars with two
  // decimals, so 4.5 becomes "$4.50".
  _btnText->Set(product.StoreCost.empty() ? fmt::format("${:.2f}", product.EstimatedCostInUsd) : product.StoreCost);
}

std::string GetFormattedRewardCount(RewardSkuId kind, std::int64_t amount) {
  constexpr std::int64_t kHour = 3'600'000;
  // The smallest amount worth showing is one hour for TurboHarvest and 1 for the rest. 3,599,999
  // ms of TurboHarvest gives an empty text, while 3,600,000 goes on to the hour format. Zero and
  // negative amounts end here too.
  if (amount < (kind == RewardSkuId::TurboHarvest ? kHour : 1)) return "";
  switch (kind) {
    case RewardSkuId::Credits:
    case RewardSkuId::VipPoints:
    case RewardSkuId::Gems:
    case RewardSkuId::DecoCurrency: return Common::ScientificNotation::SetScientificNotationString(amount);
    case RewardSkuId::TurboHarvest: return Common::ScientificNotation::MillisecondToHourString(amount);
    // Kinds not named above are counted in pieces: 3 gives "x3".
    default: return "x" + std::to_string(amount);
  }
}

void DiceQuestTaskCompletionPopupView::Describe(Fields<DiceQuestTaskCompletionPopupView>& f) {
  using T = DiceQuestTaskCompletionPopupView;
  f("_collectBtn", &T::_collectBtn);
  f("_contentText", &T::_contentText);
  f("_coinsFlyOutTransform", &T::_coinsFlyOutTransform);
  f("_otherRewardsContainer", &T::_otherRewardsContainer);
  f("_creditsRewardItem", &T::_creditsRewardItem);
  f("_otherRewardItems", &T::_otherRewardItems);
  f("_treeObjects", &T::_treeObjects);
  f("_trees", &T::_trees);
  f("_rootDynamicView", &T::RootDynamicView);
}

void DiceQuestTaskCompletionPopupView::OnCreated() {
  UIWindow::OnCreated();
  Bind(_collectBtn, CollectClicked);
}

// Puts one reward into an item and notes what the later steps need: the node of the gems, from
// which GemsFlyOutTransform starts, and the items that TakeRewards will let fly.
void DiceQuestTaskCompletionPopupView::Fill(Common::RewardItemView& item, const Ref<Common::IReward>& reward) {
  auto* counted = dynamic_cast<Common::RewardWithAmount*>(reward.get());
  // A reward that carries no amount counts as one piece.
  item.Init(reward, GetFormattedRewardCount(reward->Kind, counted ? counted->Amount : 1));
  if (reward->Kind == RewardSkuId::Gems) _gems = item.Owner();
  // These three kinds are left out of the flights, even if their item could fly.
  bool waits = reward->Kind == RewardSkuId::Credits || reward->Kind == RewardSkuId::Gems ||
               reward->Kind == RewardSkuId::VipPoints;
  if (item.IsCanFlyToCollect() && !waits) _flyingItems.push_back(item);
}

// Takes the list by value, because the credits are removed from it below and the caller's list
// must stay whole. The items are filled before the await, the text after it.
Task<> DiceQuestTaskCompletionPopupView::ConfigurePopup(DiceQuestTaskType task, Common::RewardList rewards) {
  // What an earlier call collected has to go, or TakeRewards would play its items again.
  _flyingItems.clear();
  _gems = nullptr;
  // Looked up in the whole list, before anything is taken out of it.
  _hasDecoration = std::ranges::any_of(rewards, [](auto& reward) { return Common::IsDecoType(*reward); });
  for (auto& [type, tree] : _treeObjects) tree->SetActive(type == task);

  // Credits have an item of their own. Only the first such reward is moved there and erased, so
  // that it doesn't appear a second time among the others.
  auto credits = std::ranges::find(rewards, RewardSkuId::Credits, [](auto& reward) { return reward->Kind; });
  _creditsRewardItem->Owner().SetActive(credits != rewards.end());
  if (credits != rewards.end()) {
    Fill(*_creditsRewardItem, *credits);
    rewards.erase(credits);
  }
  // Goes from the last slot to the first, which also sets the order of the flights. With two
  // rewards and three slots, slot 2 is hidden, then slot 1 and slot 0 are filled. The test before
  // the decrement keeps the unsigned index from wrapping below zero.
  for (size_t i = _otherRewardItems.size(); i-- > 0;) {
    _otherRewardItems[i]->Owner().SetActive(i < rewards.size());
    if (i < rewards.size()) Fill(*_otherRewardItems[i], rewards[i]);
  }
  // Credits are already out of the list, so a task that paid nothing else hides the whole
  // container.
  _otherRewardsContainer->SetActive(!rewards.empty());

  static constexpr const Common::Localization::Term* kContents[] = {
      &PopupTerms::TaskCompletionPopup_Task1Content, &PopupTerms::TaskCompletionPopup_Task2Content,
      &PopupTerms::TaskCompletionPopup_Task3Content, &PopupTerms::TaskCompletionPopup_Task4Content,
      &PopupTerms::TaskCompletionPopup_BonusTaskContent};
  // The task's number is the index into the table, cut off at its last entry: 0 gives the content
  // of the first task, 4 and above that of the bonus task.
  auto content = co_await Common::GetTranslation(*kContents[std::min(size_t(task), std::size(kContents) - 1)]);
  _contentText->Set(content);
}

// The link is taken by value, so the coroutine holds its own copy while it waits out the delay.
Task<> DiceQuestTaskCompletionPopupView::FlyLater(Engine::Link<Common::RewardItemView> item, double delay,
                                                  Engine::vec3 to, CancellationToken token) {
  if (delay > 0) co_await Delay(delay, token);
  co_await item->PlayCollectAnimation(to, token);
}

Task<> DiceQuestTaskCompletionPopupView::TakeRewards(CancellationToken token) {
  std::vector<Task<>> flights;
  for (auto& item : _flyingItems) {
    // The number of flights so far sets the delay: the first starts at 0 s, the second at 0.3 s,
    // the third at 0.6 s.
    flights.push_back(
        FlyLater(item, double(flights.size()) * CollectDelay, _collectBtn->Owner().WorldPosition(), token));
  }
  co_await WhenAll(std::move(flights));
  // The trees are triggered only after the last flight has ended.
  if (_hasDecoration) co_await Common::TriggerAsync(_trees, "CollectTask", token, Common::Sample::Now);
}

}  // namespace Features::DiceQuest
