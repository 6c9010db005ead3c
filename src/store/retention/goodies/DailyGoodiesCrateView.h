#pragma once
#include <string>
#include <vector>

#include "base/Cancellation.h"
#include "base/Fields.h"
#include "common/rewards/Transactions.h"
#include "engine/scene/Component.h"
#include "engine/scene/Link.h"
#include "engine/scene/Node.h"
#include "engine/text/Text.h"
#include "engine/ui/Image.h"
#include "presentation/graphics/SkuGraphics.h"

namespace Features::DailyGoodies {

/// What a day has given, in small.
class DailyGoodiesCollectedRewardsView : public Engine::Component {
 public:
  static constexpr int MaxSmallRewardValue = 2000;

  /// Gifts beyond the template's places are left out.
  void SetRewards(const Common::RewardList& rewards) const;
  static void Describe(Fields<DailyGoodiesCollectedRewardsView>& f);

 private:
  Engine::Link<Engine::Node> _smallImage, _bigImage;  // of credits
  std::vector<Engine::Link<Common::SkuGraphic>> _otherRewardsViews;
};

/// One day of the board: a patch with its label, and a closed crate or what the crate held.
class DailyGoodiesCrateView : public Engine::Component {
 public:
  Engine::Link<Engine::Text> LevelText;
  Engine::Link<Engine::Node> CratePart;
  Engine::Link<Engine::Image> Box, Lid;

  /// Without gifts the crate is closed.
  void Init(std::string text, const Common::RewardList* collected);
  /// Shows a lost day: after the delay its gifts shrink away, and the closed crate grows back.
  Task<> PlayRollBack(float delay, CancellationToken token);
  void MarkAsToday() const;
  /// Darkens the days behind today's crate.
  void Dim(Engine::vec4 tint, float seconds) const;

  static void Describe(Fields<DailyGoodiesCrateView>& f);

 private:
  void ShowCollected(bool isCollected) const;

  Engine::Link<DailyGoodiesCollectedRewardsView> _collectedRewardsView;
  Engine::Link<Engine::Node> _donePatch, _todayPatch;
  Engine::vec4 _comingTextColor{1}, _doneTextColor{1}, _todayTextColor{1};
};

}  // namespace Features::DailyGoodies
