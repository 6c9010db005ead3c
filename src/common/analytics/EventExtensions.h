#pragma once
#include <cstdint>
#include <string>

#include "common/analytics/Event.h"

// Groups of fields that several events have.

namespace Common {

/// Who the player is to services outside of the game.
EventStream::Event AddPlayerIdentifiersData(EventStream::Event event, double currentTime, const std::string& deviceId,
                                            const std::string& appsflyerId);
EventStream::Event AddBonusDataEvent(EventStream::Event event, bool isOnline, const std::string& bonusType);

struct DeviceTexts {
  std::string Name, ModelName, OsName, Platform, OsVersion;
};
EventStream::Event AddDeviceInfo(EventStream::Event event, const DeviceTexts& device);
/// The first launch counts as 1.
EventStream::Event AddLoadingFunnelDataEvent(EventStream::Event event, std::int32_t launchCounter,
                                             const DeviceTexts& device, const std::string& funnelId);
/// 0 is sent as -1: no segment.
EventStream::Event AddSegmentId(EventStream::Event event, std::int64_t segmentId);
/// The end of a text file under this field.
EventStream::Event AddFileData(EventStream::Event event, const std::string& fileName, const std::string& eventName,
                               size_t sizeOfChunkFromEnd);

/// Sets an entry of the map that impressions carry for more.
template <class T>
EventStream::Event AddImpressionAdditionalData(EventStream::Event event, const std::string& fieldName, const T& value);

}  // namespace Common

#include "common/analytics/EventFields.h"

template <class T>
EventStream::Event Common::AddImpressionAdditionalData(EventStream::Event event, const std::string& fieldName,
                                                       const T& value) {
  OrderedMap<std::string, JsonText> entries;
  if (auto* known = event.Fields.Find(ImpressionEventFields::AdditionalData)) {
    entries = ParseJson<OrderedMap<std::string, JsonText>>(known->Text);
  }
  entries[fieldName] = EventStream::Event().With("", value).Fields[""];
  return event.With(ImpressionEventFields::AdditionalData, entries);
}
