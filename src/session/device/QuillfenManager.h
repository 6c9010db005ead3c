#pragma once
#include <deque>

#include "engine/device/Kits.h"
#include "session/device/api/RevenueAttribution.h"

namespace Features::Device {

/// Hands purchases to the attribution kit for validation, one at a time. A purchase that can't be handed over counts as
/// invalid, and the next one follows.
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
