#pragma once
#include "engine/graphics/Sprite.h"

namespace Engine {

/// The first half of a grey box: the nodes and components that a component's fields refer to, without looks or places.
void GrowFields(Component& part);

/// "_playNowButton" as words: "play now button".
std::vector<std::string> WordsOf(std::string_view name);
/// The stock picture whose name shares most words with this one. The words of the context only decide between several.
Sprite PictureNamedLike(std::string_view name, std::string_view context = {});
/// One of the pictures, always the same for a name.
Sprite AnyPicture(std::string_view name);

}  // namespace Engine
