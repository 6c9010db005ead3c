#pragma once
#include <set>

#include "presentation/windows/popups/FailurePopupController.h"

namespace Common {

/// Names each file of the game that is damaged and couldn't be fetched anew, once in a run: what is missing on the
/// screen, or doesn't open, would else go unexplained. Runs as long as the session does.
class DamagedFilesController : public Controller<> {
 public:
  DamagedFilesController(Ref<Engine::Catalogue> content, Factory<FailurePopupController> notice)
      : _content(std::move(content)), _notice(std::move(notice)) {}

 protected:
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<> Running(CancellationToken token) override;

 private:
  Ref<Engine::Catalogue> _content;
  Factory<FailurePopupController> _notice;
  std::set<std::string> _named;
};

}  // namespace Common
