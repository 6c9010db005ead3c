#pragma once
#include "engine/graphics/Material.h"
#include "engine/graphics/Sprite.h"

namespace Engine {

/// A material as content declares it: a JSON file among the templates, named by its key in a field "material".
///
///   {"shader": "Sprites/Pattern", "moves": true, "values": {"_Speed": [0, 1]}, "pictures": {"_Pattern": "Atlas[a]"}}
///
/// Also "blend" and "keywords". The atlases have to be loaded. Fails on an unknown shader or picture.
Ref<Material> ReadMaterial(std::string_view json);

/// Gives a shader a sprite, which may lie anywhere in its atlas, as the three values NAME, NAMEUv and NAMEDrawn. The
/// shader reads it with FromSprite(NAME, NAMEUv, NAMEDrawn, share); the share runs from 0 to 1, from the lower left.
void SetPicture(PropertyBlock& values, const std::string& name, const Sprite& sprite);

}  // namespace Engine
