#pragma once

class Container;

namespace Features::Payments {

void InstallPayments(Container& container);

}  // namespace Features::Payments
