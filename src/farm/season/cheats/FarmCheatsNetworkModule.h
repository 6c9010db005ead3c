/*
 * Posts the developers' changes of a farm to the server's cheat address. Each call wraps its
 * argument in a small request and returns the package, leaving the stored progress to the caller.
 * Setting the gems is the one call that may end without a request.
 */
#pragma once
#include "farm/season/service/FarmNetworkModules.h"

namespace Features::Farm {

struct FarmSetChapterRequest {
  std::int32_t ChapterId = 0;
  static void Describe(Fields<FarmSetChapterRequest>& f) { f("chapterId", &FarmSetChapterRequest::ChapterId); }
};
struct FarmSetGemsRequest {
  std::int32_t Gems = 0;
  static void Describe(Fields<FarmSetGemsRequest>& f) { f("gemsAmount", &FarmSetGemsRequest::Gems); }
};
struct DecoCollectionCheatRequest {
  std::int32_t EventId = 0;
  static void Describe(Fields<DecoCollectionCheatRequest>& f) { f("eventId", &DecoCollectionCheatRequest::EventId); }
};

/// The calls by which a developer changes a farm on the server. No installer binds it.
class FarmCheatsNetworkModule : public Http::NetworkModuleBase {
 public:
  using SetGemsPackage = Http::NetworkPackage<FarmSetGemsRequest, Http::NetworkEmptyResponse>;

  FarmCheatsNetworkModule(Ref<Http::INetworkHttpClient> client, Ref<Common::ServerSideInfo> server,
                          Ref<Common::IGameEventStream> events)
      : NetworkModuleBase(std::move(client), server, "brm-my-farm-progression-service/public/cheats/v2"),
        _events(std::move(events)) {}

  // The answer has the type used for claimed chapter rewards, so the caller can apply it to the
  // stored progress.
  auto SetChapter(int chapterId, CancellationToken token) {
    return Post<FarmClaimChapterRewardsResponse>("set-chapter", FarmSetChapterRequest{chapterId}, std::move(token));
  }
  Task<SetGemsPackage> SetGems(int gems, CancellationToken token) {
    // While gem events still wait to be synchronized, nothing is posted, and the package carries
    // this text in place of a response.
    if (_events->HasUnsyncedEvent()) {
      co_return SetGemsPackage::OfNoResponse(
          "There are unsynchronized gems events in GameEventStream. Cheat was not submitted.");
    }
    co_return co_await Post("set-gems", FarmSetGemsRequest{gems}, token);
  }
  // Answers with a whole season progress, as EndFarm does, which replaces the stored one.
  auto ResetFarm(CancellationToken token) {
    return Post<Common::FarmSeasonProgressResponse>("reset-farm", std::move(token));
  }
  auto EndFarm(CancellationToken token) {
    return Post<Common::FarmSeasonProgressResponse>("end-farm", std::move(token));
  }
  auto RemoveAllDecoItems(int eventId, CancellationToken token) {
    return Post("remove-deco-items", DecoCollectionCheatRequest{eventId}, std::move(token));
  }

 private:
  Ref<Common::IGameEventStream> _events;
};

}  // namespace Features::Farm
