#pragma once
#include "ecs/AssignFields.h"
#include "ecs/Context.h"

#define WORLD(suffix) Map##suffix
#define WORLD_KINDS "ecs/MapKinds.inc"
#include "ecs/World.inc"
