#pragma once

namespace Common {
/// What the store's flow tells whoever opened it.
struct StorePopupResult {
  bool IsSuccessfulPayment = false;
};
}  // namespace Common
