/*
 * Declares the quest's analytics sender and the small helpers its events are put together with.
 * The public methods pick a name and the helpers to apply; Send is the single way out to the
 * stream. The appearance id is the only state that changes, and it is shared by the events that
 * pass through WithAppearance.
 */
#pragma once
#include "common/analytics/CommonEventFactory.h"
#include "common/analytics/EventFields.h"
#include "common/analytics/IAnalyticsStream.h"
#include "events/dice/service/DiceQuestDataProviderService.h"

namespace Features::DiceQuest {

class DiceQuestAnalytics : public Object, public IDiceQuestAnalytics {
 public:
  struct Needs {
    Ref<Common::IAnalyticsStream> Stream;
    Ref<Common::CommonEventFactory> Events;
    Ref<IDiceQuestDataProviderService> Data;
    Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> Player;
  };
  explicit DiceQuestAnalytics(Needs needs) : _use(std::move(needs)) {}

  void SendImpressionDiceStarterKitPopup() override;
  void SendTaskCompletion(const Common::RewardList& rewards) override;
  void SendClickRollBtn() override { Send(WithRun(_use.Events->Create("click_roll_btn"))); }
  void SendBoardEntered() override { Send(WithRun(_use.Events->Create("dice_quest_board_entered"))); }
  void SendImpressionOutOfDicePopup() override;
  void SendImpressionOutOfDiceBuyClicked() override;
  void SendImpressionBoardTutorial() override { SendTutorial("impression_dice_board_tutorial"); }
  void SendImpressionLobbyTutorial() override { SendTutorial("impression_dice_lobby_tutorial"); }
  void SendImpressionLevelTutorial() override { SendTutorial("impression_dice_in_level_tutorial"); }
  void SendDicePurchase(const Common::ShopProduct& product, const std::string& ticket, double time) override;
  void UpdateAppearanceId() override;

 private:
  using Event = EventStream::Event;
  // Nothing is awaited or returned, so callers don't learn whether the event arrived.
  void Send(Event event) const { _use.Stream->SendAsync(std::move(event)); }
  void SendTutorial(const char* name) const;
  // Used alone where the run's times aren't wanted; WithRun includes it, so an event needs only
  // one of the two.
  Event WithSegment(Event event) const;
  /// Adds the segment and the times of the run.
  Event WithRun(Event event) const;
  Event WithAppearance(Event event) const {
    return event.With(Common::ImpressionEventFields::AppearanceId, _appearanceId);
  }

  Needs _use;
  // Empty until the first UpdateAppearanceId, which should therefore come before the impressions
  // of a popup.
  std::string _appearanceId;
};

}  // namespace Features::DiceQuest
