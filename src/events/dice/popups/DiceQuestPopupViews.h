#pragma once
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "events/dice/api/DiceQuestRecords.h"
#include "presentation/rewards/RewardsView.h"
#include "presentation/skins/DynamicView.h"
#include "presentation/windows/ClosableWindow.h"

namespace Common {
struct ShopProduct;
}

namespace Features::DiceQuest {

/// Hands something over: how many there are, and a button to take them.
class DiceQuestGiftPopupView : public Common::UIWindow {
 public:
  Event<> TakeClicked;
  Engine::Node& FlyTransform() const { return *_flyTransform; }
  /// Benefit points are shown where there are any.
  void SetupView(Common::SkuId sku, std::int64_t count, std::int64_t benefitPoints = 0);
  static void Describe(Fields<DiceQuestGiftPopupView>& f);

 protected:
  void OnCreated() override;

 private:
  Engine::Link<Engine::Button> _takeButton;
  Engine::Link<Engine::Text> _countText, _benefitText;
  Engine::Link<Engine::Node> _benefitPanel, _flyTransform;  // the panel may be missing
};

/// How the quest is played.
class DiceQuestInfoPopupView : public Common::ClosableWindow {
 public:
  Event<> GrowClicked;
  void SetupView(bool isModeActive, bool hasJackpot);
  Engine::Link<Common::DynamicAssets::DynamicView> RootDynamicView;
  static void Describe(Fields<DiceQuestInfoPopupView>& f);

 protected:
  void OnCreated() override;

 private:
  Engine::Link<Engine::Button> _growBtn;
  Engine::Link<Engine::Node> _modesIndicator, _jackpotIndicator;
};

/// The time is up, and there are dice left.
class DiceQuestLastChancePopupView : public Common::UIWindow {
 public:
  Event<> StayClicked, LeaveClicked;
  void SetupView(int diceCount) { _diceText->Set(std::to_string(diceCount)); }
  static void Describe(Fields<DiceQuestLastChancePopupView>& f);

 protected:
  void OnCreated() override;

 private:
  Engine::Link<Engine::Button> _leaveBtn, _stayBtn;
  Engine::Link<Engine::Text> _diceText;
};

/// Sends the player back to the levels, or sells dice once there are some for sale.
class DiceQuestOutOfRollsPopupView : public Common::ClosableWindow {
 public:
  Event<> BuyClicked, GoPlayClicked;
  Task<> InitView();
  void SetProduct(const Common::ShopProduct& product);
  static void Describe(Fields<DiceQuestOutOfRollsPopupView>& f);

 protected:
  void OnCreated() override;

 private:
  Engine::Link<Engine::Button> _actionButton;
  Engine::Link<Engine::Text> _descriptionText, _btnText, _diceText, _benefitText;
  Engine::Link<Engine::Node> _energyPanel, _dicePanel, _benefitPanel;
  std::string _keepRolling;
  bool _hasProduct = false;
};

/// A finished task with its prizes.
class DiceQuestTaskCompletionPopupView : public Common::UIWindow {
 public:
  static constexpr double CollectDelay = 0.3;  // seconds between two prizes

  Event<> CollectClicked;
  Engine::Node& CoinsFlyOutTransform() const { return *_coinsFlyOutTransform; }
  Engine::Node& GemsFlyOutTransform() const { return _gems ? *_gems : *_coinsFlyOutTransform; }
  Engine::Link<Common::DynamicAssets::DynamicView> RootDynamicView;

  Task<> ConfigurePopup(DiceQuestTaskType task, Common::RewardList rewards);
  /// The prizes fly into the button, one after the other; credits and gems wait for their meters. A decoration takes
  /// the tree along.
  Task<> TakeRewards(CancellationToken token);
  static void Describe(Fields<DiceQuestTaskCompletionPopupView>& f);

 protected:
  void OnCreated() override;

 private:
  static Task<> FlyLater(Engine::Link<Common::RewardItemView> item, double delay, Engine::vec3 to,
                         CancellationToken token);
  void Fill(Common::RewardItemView& item, const Ref<Common::IReward>& reward);

  Engine::Link<Engine::Button> _collectBtn;
  Engine::Link<Engine::Text> _contentText;
  Engine::Link<Engine::Node> _coinsFlyOutTransform, _gems, _otherRewardsContainer;
  Engine::Link<Common::RewardItemView> _creditsRewardItem;
  std::vector<Engine::Link<Common::RewardItemView>> _otherRewardItems, _flyingItems;
  std::map<DiceQuestTaskType, Engine::Link<Engine::Node>> _treeObjects;
  Engine::Link<Engine::Animator> _trees;
  bool _hasDecoration = false;
};

/// "1,234", "2hr" or "x3"; empty for nothing.
std::string GetFormattedRewardCount(Common::RewardSkuId kind, std::int64_t amount);

}  // namespace Features::DiceQuest
