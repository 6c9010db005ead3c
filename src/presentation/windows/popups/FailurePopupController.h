#pragma once
#include "engine/content/Catalogue.h"
#include "presentation/flows/Loader.h"
#include "presentation/windows/popups/GenericPopupController.h"

namespace Common {

/// Says, above everything else, that something has gone wrong, and names a damaged file of the game, which no other try
/// can help. Its running ends with the player's OK.
class FailurePopupController : public Controller<> {
 public:
  FailurePopupController(Factory<GenericPopupController> popup, Ref<IOverlayCanvas> overlay,
                         Optional<Engine::Catalogue> content)
      : _popup(std::move(popup)), _overlay(std::move(overlay)), _content(std::move(content)) {}

 protected:
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<> Running(CancellationToken token) override;

 private:
  Factory<GenericPopupController> _popup;
  Ref<IOverlayCanvas> _overlay;
  Optional<Engine::Catalogue> _content;
};

}  // namespace Common
