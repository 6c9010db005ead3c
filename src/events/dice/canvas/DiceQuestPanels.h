#pragma once
#include "common/finance/RewardFormats.h"
#include "engine/motion/Animator.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "events/dice/api/DiceQuestRecords.h"
#include "presentation/graphics/SkuGraphics.h"

// The panels beside the board: the task with its prizes, and the jackpot with its keys.

namespace Features::DiceQuest {

class DiceQuestTaskRewardItemView : public Engine::Component {
 public:
  void Init(const Common::IReward& reward, std::string count);
  static void Describe(Fields<DiceQuestTaskRewardItemView>& f);

 private:
  Engine::Link<Common::RewardGraphicBase> _rewardItem;
  Engine::Link<Engine::Text> _countText;
};

/// What the present task asks for and gives, and how far the player has come through the tasks.
class DiceQuestTaskPanelView : public Engine::Component {
 public:
  void Construct(Ref<Common::IRewardFormatConverterFacade> formats) { _formats = std::move(formats); }
  /// Decorations aren't listed.
  void UpdateTaskPanel(int taskId, bool isBonusRound, const Common::RewardList& rewards);
  Task<> SetLapsText(int lapsLeftToFinish);
  void Glow(bool isLoopNeeded) { _animator->SetTrigger(isLoopNeeded ? "LoopGlow" : "Glow"); }
  static void Describe(Fields<DiceQuestTaskPanelView>& f);

 private:
  static Task<> Fill(Engine::Link<DiceQuestTaskRewardItemView> item, Ref<Common::IReward> reward,
                     Ref<Common::IRewardFormatConverterFacade> formats);
  Engine::Link<Engine::Animator> _animator;
  Engine::Link<Engine::Text> _taskHeaderText;
  std::vector<Engine::Link<DiceQuestTaskRewardItemView>> _rewardItemViews;
  std::vector<Engine::Link<Engine::Image>> _taskDots;  // one for each task but the last, which has a star
  Engine::Sprite _dotDone, _dotCurrent, _dotToCome;
  Engine::Link<Engine::Node> _bonusLook;
  Ref<Common::IRewardFormatConverterFacade> _formats;
};

/// One key of the grand prize: wanted, or found.
class JackPotKeyTaskView : public Engine::Component {
 public:
  void ActivateJP() { _animator->SetTrigger("PointOn"); }
  Task<> OpenJP(CancellationToken token);
  static void Describe(Fields<JackPotKeyTaskView>& f);

 private:
  Engine::Link<Engine::Animator> _animator;
};

/// The jackpot. It stands in the dark until it grows, and is bright with its keys in the last task. A touch explains
/// it.
class DiceQuestJackpotView : public Engine::Component {
 public:
  void UpdateJackpotRewardState(bool hasDecoReward, bool hasCreditsReward, std::int64_t creditsAmount);
  /// In the last task the keys are looked for.
  void SetGrand(bool isGrand, int keysCount, int foundKeys);
  void BrightenPanel() { _animator->SetTrigger("ToLight"); }
  void DarkenPanel() { _animator->SetTrigger(_isGrand ? "ToLight" : "ToDark"); }
  void ShakePanel() { _animator->SetTrigger("ShakePnel"); }
  Engine::Node& KeyTransform(int index) const { return KeyAt(index).Owner(); }
  Task<> PlayKeyFX(int index, CancellationToken token) { return KeyAt(index).OpenJP(std::move(token)); }
  Engine::Node& ParticlesTargetTransform() const { return *_backgroundTransform; }
  /// Nothing happens while it moves, or when it is so already.
  Task<> TrySetTooltipActive(bool isActive);
  Task<> WaitUntilTooltipClosed(CancellationToken token);
  static void Describe(Fields<DiceQuestJackpotView>& f);

 protected:
  void OnCreated() override;

 private:
  JackPotKeyTaskView& KeyAt(int index) const;
  Engine::Link<Engine::Animator> _animator, _tooltip;
  Engine::Link<Engine::Node> _decoReward, _creditsReward, _plusSign, _keysRoot, _backgroundTransform;
  Engine::Link<Engine::Text> _creditsText;
  std::vector<Engine::Link<JackPotKeyTaskView>> _jpKeys;
  Engine::Link<Engine::Node> _textDeco, _textJP;
  Engine::Link<Engine::Button> _tooltipAppearButton, _tooltipDisappearButton;
  bool _isGrand = false, _isTooltipActive = false, _isTooltipMoving = false;
  std::vector<Subscription> _clicks;
};

}  // namespace Features::DiceQuest
