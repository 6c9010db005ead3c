/*
 * Gives World.inc the prefix and kind list of the play field.
 */
#pragma once
#include "ecs/AssignFields.h"
#include "ecs/Context.h"

#define WORLD(suffix) PlayField##suffix
#define WORLD_KINDS "ecs/PlayFieldKinds.inc"
#include "ecs/World.inc"
