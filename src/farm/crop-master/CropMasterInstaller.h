/*
 * Declares the one call that adds the whole feature to a container.
 */
#pragma once
class Container;

namespace Features::CropMaster {

void InstallCropMaster(Container& container);

}  // namespace Features::CropMaster
