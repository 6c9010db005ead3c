#pragma once
#include "base/Log.h"
#include "common/player/records/FarmRecords.h"
#include "farm/deco/service/DecoMessages.h"

namespace Features::Deco {

/// Which of the items that the server granted at the event's end the player has seen claimed.
class DecoStoreAutoClaimService : public Object {
 public:
  DecoStoreAutoClaimService(Ref<StoreStateRepository> state,
                            Ref<Common::IRepository<Common::FarmSeasonProgressResponse>> farm,
                            Ref<Common::IRepository<DecoAutoClaimInfo>> claims);

  Event<> ItemClaimed;
  void MarkClaimed(int decoId);
  bool IsClaimed(int decoId) const;
  /// The farm shows each of them.
  bool IsAllPlaced() const;
  /// The points of those that the player hasn't seen claimed.
  int GetAutoClaimedItemsProgress(const StoreState& state) const;

 private:
  void FollowState();
  bool IsPlaced(int decoId) const;

  Ref<StoreStateRepository> _state;
  Ref<Common::IRepository<Common::FarmSeasonProgressResponse>> _farm;
  Ref<Common::IRepository<DecoAutoClaimInfo>> _claims;
  Ref<ILogger> _logger = GetLogger<DecoStoreAutoClaimService>();
  Subscription _updates;
};

}  // namespace Features::Deco
