/*
 * Names the fields of the configuration records and picks from a queue of variants.
 * GetActiveOrFuture chooses the variant to use, and GetNearestChangeTime tells when that choice
 * has to be made again.
 */
#include "common/configurations/RawSegmentedConfig.h"

namespace Common {

// State is not among the fields, so a pending request is not part of the described data.
void RawSegmentedConfig::Describe(Fields<RawSegmentedConfig>& f) {
  f("name", &RawSegmentedConfig::Name);
  f("userId", &RawSegmentedConfig::UserId);
  f("value", &RawSegmentedConfig::Value);
  f("configHash", &RawSegmentedConfig::ConfigHash);
  f("startTimestamp", &RawSegmentedConfig::StartTimestamp);
  f("endTimestamp", &RawSegmentedConfig::EndTimestamp);
  f("queueHash", &RawSegmentedConfig::QueueHash);
}

void RawSegmentedConfig::Reset() {
  // With an empty value GetRawValue returns null, which is how readers learn that there is no
  // configuration.
  Value = {};
  ConfigHash.clear();
  QueueHash.clear();
  StartTimestamp = EndTimestamp = 0;
}

void RawSegmentedConfig::UpdateFrom(const RawSegmentedConfig& variant) {
  // The assignment overwrites all members, State among them, so a pending request is set aside and
  // put back.
  auto state = State;
  *this = variant;
  State = state;
}

void RawSegmentedConfigContainer::Describe(Fields<RawSegmentedConfigContainer>& f) {
  f("queue", &RawSegmentedConfigContainer::Queue);
}

const RawSegmentedConfig* RawSegmentedConfigContainer::GetActiveOrFuture(double now) const {
  // The whole queue is searched for an active variant before any future one counts, so an active
  // variant wins even when it stands later. Among equals the first in the queue is taken. The
  // pointer leads into Queue and must not be used after the queue has changed.
  for (auto fits : {&ISegmentConfig::IsActive, &ISegmentConfig::IsInFuture}) {
    for (auto& variant : Queue) {
      if ((variant.*fits)(now)) return &variant;
    }
  }
  return nullptr;
}

double RawSegmentedConfigContainer::GetNearestChangeTime(double now) const {
  double nearest = -1;
  for (auto& variant : Queue) {
    if (!variant.IsLimitedByTime() || variant.IsExpired(now)) continue;
    // An active variant changes next at its end, any other at its start. One that ends at 200 and
    // one that starts at 150 give 150.
    double change = variant.IsActive(now) ? variant.EndTimestamp : variant.StartTimestamp;
    // A negative value means that nothing was found yet, so the first change is taken as it is.
    if (nearest < 0 || change < nearest) nearest = change;
  }
  return nearest;
}

void SimpleVariationSegmentedConfigRequest::Describe(Fields<SimpleVariationSegmentedConfigRequest>& f) {
  f("id", &SimpleVariationSegmentedConfigRequest::ConfigName);
  f("unstick", &SimpleVariationSegmentedConfigRequest::IsUnstickConfig);
  f("queueHash", &SimpleVariationSegmentedConfigRequest::QueueHash);
}
void SegmentedConfigsRequest::Describe(Fields<SegmentedConfigsRequest>& f) {
  f("simpleVariations", &SegmentedConfigsRequest::SimpleVariations);
  f("compositeVariations", &SegmentedConfigsRequest::CompositeVariations);
}
void RawConfigResponse::Describe(Fields<RawConfigResponse>& f) {
  f("value", &RawConfigResponse::Value);
  f("startTimestamp", &RawConfigResponse::StartTimestamp);
  f("endTimestamp", &RawConfigResponse::EndTimestamp);
  f("configHash", &RawConfigResponse::ConfigHash);
}
void SegmentedConfigQueueResponse::Describe(Fields<SegmentedConfigQueueResponse>& f) {
  f("queue", &SegmentedConfigQueueResponse::Queue);
  f("queueHash", &SegmentedConfigQueueResponse::QueueHash);
  f("modified", &SegmentedConfigQueueResponse::IsModified);
}
void SegmentedConfigsResponse::Describe(Fields<SegmentedConfigsResponse>& f) {
  f("simpleVariations", &SegmentedConfigsResponse::SimpleVariations);
}

}  // namespace Common
