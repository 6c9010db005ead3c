#pragma once
#include <deque>

#include "engine/device/Kits.h"
#include "session/device/api/RevenueAttribution.h"

namespace Features::Device {

/// A purchase that can't be handed to the kit counts as invalid, and the next one goes on.
class QuillfenManager : public Object, public IPurchaseAttribution {
 public:
  explicit QuillfenManager(Ref<Engine::IAttributionKit> kit);
  void ValidatePurchase(PurchaseToValidate purchase) override;

 private:
  void ValidateOldest();
  void OnValidationFinished(bool isValid);

  Ref<Engine::IAttributionKit> _kit;
  std::deque<PurchaseToValidate> _purchases;  // the first is under way
  Subscription _answers;
};

}  // namespace Features::Device
