#pragma once
#include "common/rewards/Transactions.h"
#include "events/dice/api/DiceQuestRecords.h"

namespace Common {
struct ShopProduct;
}

namespace Features::DiceQuest {

class IDiceQuestFeature {
 public:
  virtual ~IDiceQuestFeature() = default;
  /// A run is on, and its configurations are in hand.
  virtual bool IsFeatureAvailable() const = 0;
  /// Whether a higher price mode of a level brings more energy.
  virtual bool IsModesAvailable() const = 0;
};

/// What the server has last told of the dice quest.
class IDiceQuestDataProviderService {
 public:
  virtual ~IDiceQuestDataProviderService() = default;
  virtual Ref<const DiceQuestEventConfig> EventConfig() const = 0;  ///< none while no run is known
  virtual Ref<const DiceQuestTaskConfig> TaskConfig() const = 0;    ///< the same
  virtual Common::UserDiceState UserProgress() const = 0;
};

/// Reports what the player sees and does in the dice quest.
class IDiceQuestAnalytics {
 public:
  virtual ~IDiceQuestAnalytics() = default;
  virtual void SendImpressionDiceStarterKitPopup() = 0;
  virtual void SendTaskCompletion(const Common::RewardList& rewards) = 0;
  virtual void SendClickRollBtn() = 0;
  virtual void SendBoardEntered() = 0;
  virtual void SendImpressionOutOfDicePopup() = 0;
  virtual void SendImpressionOutOfDiceBuyClicked() = 0;
  virtual void SendImpressionBoardTutorial() = 0;
  virtual void SendImpressionLobbyTutorial() = 0;
  virtual void SendImpressionLevelTutorial() = 0;
  /// The time in Unix seconds.
  virtual void SendDicePurchase(const Common::ShopProduct& product, const std::string& ticket, double time) = 0;
  /// What is seen from now on belongs to a new visit.
  virtual void UpdateAppearanceId() = 0;
};

}  // namespace Features::DiceQuest
