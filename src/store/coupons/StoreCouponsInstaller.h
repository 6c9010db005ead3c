#pragma once

class Container;

namespace Features::StoreCoupons {

void InstallStoreCoupons(Container& container);

}  // namespace Features::StoreCoupons
