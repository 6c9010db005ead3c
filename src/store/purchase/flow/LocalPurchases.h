#pragma once
#include "base/Container.h"
#include "common/player/records/PlayerData.h"
#include "common/player/records/UnsyncedData.h"
#include "common/player/repositories/IRepository.h"
#include "common/player/repositories/SaveNotifier.h"
#include "common/player/storage/DataProvider.h"
#include "common/time/ITimeService.h"
#include "store/purchase/api/PaymentRecords.h"

namespace Features::Payments {

using PurchaseEntry = Ref<Common::LocalPurchaseDataEntry>;

/// What is stored of purchases: the unfinished ones in the device's record, the latest granted ones in the player's.
/// Every change is on the disk when its operation returns, for the next step may be the game's last.
class LocalPurchases : public Object {
 public:
  struct Needs {
    Ref<Common::IRepository<Common::UnsyncedData>> Device;
    Ref<Common::IRepository<Common::PlayerData>> Player;
    Ref<Common::IRequestSaveNotifier> Save;
    Named<Common::IDataProvider, Common::DataProviderId::DravPlist> Store;
    Ref<Common::ITimeService> Time;
  };
  explicit LocalPurchases(Needs needs) : _use(std::move(needs)) {}

  std::vector<PurchaseEntry> Paid() const { return Data().Items; }
  std::vector<PurchaseEntry> Free() const { return Data().FreeItems; }
  /// None where there is none.
  PurchaseEntry FindPaid(const std::string& productName) const;

  /// Takes the place of an entry of the same product or ticket.
  void AddPaid(PurchaseEntry entry);
  /// Does nothing where there is an entry of the same ticket, or of a product with the same name.
  void AddFree(PurchaseEntry entry);
  void RemovePaid(const PurchaseEntry& entry);
  void RemoveFree(const std::string& ticket);
  void SaveStatus(Common::LocalPurchaseDataEntry& entry, Common::PaymentTransactionStatus status,
                  Common::ZebTransactionStatus serverStatus);
  /// Belongs after a change of an entry.
  void Save();

  /// Runs `grant`, and saves its goods and the payment's id in one write of the player's record.
  void GrantOnce(const std::string& paymentId, const std::function<void()>& grant);
  bool WasGranted(const std::string& paymentId) const;
  /// False while the disk takes nothing: the goods may be gone with this run, so the payment must stay open.
  bool AreGrantsSaved() const;
  /// Runs `count` where it hasn't run for this payment yet, also in a former run of the game, and saves both together.
  void CountOnce(const std::string& paymentId, const std::function<void()>& count);

 private:
  Common::LocalPurchaseData& Data() const;
  /// The latest payments under a member of the player's record.
  std::vector<std::string> IdsIn(const char* member) const;
  void DoAndNote(const char* member, const std::string& paymentId, const std::function<void()>& change);

  Needs _use;
};

}  // namespace Features::Payments
