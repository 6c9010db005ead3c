#pragma once
#include "common/player/records/UnsyncedData.h"
#include "farm/deco/service/DecoMessages.h"

namespace Features::Deco {

/// Remembers each prize from before its claim until it is granted. Whatever becomes of the answer, and of the game
/// meanwhile, the next state of the server tells whether the prize was handed out; then it is offered again.
class DecoClaims : public Object {
 public:
  DecoClaims(Ref<Common::IRepository<DecoClaimedPrizes>> stored, Ref<Common::IRepository<Common::UnsyncedData>> device)
      : _stored(std::move(stored)), _device(std::move(device)) {}

  /// Keeps what is known of it already.
  DecoClaimedPrize Remember(DecoClaimedPrize claim);
  /// False while the disk doesn't take what was remembered.
  bool AreStored() const { return TryStore(*_stored); }
  void MarkHandedOut(const DecoClaimedPrize& claim);
  /// The server has no event any more, so it answers no claim.
  void MarkAllHandedOut();
  void Forget(const DecoClaimedPrize& claim);

  /// They are the prizes of the device's farm, and the server still knows another one as the user's.
  bool AreOfAnotherUser() const;
  /// For a state that has just come from the server: prizes of its event that were handed out wait in it again, and a
  /// claim that hasn't reached the server is forgotten.
  void Compare(StoreState& state);
  /// A prize of an event that is over for the server, if one is left.
  std::optional<DecoClaimedPrize> FromFormerEvent(const StoreState* current) const;

 private:
  Ref<Common::IRepository<DecoClaimedPrizes>> _stored;
  Ref<Common::IRepository<Common::UnsyncedData>> _device;
};

}  // namespace Features::Deco
