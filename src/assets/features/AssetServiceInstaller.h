/*
 * Declares the function that binds the asset service's classes in a container.
 */
#pragma once

class Container;

namespace Common::AssetService {

void InstallAssetService(Container& container);

}  // namespace Common::AssetService
