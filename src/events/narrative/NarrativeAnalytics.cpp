/*
 * Reports the narrative's progress to the analytics stream: energy gained and placed, milestones,
 * resets and popups. Gaining energy stores the mission's id in the record once per unit, and
 * placing energy takes ids from the front again, so that a placed unit can be reported with a
 * mission. The progress event has to be sent before the record's EnergyViewed moves on, because
 * that count marks where the new units begin. SubNarrativeAnalytics covers impressions and clicks
 * of the puzzle and sends them only while the config is a puzzle.
 */
#include "events/narrative/NarrativeAnalytics.h"

#include "base/Guid.h"
#include "base/Log.h"
#include "common/analytics/EventFields.h"
#include "common/finance/RewardConversion.h"
#include "common/player/queries/CropQueries.h"

namespace Features::Narrative {

using namespace Common;

// The narrative event is shared by gained and placed energy; of the two, just the placed one
// carries milestone fields.
static constexpr auto kNarrativeEvent = "mission_v3_narrative", kPuzzleFeature = "narrative_puzzle";

Task<> NarrativeAnalytics::Initialize() {
  // From here on resets are reported without a further call. Nothing has to be awaited, so the
  // task returned is empty.
  _resets = _use.Configs->ProgressReset.Subscribe(this, &NarrativeAnalytics::SendNarrativeProgressResetedEvent);
  return {};
}

EventStream::Event NarrativeAnalytics::WithStatus(EventStream::Event event, const NarrativeConfig& config) const {
  auto& record = *_use.Record->Get();
  auto& player = *_use.Player->Get();
  // The order of the tests matters: while nothing has been viewed the status is started, even if
  // the balance has already reached the cap.
  auto* status = record.EnergyViewed == 0                    ? "narrative_started"
                 : record.EnergyBalance < config.EnergyCap() ? "narrative_progress"
                                                             : "narrative_complete";
  return event.With("narrative_status", status)
      .With("narrative_goal", config.EnergyCap())
      .With("narrative_current_progress", record.EnergyBalance)
      .With(CommonEventFields::StartTimestamp, _use.Event->StartTimestamp())
      .With(CommonEventFields::EndTimestamp, _use.Event->EndTimestamp())
      .With(PlayerDataEventFields::Level, GetLatestLevel(player, player).Number())
      .With("platform", _use.DeviceInfo->GetPlatformName());
}

// Doesn't change the balance itself; the event reports what the record holds at the time of the
// call. Without a config, or with an amount of zero or less, nothing is stored or sent.
void NarrativeAnalytics::SendNarrativeEnergyCollectedEvent(int amount, const std::string& missionId,
                                                           const std::string& bonusEventUid) {
  auto config = _use.Configs->Config();
  if (!config || amount <= 0) return;
  Update(*_use.Record, [&](NarrativeData& record) {
    auto& ids = record.MissionV3UIdsArray;
    // One copy of the id per unit: an amount of 3 adds it three times. A single call adds no more
    // copies than the cap, and the inner max keeps a negative cap from turning into a huge size.
    ids.insert(ids.end(), size_t(std::min(amount, std::max(config->EnergyCap(), 0))), missionId);
  });
  auto& record = *_use.Record->Get();
  auto event = _use.Events->Create(kNarrativeEvent)
                   .With("energy_balance", record.EnergyBalance - record.EnergyViewed)
                   .With("current_energy_balance", record.EnergyBalance)
                   .With("max_energy_balance", config->EnergyCap())
                   .With("mission_3_event_uid", missionId)
                   .With("bonus_event_uid", bonusEventUid)
                   .With("narrative_name", config->EventName())
                   .With("narrative_type", int(config->EventType()));
  _use.Stream->SendAuthorized(WithStatus(std::move(event), *config));
  _use.Stream->Flush();
}

// Here energy_balance is the whole balance, while in the narrative event it is the part not yet
// viewed.
void NarrativeAnalytics::SendNarrativePlacingStartedEvent() {
  _use.Stream->SendAuthorized(_use.Events->Create("mission_v3_narrative_placing_started")
                                  .With("energy_balance", _use.Record->Get()->EnergyBalance)
                                  .With("energy_placed", _use.Record->Get()->EnergyViewed));
}

void NarrativeAnalytics::SendNarrativeProgressEvent(int placed) {
  auto config = _use.Configs->Config();
  if (!config) return;
  auto record = *_use.Record->Get();
  size_t next = 0;
  // One event per newly placed unit: with 4 viewed and 7 placed, units 5, 6 and 7 are sent with
  // the first three ids. Units above the cap get no event.
  for (int energy = record.EnergyViewed + 1; energy <= std::min(placed, config->EnergyCap()); ++energy) {
    bool isKnown = next < record.MissionV3UIdsArray.size();
    // A missing id doesn't hold the event back; it goes out with an empty one.
    if (!isKnown) GetLogger<NarrativeAnalytics>()->Warning("Failed to get missionV3UId. MissionV3UIdIndex is invalid");
    SendProgressOf(energy, isKnown ? record.MissionV3UIdsArray[next++] : "", *config);
  }
  _use.Stream->Flush();
  Update(*_use.Record, [&](NarrativeData& stored) {
    auto& ids = stored.MissionV3UIdsArray;
    // While some balance is left to place, just the ids used above are removed. Once placed
    // reaches the balance the whole list is cleared, leftovers included. next grows only with ids
    // that exist, so the range stays within the list.
    ids.erase(ids.begin(), placed < stored.EnergyBalance ? ids.begin() + std::ptrdiff_t(next) : ids.end());
  });
}

void NarrativeAnalytics::SendProgressOf(int energy, const std::string& missionId, const NarrativeConfig& config) {
  auto& record = *_use.Record->Get();
  auto& milestones = config.Milestones();
  auto ahead = std::ranges::find_if(milestones, [=](auto& milestone) { return milestone.Index >= energy; });
  // Counts the milestones up to this energy, which relies on their being sorted by Index. With
  // milestones at 10, 20 and 30, energy 15 gives 1 and energy 20 gives 1 + 1 = 2. Past the last
  // one the search returns the end, which must not be dereferenced, and the count is 3.
  auto passed = size_t(ahead - milestones.begin()) + (ahead != milestones.end() && ahead->Index == energy);
  auto event = WithStatus(_use.Events->Create(kNarrativeEvent)
                              .With("narrative_name", config.EventName())
                              .With("energy_placed", record.EnergyViewed)
                              .With("energy_balance", record.EnergyBalance - record.EnergyViewed)
                              .With("milestone_current_progress", passed)
                              .With("milestone_goal", milestones.size())
                              .With("mission_3_event_uid", missionId),
                          config);
  // Looks at a single step of energy, so a milestone is reported by the unit that reaches it. If
  // several are returned, the first one's rewards are used.
  auto reached = config.MilestonesReached(energy - 1, energy);
  if (reached.empty()) {
    event.With("milestone_status", "milestone_progress").With("narrative_type", "energy_placed");
  } else {
    // The same id goes into the bonus event and the narrative event, so that the two can be joined
    // later. The bonus is sent first.
    auto bonusId = NewGuid();
    _use.Stream->SendAuthorized(
        _use.Events->Create("narrative_bonus_collected")
            .With(CommonEventFields::SourceUuid, bonusId)
            .With("milestone_current_progress", passed)
            .With(BonusEventFields::Rewards, GetRewardListDataList(RewardsDto(reached.front().RewardsDict), 0, {})));
    event.With("milestone_status", "milestone_complete")
        .With("bonus_event_uid", bonusId)
        .With("narrative_type",
              record.EnergyBalance < config.EnergyCap() ? "milestone_complete" : "narrative_complete");
  }
  _use.Stream->SendAuthorized(std::move(event));
}

void NarrativeAnalytics::SendNarrativeErrorReportEvent(const std::string& message) {
  _use.Stream->SendAuthorized(
      _use.Events->Create("mission_v3_narrative_error_report").With("narrative_error_message", message));
}

void NarrativeAnalytics::SendMilestoneClickEvent() {
  _use.Stream->SendAuthorized(_use.Events->CreateImpression("narrative", "click_prize_milestone"));
}

// Takes its figures from the reset's own data, so it doesn't depend on what the record holds by
// then.
void NarrativeAnalytics::SendNarrativeProgressResetedEvent(const NarrativeProgressResetData& reset) {
  _use.Stream->SendAuthorized(_use.Events->Create("mission_v3_narrative_progress_reseted")
                                  .With("narrative_balance_before_reset", reset.ProgressBeforeReset)
                                  .With("narrative_viewed_before_reset", reset.PuzzlesViewedBeforeReset)
                                  .With("narrative_balance_after_reset", reset.ProgressAfterReset));
}

// ---- impressions and clicks

EventStream::Event SubNarrativeAnalytics::Click(const std::string& name) const {
  return _use.Events->CreateImpressionClick(kPuzzleFeature, name);
}

void SubNarrativeAnalytics::Send(EventStream::Event event) const {
  // For a config that isn't a puzzle the event is dropped silently.
  if (_use.Configs->IsPuzzle()) _use.Stream->SendAuthorized(std::move(event));
}

// Carries the completed flag as the record has it at this moment, so a caller that also sets the
// flag must mind the order.
void SubNarrativeAnalytics::SendNarrativePopupOpenedEvent() const {
  Send(OnMap(_use.Events->CreateImpression(kPuzzleFeature, "puzzle_pop_up"))
           .With("narrative_popup_completed_state", _use.Record->Get()->WasCompletedStateShown));
}

void SubNarrativeAnalytics::SendInfoPopupOpenedEvent() const {
  Send(_use.Events->CreateImpression(kPuzzleFeature, "puzzle_info_pop_up"));
}

}  // namespace Features::Narrative
