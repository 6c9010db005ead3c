#pragma once

namespace Common {

/// Makes the small parts of views known by their names.
void RegisterPresentationComponents();

}  // namespace Common
