#pragma once
#include "base/Cancellation.h"
#include "base/Task.h"
#include "engine/graphics/Sprite.h"

namespace Features::Deco {

struct DecoItemInfo {
  std::string Name;
  Engine::Sprite Icon;
};

/// Names and pictures of decorations for any screen. Every consumer has its own, and attaches it to its Resources():
/// the pictures are let go with it.
class IDecoItemFacade : public IDisposable {
 public:
  /// A missing name or picture is replaced by the default one.
  virtual Task<DecoItemInfo> GetInfo(int decoId, CancellationToken token) = 0;
};

}  // namespace Features::Deco
