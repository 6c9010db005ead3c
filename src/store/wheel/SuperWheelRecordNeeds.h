#pragma once
#include "common/player/records/WheelRecords.h"
#include "common/player/repositories/IRepository.h"
#include "common/player/repositories/SaveNotifier.h"

namespace Features::LuckyWheel {

/// Where the paid wheel stands, in the player's record. A member of the Needs of those who move it on.
struct SuperWheelRecordNeeds {
  using RestoreState = Common::SuperLuckyWheelRestoreState;

  Ref<Common::IRepository<Common::LuckyWheelData>> Wheels;
  Ref<Common::IRequestSaveNotifier> Save;

  bool Has(RestoreState state) const { return Wheels->Get()->Has(state); }
  /// The player has paid for a prize that is not granted yet.
  bool IsPaid() const { return Has(RestoreState::PURCHASED) || Has(RestoreState::SPINNED); }

  template <class F>
  void Change(F change) const {
    Update(*Wheels, [&](auto& wheels) {
      auto& wheel = wheels.SuperLuckyWheelRestoreData;
      if (!wheel) wheel = std::make_shared<Common::SuperLuckyWheelData>();
      change(*wheel);
    });
    Save->RequestSave();
  }
  void SetState(RestoreState state) const {
    Change([state](auto& wheel) { wheel.SuperLuckyWheelRestoreState = state; });
  }
  /// A wheel that has been paid for stays.
  void DropOffer() const {
    if (Has(RestoreState::TRIGGERED)) SetState(RestoreState::NONE);
  }
};

}  // namespace Features::LuckyWheel
