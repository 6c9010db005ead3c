#pragma once
#include "base/JoinTable.h"
#include "map/level-start/api/LevelCostRecords.h"
#include "map/level-start/api/LevelProposalRequests.h"
#include "map/level-start/popup/views/LevelProposalViewRequest.h"
#include "playfield/requests/RequestPlayfieldStatePayload.h"

// Where other features join the level-start popup.

namespace Features::LevelProposal {

class LevelProposalBaseView;

/// What differs between the kinds of level. Each kind binds one, as a single.
struct ILevelProposalGameEventSpecificBehaviour {
  using Request = BaseLevelProposalStateEvent;
  virtual ~ILevelProposalGameEventSpecificBehaviour() = default;
  virtual Common::GameLevelType LevelType() const = 0;

  /// A copy that the caller may change; none where there is no such level, and then no popup opens.
  virtual Ref<Playfield::Data::LevelPropertyBase> GetLevelProperty(const Request& request) const = 0;
  /// Whether the popup may be shown on the screen as it is now.
  virtual bool ValidateRunningPopupCondition(const Request& request) const = 0;
  virtual LevelCost::LevelCostByMode GetLevelCostByMode(const Request& request) const = 0;

  virtual Task<std::string> GetLevelViewTitle() const = 0;
  virtual int GetLevelNumber(const Request& request) const = 0;
  virtual Task<LevelProposalProgressInfo> GetProgressInfo(LevelProposalRequest request) const = 0;

  virtual void UpdateNumberOfLevelAttempts(const Request& request) = 0;
  /// Ends the screen's machine with the paid level. Fills in what the level takes along of the screen, and where
  /// the game goes afterwards.
  virtual StackEntry ExitToLevel(Playfield::RequestPlayfieldStatePayload level) const = 0;
};

/// None when no behaviour is bound for the request's kind of level.
inline Ref<ILevelProposalGameEventSpecificBehaviour> FindBehaviour(
    const Many<ILevelProposalGameEventSpecificBehaviour>& behaviours, const BaseLevelProposalStateEvent& request) {
  auto found = std::ranges::find(behaviours, request.GameLevelType, [](auto& one) { return one->LevelType(); });
  return found == behaviours.end() ? nullptr : *found;
}

/// What a part sees of the open popup.
struct ILevelProposalPopup {
  virtual ~ILevelProposalPopup() = default;
  virtual const BaseLevelProposalStateEvent& Request() const = 0;
  virtual LevelProposalBaseView& View() const = 0;
  /// What the view was filled with. What a part changes in the mode request while it is initialized is shown too.
  virtual const LevelProposalViewRequest& Content() const = 0;
  virtual int CreditsPrice() const = 0;
  virtual bool IsAnyTutorialActive() const = 0;
};

/// What a feature adds to the popup; a child of the popup's state, made anew for each popup. OnInitialize sets the part
/// up before the popup is shown. Running begins when the popup stands, one part after the other; the player can use the
/// popup once the last one has ended. A skipped popup only calls PrepareToShowWindow. Changes of the price are
/// announced by ILevelCostNotifier.
class LevelProposalPart : public Controller<ILevelProposalPopup*> {
 public:
  /// Called before the level's price is looked up.
  virtual void PrepareToShowWindow() {}
  /// Whether Running will show a tutorial.
  virtual bool HasTutorial(const ILevelProposalPopup&) const { return false; }
  /// The back key was pressed. True keeps it from the popup, which can't close while a part runs.
  virtual bool TakesBackKey() { return false; }
};

/// The tutorials of modes and power-ups have the rank 20, the offer of a video 30 and its tutorials 40.
struct LevelProposalParts {
  using Entry = LevelProposalPart;
};

/// A part bubbles this when it has granted something that changes how the level is paid.
class RewardControllerEvent : public AnonymousControllerEvent {};

/// Adds a feature's share to the request of a level that has been paid.
struct ILevelRequestPreparer {
  virtual ~ILevelRequestPreparer() = default;
  virtual void Prepare(Playfield::RequestPlayfieldStatePayload& level) = 0;
};

struct LevelRequestPreparers {
  using Entry = ILevelRequestPreparer;
};

}  // namespace Features::LevelProposal
