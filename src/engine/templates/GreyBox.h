#pragma once
#include "base/Task.h"
#include "engine/scene/Node.h"

namespace Engine {
struct ITemplateSource;

/// A screen made from a component's table, for as long as nobody has drawn it: it can be read and touched, and all that
/// the component refers to is there.
///
/// - A field that refers to a component or node gets a node of its name; `.In()` and `.On()` say where it stands.
/// - Lists of references get three entries; lists and maps with an enumeration get one for each of its values.
/// - Titles stand on top, buttons in a row below, the rest between. What is called "background" fills the screen or its
///   panel, "close" sits in the corner.
/// - Pictures are chosen by their names among the stock ones; the atlases in GreyBoxAtlases have to be loaded.
Ref<Node> MakeGreyBox(const std::string& name, const ComponentType& type);

const std::vector<std::string>& GreyBoxAtlases();

/// Writes the grey box of this template as the file KEY.json of the folder: a start for the artist. The component is
/// the registered one called KEYView or KEY. Answers the file's path. What --write-template does.
Task<std::string> WriteGreyBoxAsync(std::string key, std::string folder, Ref<ITemplateSource> source);

}  // namespace Engine
