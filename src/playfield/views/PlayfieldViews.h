#pragma once
#include "base/Object.h"

class Container;

namespace Features::Playfield {
namespace Views {
class PlayfieldCameraBackgroundCanvas;
class PlayfieldCanvas;
/// Makes the components of levels known by their names.
void RegisterPlayfieldComponents();
}  // namespace Views

namespace Installers {
/// The level that starts now gives its canvases to all that are made from now on. They are asked for as
/// Ref<PlayfieldCanvas>.
void InstallPlayfieldViews(Container& container, Views::PlayfieldCanvas& canvas,
                           Views::PlayfieldCameraBackgroundCanvas& background);
}  // namespace Installers

}  // namespace Features::Playfield
