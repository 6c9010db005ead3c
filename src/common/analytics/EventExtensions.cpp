/*
 * Adds fixed groups of fields to an analytics event. The functions take the event by value and
 * return the extended one, so calls nest and a caller that passes an lvalue keeps its own event
 * unchanged. Each value goes through Event::With, which assigns by key: adding the same group
 * twice replaces the values and leaves no duplicates.
 */
#include "common/analytics/EventExtensions.h"

#include "base/Files.h"

namespace Common {

EventStream::Event AddPlayerIdentifiersData(EventStream::Event event, double currentTime, const std::string& deviceId,
                                            const std::string& appsflyerId) {
  return event.With(CommonEventsFields::Datetime, currentTime)
      .With(CommonEventsFields::DeviceId, deviceId)
      .With(CommonEventsFields::AppsflyerId, appsflyerId);
}

EventStream::Event AddBonusDataEvent(EventStream::Event event, bool isOnline, const std::string& bonusType) {
  // The flag goes out as the number 0 or 1, not as a JSON boolean. Its key is "IsOnline", which
  // differs from the common "is_online", so one event can hold both.
  return event.With(BonusEventFields::IsOnline, int(isOnline)).With(BonusEventFields::BonusType, bonusType);
}

EventStream::Event AddDeviceInfo(EventStream::Event event, const DeviceTexts& device) {
  using namespace DeviceEventFields;
  return event.With(DeviceName, device.Name)
      .With(DeviceModelName, device.ModelName)
      .With(OsName, device.OsName)
      .With(Platform, device.Platform)
      .With(OsVersion, device.OsVersion);
}

EventStream::Event AddLoadingFunnelDataEvent(EventStream::Event event, std::int32_t launchCounter,
                                             const DeviceTexts& device, const std::string& funnelId) {
  // The device fields come first and the two funnel fields after them. Just a counter of exactly 1
  // gives first_run 1; both 0 and 2 give 0.
  return AddDeviceInfo(std::move(event), device)
      .With(LoadingFunnelEventFields::FunnelID, funnelId)
      .With(LoadingFunnelEventFields::FirstRun, int(launchCounter == 1));
}

EventStream::Event AddSegmentId(EventStream::Event event, std::int64_t segmentId) {
  return event.With(ImpressionEventFields::SegmentId, segmentId == 0 ? -1 : segmentId);
}

EventStream::Event AddFileData(EventStream::Event event, const std::string& fileName, const std::string& eventName,
                               size_t sizeOfChunkFromEnd) {
  // Despite its name, eventName is the key of the field; the event's own Name stays as it was.
  return event.With(eventName, Files::ReadTail(fileName, sizeOfChunkFromEnd));
}

}  // namespace Common
