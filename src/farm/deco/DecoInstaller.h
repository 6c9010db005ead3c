/*
 * Declares the function that adds the deco collection to a container.
 */
#pragma once
class Container;

namespace Features::Deco {

void InstallDecoCollection(Container& container);

}  // namespace Features::Deco
