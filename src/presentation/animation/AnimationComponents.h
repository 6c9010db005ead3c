#pragma once

namespace Common {

/// Makes the animation components known by their names.
void RegisterAnimationComponents();

}  // namespace Common
