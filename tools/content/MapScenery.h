#pragma once
#include "MapPlan.h"

/// What stands on the land: groups, then trees and flowers where grass is left, and thickets in front.
void PlaceScenery(MapPlan& plan);
