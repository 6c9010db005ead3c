#pragma once

namespace Features::Playfield::Views {

/// Makes the components of levels known by their names.
void RegisterPlayfieldComponents();

}  // namespace Features::Playfield::Views
