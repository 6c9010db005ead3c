#pragma once
class Container;

namespace Common {

/// Binds IAssetProvider, a new one for each who asks, and the templates. The content itself, Engine::Catalogue, is
/// bound by whoever knows where it lies.
void InstallAssetProvider(Container& container);

}  // namespace Common
