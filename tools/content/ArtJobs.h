#pragma once
#include "Builder.h"
#include "Drawings.h"
#include "SpriteTable.h"

/// The atlases of all features, and the backgrounds of levels.
void AddArt(Builder& builder, const std::filesystem::path& art);
void AddAtlas(Builder& builder, const AtlasRow& atlas, const std::shared_ptr<Drawings>& drawings);
