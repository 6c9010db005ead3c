#pragma once

namespace Common {

/// Marks the state in which a screen's machine idles. GoBackTo<ICoreState>() closes everything above it.
struct ICoreState {
  virtual ~ICoreState() = default;
};

}  // namespace Common
