#pragma once
#include <cstdint>
#include <string>
#include <vector>

namespace Common {

/// Where and how often an analytics stream sends its events.
struct EventStreamOptions {
  static constexpr std::int32_t BytesInMegabyte = 1024 * 1024;

  std::string Url;      ///< for events sent before the login
  std::string AuthUrl;  ///< for those after it
  std::int32_t SenderFlushPeriodInSeconds = 0;
  std::int32_t TimeoutMs = 10'000;
  std::vector<std::int32_t> MinimalResponseTimeMs = {60'000, 30'000, 10'000};
  std::int32_t DispatchFlushDelayInSeconds = 10;
  std::int32_t DispatchMaxQueueSize = 10;
  std::int32_t StorageMaxSize = 50 * BytesInMegabyte;

  /// The base address ends in "/".
  static EventStreamOptions GetClientEventStreamPreset(const std::string& baseUrl) {
    return Preset(baseUrl + "client-event-stream/", 120);
  }
  static EventStreamOptions GetGameEventStreamPreset(const std::string& baseUrl) {
    return Preset(baseUrl + "game-event-stream/", 10);
  }

 private:
  static EventStreamOptions Preset(const std::string& stream, std::int32_t period) {
    return {.Url = stream + "non-authenticated/events",
            .AuthUrl = stream + "authenticated/events",
            .SenderFlushPeriodInSeconds = period};
  }
};

/// The folders below the one of stored events.
namespace EventStreamStorageSubDirectories {
inline constexpr const char* ClientEventStream = "";
inline constexpr const char* GameEventStream = "GameEventStream";
}  // namespace EventStreamStorageSubDirectories

}  // namespace Common
