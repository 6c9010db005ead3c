#pragma once
#include "presentation/flows/Loader.h"
#include "presentation/windows/popups/GenericPopupController.h"

namespace Common {

/// Says, above everything else, that something has gone wrong. Its running ends with the player's OK.
class FailurePopupController : public Controller<> {
 public:
  FailurePopupController(Factory<GenericPopupController> popup, Ref<IOverlayCanvas> overlay)
      : _popup(std::move(popup)), _overlay(std::move(overlay)) {}

 protected:
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<> Running(CancellationToken token) override;

 private:
  Factory<GenericPopupController> _popup;
  Ref<IOverlayCanvas> _overlay;
};

}  // namespace Common
