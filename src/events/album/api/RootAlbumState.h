#pragma once
#include "framework/states/State.h"

namespace Common {

/// The door to the card album.
class RootAlbumState : public RootState<> {};

}  // namespace Common
