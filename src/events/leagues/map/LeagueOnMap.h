#pragma once

class Container;

namespace Features::MasterLeagues {

/// Joins the leagues to the map: badge, marker, hub, lesson and updates.
void InstallLeaguesOnMap(Container& container);

}  // namespace Features::MasterLeagues
