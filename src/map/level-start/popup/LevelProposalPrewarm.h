#pragma once
#include "map/level-start/api/LevelProposalRequests.h"
#include "map/level-start/popup/LevelProposalSectionNeeds.h"
#include "presentation/windows/OpensViews.h"

namespace Features::LevelProposal {

/// Makes the popup's structure and sections, inactive, so that the popup opens at once. They end with the controller.
template <class TDoor>
class LevelProposalPrewarm : public TDoor, public Common::OpensViews {
 public:
  explicit LevelProposalPrewarm(LevelProposalSectionNeeds sections) : _sections(std::move(sections)) {}

 private:
  Task<> OnInitialize(Link<Engine::Node> canvas, CancellationToken token) override;
  Task<> Running(CancellationToken) override { return {}; }
  template <class T>
  Task<> Make(Section<T> section, std::string key, Link<Engine::Node> canvas, CancellationToken token);

  LevelProposalSectionNeeds _sections;
};

}  // namespace Features::LevelProposal
