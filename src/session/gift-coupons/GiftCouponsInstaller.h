/*
 * Declares the one call that registers gift coupons in a container.
 */
#pragma once
class Container;

namespace Common::GiftCoupons {
void InstallGiftCoupons(Container& container);
}
