#pragma once

namespace Common {
enum class GenericPopupButtonColors { Green, Red, Blue, SeaWave, Grey };
enum class GenericPopupButtonTextColors { Default, Gold };
}  // namespace Common
