#pragma once
#include "MapPlan.h"

// The road with its stones, the rivers that it crosses, and the beds in its bends.

void PlanRoad(MapPlan& plan);
void DrawRivers(MapPlan& plan);
void PlanBeds(MapPlan& plan);
/// Last of all: lanes end below it.
void DrawRoad(MapPlan& plan);
