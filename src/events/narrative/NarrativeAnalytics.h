#pragma once
#include "common/analytics/CommonEventFactory.h"
#include "common/analytics/IAnalyticsStream.h"
#include "events/narrative/NarrativeProviders.h"
#include "events/narrative/api/NarrativeInMissionsPopup.h"
#include "net/platform/DeviceInfo.h"

namespace Features::Narrative {

/// The economy of the event: energy that is earned and placed, milestones, resets and errors.
class NarrativeAnalytics : public Object, public Common::IBaseInitialize {
 public:
  struct Needs {
    Ref<Common::IRepository<Common::NarrativeData>> Record;
    Ref<Common::IRepository<Common::PlayerData>> Player;
    Ref<NarrativeConfigDataProvider> Configs;
    Ref<NarrativeEventDataProvider> Event;
    Lazy<Common::IDeviceInfo> DeviceInfo;
    Lazy<Common::CommonEventFactory> Events;
    Lazy<Common::IAnalyticsStream> Stream;
  };
  explicit NarrativeAnalytics(Needs needs) : _use(std::move(needs)) {}

  Task<> Initialize() override;

  /// Belongs after the grant. The mission's id is kept for the progress event of each unit.
  void SendNarrativeEnergyCollectedEvent(int amount, const std::string& missionId, const std::string& bonusEventUid);
  void SendNarrativePlacingStartedEvent();
  /// One for each waiting piece up to `placed`, after its milestone's bonus. Due between the grant and the storing of
  /// the viewing.
  void SendNarrativeProgressEvent(int placed);
  void SendNarrativeErrorReportEvent(const std::string& message);
  void SendMilestoneClickEvent();

 private:
  void SendNarrativeProgressResetedEvent(const NarrativeProgressResetData& reset);
  void SendProgressOf(int energy, const std::string& missionId, const NarrativeConfig& config);
  EventStream::Event WithStatus(EventStream::Event event, const NarrativeConfig& config) const;

  Needs _use;
  Subscription _resets;
};

/// What the player sees and presses of a puzzle; other types of event send nothing.
class SubNarrativeAnalytics : public Object, public INarrativeAnalyticsObserver {
 public:
  struct Needs {
    Ref<Common::IRepository<Common::NarrativeData>> Record;
    Ref<NarrativeConfigDataProvider> Configs;
    Ref<Common::CommonEventFactory> Events;
    Ref<Common::IAnalyticsStream> Stream;
  };
  explicit SubNarrativeAnalytics(Needs needs) : _use(std::move(needs)) {}

  void SendLobbyBadgeClickEvent() const { Send(OnMap(Click("click_puzzle_from_saga"))); }
  void SendLobbyBadgeTutorialClickEvent() const { Send(Click("click_puzzle_from_saga_tutorial")); }
  void SendLobbyBadgeFirstProgressionTutorialClickEvent() const {
    Send(Click("first_progression_puzzle_from_saga_tutorial"));
  }
  void SendMissionsButtonTutorialClickEvent() const { Send(Click("click_puzzle_to_mission_3_tutorial")); }
  void SendInfoButtonClickEvent() const { Send(Click("click_puzzle_info")); }
  void SendLetsGoButtonClickEvent() const { Send(Click("click_puzzle_lets_go")); }
  void SendMissionsButtonClickEvent() const { Send(OnMap(Click("click_puzzle_to_mission_3"))); }
  void RequestNarrativeButtonInMissionsPopupClickEvent() override { Send(Click("click_puzzle_from_mission_3")); }
  void SendNarrativePopupOpenedEvent() const;
  void SendInfoPopupOpenedEvent() const;

 private:
  EventStream::Event Click(const std::string& name) const;
  static EventStream::Event OnMap(EventStream::Event event) { return event.With("narrative_opening_place", "map"); }
  void Send(EventStream::Event event) const;

  Needs _use;
};

}  // namespace Features::Narrative
