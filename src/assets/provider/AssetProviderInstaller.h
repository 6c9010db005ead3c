#pragma once
class Container;

namespace Common {

/// Binds IAssetProvider, a new one for each class that takes it, and the templates. The content itself,
/// Engine::Catalogue, is bound by the program, which knows where it lies.
void InstallAssetProvider(Container& container);

}  // namespace Common
