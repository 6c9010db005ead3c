#pragma once
#include "base/AsyncSemaphore.h"
#include "events/album/clients/CollectiblesServices.h"
#include "events/album/model/AlbumDataProvider.h"
#include "events/album/service/AlbumLevelPacks.h"
#include "session/compliance/api/IPlayerTraces.h"

namespace Features::Collectibles {

/// Brings the stored albums, cards and packs up to date with the services. One call at a time, so that an older answer
/// never overwrites a newer one; a change of the user ends those of the former one. The operations don't fail: they
/// tell whether it worked, and log why not.
class CollectiblesService : public Object, public Compliance::IPlayerTraces {
 public:
  struct Needs {
    Ref<Zeb::Collectibles::CollectiblesStateService> State;
    Ref<Zeb::Collectibles::CollectiblesRewardService> Reward;
    Ref<CollectiblesDataContext> Store;
    Ref<AlbumLevelPacksProvider> LevelPacks;
    Ref<Common::ITimeService> Time;
  };
  explicit CollectiblesService(Needs needs) : _use(std::move(needs)) {}

  Task<bool> UpdateAlbumState(CancellationToken token = {});
  Task<bool> UpdatePacksState(CancellationToken token = {});
  /// Tells that the player has seen these cards.
  Task<bool> UpdateViewedItems(std::vector<std::string> cardIds);

  /// Forgets what belongs to another user.
  void HandOverTo(const std::string& userId);
  void Erase() override;

 private:
  template <class... Args>
  Task<bool> Attempt(Task<bool> (CollectiblesService::*work)(CancellationToken, Args...), CancellationToken token,
                     Args... args);
  Task<bool> RefreshAlbum(CancellationToken token);
  Task<bool> RefreshPacks(CancellationToken token);
  Task<bool> PostViews(CancellationToken token, std::vector<std::string> cardIds);
  void StoreBrief(const Zeb::Collectibles::BriefCollectiblesResponse& answer) const;
  void StoreFull(const Zeb::Collectibles::UserFullCollectible& answer) const;

  Needs _use;
  AsyncSemaphore _turn;
  CancellationSource _user;  // cancelled when the user changes
};

}  // namespace Features::Collectibles
