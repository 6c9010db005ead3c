#pragma once
#include "engine/scene/Node.h"

namespace Engine {

// A tree of nodes as a text:
//
//   {"name": "Popup", "size": [800, 600],
//    "components": ["UIWindow", {"type": "Image", "sprite": "UI[popup]"}],
//    "children": [{"name": "_title", "components": [{"type": "Text", "text": "Hello"}]}]}
//
// What is left out keeps its default. A reference left out is the node of the same name below its component's node, or
// what stands on it; a list of references takes name_0, name_1 and so on.

std::string WriteTree(const Node& top);
/// Throws a JsonError that says where the text is wrong. Files that fields ask for and that aren't loaded are noted in
/// `wanted`; without that they are errors.
Ref<Node> ReadTree(std::string_view text, std::vector<WantedFile>* wanted = nullptr);

/// Sets the references of a component that stands there to the nodes of the same names, but for the given fields.
void FindReferences(Component& part, Node& home, std::span<const FieldInfo* const> given = {});

}  // namespace Engine
