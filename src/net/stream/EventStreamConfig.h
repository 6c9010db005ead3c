#pragma once
#include <filesystem>

#include "net/stream/HttpEventSender.h"
#include "net/stream/RateLimiter.h"

namespace EventStream {

/// All that a stream is made of.
struct EventStreamConfig {
  HttpEventSender::Endpoint Endpoint, AuthEndpoint;
  std::string RequestIdHeaderName = "Request-Id";
  std::function<std::string()> UserIdSource;  ///< blank: there is no user
  std::function<bool()> AuthorizedFlagSource;
  size_t UserIdMaxLength = 20;

  std::filesystem::path StorageBaseDir;
  std::int64_t StorageSizeLimitInBytes = 32 << 20;
  std::int64_t CumulativeStorageFileSizeLimitInBytes = 64 << 10;
  double BatchSenderWakeupPeriod = 10;  ///< seconds

  // The processors, in their order; each is there where its setting is.
  std::set<std::string> BlackList;
  std::optional<EventStream::RateLimits> RateLimits;
  Ref<EventStream::EventsConfiguration> EventsConfiguration;  ///< for sampling and enrichment
  Ref<EventStream::AmbientContext> AmbientContext = std::make_shared<EventStream::AmbientContext>();
  std::string NameOfNameField;
  Ref<IEventProcessor> EventProcessor;  ///< takes the place of them all
};

}  // namespace EventStream
