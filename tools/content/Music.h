#pragma once
#include "Synth.h"

/// Plays a piece of music from its recipe, whose fields the "format" entry of recipes/common.json explains. The result
/// is a ring: what still sounds at its end goes on at its start.
Mix MakeMusic(const Recipe& piece, const Recipe& instruments, NamedRandom random);
