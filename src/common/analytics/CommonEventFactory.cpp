/*
 * Builds events with the fields they have in common; sending them is left to the caller. Both
 * forms of Create end in the one that takes an identifier, which asks the callback for the facts
 * anew each time. The impression forms start from Create and add the names of feature and
 * impression.
 */
#include "common/analytics/CommonEventFactory.h"

#include "base/Guid.h"
#include "common/analytics/EventFields.h"
#include "common/analytics/EventNames.h"
#include "common/time/RealTime.h"
#include "engine/device/Device.h"

namespace Common {

EventStream::Event CommonEventFactory::Create(const std::string& eventType) const {
  return Create(eventType, NewGuid());
}

// The identifier is taken by value because its letters are changed here before it is stored.
EventStream::Event CommonEventFactory::Create(const std::string& eventType, std::string eventUid) const {
  using namespace CommonEventsFields;
  // Read once per event, so that all fields below come from the same set of facts.
  auto facts = _readFacts();
  // From seconds to whole milliseconds, with the rest cut off: 12.5 becomes 12500. The event
  // carries it as text.
  auto milliseconds = std::int64_t(RealTime::GetCurrentUtcTime() * 1000);
  // Only the hexadecimal letters are raised, by the 32 between the cases in ASCII: 'c' (99)
  // becomes 'C' (67). Digits and hyphens stay.
  for (char& c : eventUid) c = c >= 'a' && c <= 'f' ? char(c - 32) : c;
  // The session identifier goes out under two fields, and IsOnline as 0 or 1. Facts not known yet
  // are passed on as empty optionals, without a default in their place.
  return EventStream::Event{eventType, {}}
      .With(EventType, eventType)
      .With(ClientSessionId, facts.ClientSessionId)
      .With(EsClientVersion, Engine::Device().Facts.ApplicationVersion)
      .With(EsCurrentTime, std::to_string(milliseconds))
      .With(EsZebId, facts.UserId)
      .With(EsSessionId, facts.ClientSessionId)
      .With(EsLevelId, facts.LatestLevel)
      .With(IsOnline, int(facts.IsOnline))
      .With(CreditBalance, facts.Credits)
      .With(EventUid, eventUid);
}

// The three impression forms differ only in the event type, so the two names are added here for
// all of them.
static EventStream::Event AsImpression(EventStream::Event event, const std::string& feature,
                                       const std::string& impression) {
  return event.With(ImpressionEventFields::FeatureName, feature)
      .With(ImpressionEventFields::ImpressionName, impression);
}
EventStream::Event CommonEventFactory::CreateImpression(const std::string& feature,
                                                        const std::string& impression) const {
  return AsImpression(Create(EventFactoryExtensions::Impression), feature, impression);
}
EventStream::Event CommonEventFactory::CreateImpressionClick(const std::string& feature,
                                                             const std::string& impression) const {
  return AsImpression(Create(EventFactoryExtensions::ImpressionClick), feature, impression);
}
EventStream::Event CommonEventFactory::CreateImpressionTutorial(const std::string& feature,
                                                                const std::string& impression) const {
  return AsImpression(Create(EventFactoryExtensions::ImpressionTutorial), feature, impression);
}

}  // namespace Common
