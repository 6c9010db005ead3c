#pragma once
#include "Builder.h"

/// Every recipe's sounds, the configurations by which the game asks for them, and the mixer.
void AddSounds(Builder& builder, const std::filesystem::path& folder);
