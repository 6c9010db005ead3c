#pragma once

namespace Common {
/// What the store's flow tells the screen that opened it.
struct StorePopupResult {
  bool IsSuccessfulPayment = false;
};
}  // namespace Common
