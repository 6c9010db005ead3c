#pragma once

class Container;

namespace Features::Farm {

/// Binds what the farms and the deco store share: the camera, areas and items, and the popups of a failed request.
void InstallFarmViews(Container& container);

}  // namespace Features::Farm
