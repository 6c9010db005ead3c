/*
 * Binds the client's and the game's event stream and the entries that the rest of the program
 * sends through. BuildEventStream makes either one from a preset, the shared StreamUser and the
 * rate limits, each in its own subdirectory. The client's stream is the unnamed IZebEventStream;
 * the game's is bound by its concrete type and reached through RecordedEventStream under the
 * game's id. The two entries resolve what InstallEventStreams binds, so they need its bindings in
 * the container.
 */
#include "net/stream/StreamInstallers.h"

#include "common/configurations/SegmentedOptionProvider.h"
#include "common/session/Session.h"
#include "common/settings/EventStreamOptions.h"
#include "engine/device/Folders.h"
#include "net/stream/RecordedEventStream.h"
#include "net/stream/StreamEntries.h"
#include "net/stream/ZebEventStream.h"

namespace Common {

using EventStream::EventStreamId;
using EventStream::IZebEventStream;
using RateLimitProvider = SegmentedOptionProvider<EventStream::CesRateLimiterConfigData>;

// The limits are those that the device knows now; new ones hold from the next start.
static Ref<EventStream::ZebEventStream> BuildEventStream(InjectContext& context,
                                                         EventStreamOptions (*preset)(const std::string&),
                                                         const char* subDirectory) {
  auto options = preset(context.Resolve<ServerSideInfo>()->SelectedBaseUrl);
  // The stream gets callbacks instead of values, so a login or a change of player after this point
  // still counts.
  auto user = context.Resolve<StreamUser>();
  EventStream::CesRateLimiterConfigData limits;
  context.Resolve<RateLimitProvider>()->Configure(limits);
  return std::make_shared<EventStream::ZebEventStream>(EventStream::EventStreamConfig{
      .Endpoint = {options.Url, context.Resolve<Http::IHttpService>()},
      .AuthEndpoint = {options.AuthUrl, context.Resolve<Http::IHttpService>("authorized")},
      .UserIdSource = [user] { return user->Id(); },
      .AuthorizedFlagSource = [user] { return user->IsLoggedIn(); },
      .UserIdMaxLength = 10,
      .StorageBaseDir = Engine::Folders::Persistent() / subDirectory,
      .StorageSizeLimitInBytes = options.StorageMaxSize,
      .BatchSenderWakeupPeriod = double(options.SenderFlushPeriodInSeconds),
      .RateLimits = limits.ToLimits(),
  });
}

void InstallEventStreams(Container& container) {
  namespace Folders = EventStreamStorageSubDirectories;
  auto client = [](InjectContext& context) -> Ref<IZebEventStream> {
    return BuildEventStream(context, EventStreamOptions::GetClientEventStreamPreset, Folders::ClientEventStream);
  };
  auto game = [](InjectContext& context) {
    return BuildEventStream(context, EventStreamOptions::GetGameEventStreamPreset, Folders::GameEventStream);
  };
  // Resolves the unnamed binding instead of building again, so that two streams don't work on the
  // same files.
  auto sameAsClient = [](InjectContext& context) { return context.Resolve<IZebEventStream>(); };
  container.Bind<StreamUser>().Single();
  container.Bind<RateLimitProvider>().As<IOptionsRegistrator>().Single();
  container.Bind<IZebEventStream>(client).Single();
  container.Bind<IZebEventStream>(sameAsClient).Id(EventStreamId::ClientEventStream).Single();
  // Made at the start: it may hold events of the last run that the services wait for.
  container.Bind<EventStream::ZebEventStream>(game).Eager();
  // Its constructor asks for the concrete ZebEventStream, which is the game's, since the client's
  // is bound by its interface only.
  container.Bind<RecordedEventStream>()
      .As<IZebEventStream, IPostBaseInitialize>()
      .Id(EventStreamId::GameEventStream)
      .Single();
}

// AnalyticsStream takes the unnamed stream, hence the client's.
void InstallAnalytics(Container& container) { container.Bind<AnalyticsStream>().As<IAnalyticsStream>().Single(); }

// GameEventStream asks for the stream by the game's id and so gets the recorded one.
void InstallGameEventStream(Container& container) { container.Bind<GameEventStream>().As<IGameEventStream>().Single(); }

}  // namespace Common
