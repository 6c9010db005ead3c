#pragma once

class Container;

namespace Features::Playfield::DecoCurrency {

/// The deco store's currency in a level: what a won level gives, the meter and the spin machine's amounts.
void InstallDecoHook(Container& container);

}  // namespace Features::Playfield::DecoCurrency
