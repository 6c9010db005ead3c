#pragma once
#include <set>

#include "engine/content/Catalogue.h"
#include "presentation/flows/Loader.h"
#include "presentation/windows/popups/GenericPopupController.h"

namespace Common {
class SaveTroubles;

/// What the player is being told of failures, and has been told.
struct FailureNotices {
  bool IsOpen = false;
  std::set<std::string> Named;  ///< damaged files
};

/// Says, above everything else, that something has gone wrong, and names a damaged file of the game, which no other try
/// can help. Its running ends with the player's OK. While one is open, no other is opened.
class FailurePopupController : public Controller<> {
 public:
  struct Needs {
    Factory<GenericPopupController> Popup;
    Ref<IOverlayCanvas> Overlay;
    Optional<Engine::Catalogue> Content;
    Ref<FailureNotices> Notices;
    Optional<SaveTroubles> Troubles;
  };
  explicit FailurePopupController(Needs needs) : _use(std::move(needs)) {}

 protected:
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<> Running(CancellationToken token) override;

 private:
  Needs _use;
};

}  // namespace Common
