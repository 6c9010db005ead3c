/*
 * Binds a stream that ignores its events as the fallback for IAnalyticsStream, so that code which
 * sends events needs no check whether analytics exist.
 */
#pragma once
#include "base/Container.h"
#include "common/analytics/IAnalyticsStream.h"

namespace Common {

/// Drops every event.
struct NoAnalyticsStream : IAnalyticsStream {
  void SendAsync(EventStream::Event, bool) override {}
  void SendAuthorized(EventStream::Event, bool) override {}
  void SendUnauthorized(EventStream::Event, bool) override {}
  void SendAsyncByLogin(EventStream::Event, bool) override {}
  void Flush() override {}
};

inline void InstallAnalyticsFallback(Container& container) {
  container.Bind<NoAnalyticsStream>().As<IAnalyticsStream>().Single().Fallback();
}

}  // namespace Common
