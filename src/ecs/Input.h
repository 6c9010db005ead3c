/*
 * Sets the name prefix and kind list that World.inc works with.
 */
#pragma once
#include "ecs/AssignFields.h"
#include "ecs/Context.h"

#define WORLD(suffix) Input##suffix
#define WORLD_KINDS "ecs/InputKinds.inc"
#include "ecs/World.inc"
