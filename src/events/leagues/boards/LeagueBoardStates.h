#pragma once
#include "events/contests/api/ChangeNamePopup.h"
#include "events/leagues/screen/LeagueEvents.h"
#include "events/leagues/screen/MasterLeagueViewModel.h"
#include "events/leagues/service/MasterLeaguesService.h"
#include "events/leagues/views/LeagueBoardViews.h"
#include "events/leagues/views/MasterLeagueCanvas.h"
#include "framework/states/State.h"
#include "presentation/flows/Loader.h"
#include "presentation/windows/OpensViews.h"

// What the middle of the popup shows. Each of these states follows its league's data and the tabs, and leads to the
// next one; none ends its machine.

namespace Features::MasterLeagues {

struct MasterLeaguesBoardStateRequest {
  Engine::Link<Engine::Node> Parent;
  ContestTag League;                 ///< that the state shows; a tab may change it while the state stays
  MasterLeaguesTabType SelectedTab;  ///< when the request was made
};

class MasterLeagueLeaderboardState;
class MasterLeagueProfileInnerState;
class MasterLeagueLoadingInnerState;
class MasterLeagueErrorInnerState;

/// Which board shows a league in which state.
class LeagueBoardChoice : public Object {
 public:
  struct Needs {
    Factory<MasterLeagueLeaderboardState> Leaderboard;
    Factory<MasterLeagueProfileInnerState> Profile;
    Factory<MasterLeagueLoadingInnerState> Loading;
    Factory<MasterLeagueErrorInnerState> Error;
  };
  explicit LeagueBoardChoice(Needs needs) : _use(std::move(needs)) {}
  /// The statistics tab shows the profile, whatever the data say.
  StackEntry GetBoard(MasterLeaguesBoardStateRequest request, const MasterLeaguesData& data) const;

 private:
  Needs _use;
};

class MasterLeagueBaseBoardState : public State<MasterLeaguesBoardStateRequest>, public Common::OpensViews {
 public:
  struct Needs {
    Ref<LeagueBoardChoice> Boards;
    Ref<MasterLeaguesService> Leagues;
    Ref<MasterLeagueViewModel> Popup;
  };

 protected:
  explicit MasterLeagueBaseBoardState(Needs needs) : _use(std::move(needs)) {}

  /// The view, before anything is told to the state.
  virtual Task<> OnOpen(CancellationToken token) = 0;
  /// The state goes on showing a league with such data.
  virtual bool CanShow(const MasterLeaguesData& data) const = 0;
  /// What it shows has changed, or is to be shown for the first time.
  virtual void Refresh(const MasterLeaguesData&) {}
  /// The other league's tab was pressed, and what is seen fits that league too.
  virtual bool ShowsTheSameFor(const MasterLeaguesData&) const { return false; }

  LeagueDataRef Data() const { return _use.Leagues->GetLeagueData(_request.League); }
  const MasterLeaguesBoardStateRequest& Request() const { return _request; }
  bool HandleEvent(const ControllerEvent& event) override;

  Needs _use;

 private:
  Task<> OnInitialize(MasterLeaguesBoardStateRequest request, CancellationToken token) final;
  Task<StackInstruction> RunningForResult(CancellationToken token) override;
  void OnLeagueDataUpdated(ContestTag league);
  void HandleLeagueTabSwitch(MasterLeaguesTabType tab);
  void GoToBoardOf(ContestTag league);

  MasterLeaguesBoardStateRequest _request{};
  bool _isInitialized = false;
};

class MasterLeagueLoadingInnerState : public MasterLeagueBaseBoardState {
 public:
  MasterLeagueLoadingInnerState(Needs needs, Factory<Common::ElasticLoaderController> loader)
      : MasterLeagueBaseBoardState(std::move(needs)), _loaderFactory(std::move(loader)) {}

 private:
  Task<> OnOpen(CancellationToken token) override;
  bool CanShow(const MasterLeaguesData& data) const override;
  void Refresh(const MasterLeaguesData& data) override;

  Factory<Common::ElasticLoaderController> _loaderFactory;
  Ref<Common::ElasticLoaderController> _loader;
  bool _isShown = false;
};

class MasterLeagueErrorInnerState : public MasterLeagueBaseBoardState {
 public:
  explicit MasterLeagueErrorInnerState(Needs needs) : MasterLeagueBaseBoardState(std::move(needs)) {}

 private:
  Task<> OnOpen(CancellationToken token) override;
  bool CanShow(const MasterLeaguesData& data) const override { return data.Error.has_value(); }
  bool ShowsTheSameFor(const MasterLeaguesData& other) const override {
    return other.Error && other.Error == Data()->Error;
  }
};

class MasterLeagueLeaderboardState : public MasterLeagueBaseBoardState {
 public:
  using RowView = MasterLeaguesLeaderboardUserRowView;
  MasterLeagueLeaderboardState(Needs needs, Ref<Common::IUserProfileServiceWrapper> profile)
      : MasterLeagueBaseBoardState(std::move(needs)), _profile(std::move(profile)) {}

 private:
  Task<> OnOpen(CancellationToken token) override;
  bool CanShow(const MasterLeaguesData& data) const override;
  void Refresh(const MasterLeaguesData& data) override;
  std::string NameOf(const MasterLeaguesCompetitor& competitor, bool isSelf) const;

  Ref<Common::IUserProfileServiceWrapper> _profile;
  Engine::Link<MasterLeaguesLeaderboardView> _view;
  Common::ViewTemplate<RowView> _row, _selfRow;
  std::string _defaultName;
};

class MasterLeagueChangeNamePopupController : public Common::Contests::ChangeNamePopupController {
 public:
  explicit MasterLeagueChangeNamePopupController(Ref<MasterLeagueCanvas> canvas) : _canvas(std::move(canvas)) {}

 private:
  std::string ChangeNamePopupKeyBase() const override { return "MasterLeagueChangeNamePopup"; }
  Engine::Link<Engine::Node> PopupParent() const override { return _canvas->OwnerLink(); }
  Ref<MasterLeagueCanvas> _canvas;
};

/// The player's own record in the masters league, of which no news take the place.
class MasterLeagueProfileInnerState : public MasterLeagueBaseBoardState {
 public:
  struct ProfileNeeds {
    Ref<Common::IUserProfileServiceWrapper> Profile;
    Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> Player;
    Factory<MasterLeagueChangeNamePopupController> ChangeName;
  };
  MasterLeagueProfileInnerState(Needs needs, ProfileNeeds profile)
      : MasterLeagueBaseBoardState(std::move(needs)), _of(std::move(profile)) {}

 private:
  Task<> OnOpen(CancellationToken token) override;
  bool CanShow(const MasterLeaguesData&) const override { return true; }
  Task<> OpenChangeNamePopup();
  void GoOnAfterChangeName();

  ProfileNeeds _of;
  Engine::Link<MasterLeaguesProfileView> _view;
};

/// What the record says, without the name.
ProfileViewData GetProfileData(const Common::IUnmappedPlayerDataPart& player);

}  // namespace Features::MasterLeagues
