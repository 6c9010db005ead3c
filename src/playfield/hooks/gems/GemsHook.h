#pragma once

class Container;

namespace Features::Playfield::LootCard {

/// The farm's gems in a level: the cards that carry them, the basket, the meter and the lessons.
void InstallGemsHook(Container& container);

}  // namespace Features::Playfield::LootCard
