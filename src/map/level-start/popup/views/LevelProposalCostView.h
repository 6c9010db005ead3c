#pragma once
#include "engine/motion/Animator.h"
#include "engine/text/Text.h"

namespace Features::LevelProposal {

/// What the level costs, on the play button: credits, a free round, or both; and a discount with its timer.
class LevelProposalCostView : public Engine::Component {
 public:
  /// The animations of a change raise it at the moment when the text can't be seen.
  Event<> TextReadyToAppear;

  Task<> SetLevelCost(std::string originalCreditsCost, std::string originalFreeRoundCost, std::int64_t freeCount);
  void SetLevelCostWithFreeRoundDiscount(const std::string& originalCreditsCost, const std::string& discountCreditsCost,
                                         const std::string& originalFreeRoundCost);
  const std::string& GetLevelCostText() const { return _levelCostText->Get(); }
  Task<> PlayCostChangeAnimation();

  // ---- the discount of a video
  void ShowLevelDiscount(const std::string& levelDiscountText);
  void ShowFrozenLevelDiscount();
  void UpdateDiscountTimer(std::int64_t secondsLeft);
  void HideDiscountTimer();
  Engine::Node& LevelDiscountTimer() const { return *_discount; }

  static void Describe(Fields<LevelProposalCostView>& f);

 private:
  void OnTextReadyToAppear() { TextReadyToAppear(); }

  Engine::Link<Engine::Text> _levelCostText, _freeRoundsDiscountText, _levelDiscountText, _levelDiscountTimerText;
  Engine::Link<Engine::Node> _freeRoundsDiscount, _discount, _frozenTimer, _activeTimer;
  Engine::Link<Engine::Animator> _animator;
};

}  // namespace Features::LevelProposal
