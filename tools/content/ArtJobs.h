#pragma once
#include "Builder.h"
#include "Drawings.h"
#include "SpriteTable.h"

/// The atlases of all features, and the backgrounds of levels.
void AddArt(Builder& builder, const std::filesystem::path& art);
void AddAtlas(Builder& builder, const AtlasRow& atlas, const std::shared_ptr<Drawings>& drawings);
/// An image with one sprite of the same name: a whole drawing, without see-through edges.
void AddPicture(Builder& builder, const std::string& key, const std::string& feature, const std::string& svg,
                const std::string& style, int width, int height);
