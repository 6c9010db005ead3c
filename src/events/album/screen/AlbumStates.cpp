#include "events/album/screen/AlbumStates.h"

#include "base/Timeout.h"
#include "presentation/flows/CommonRequests.h"
#include "tutorials/core/RunLesson.h"

namespace Features::Collectibles::Album {

using Common::GoToMapFlowType;
using StateMachineTools::GoTo;

void AlbumMainScreenState::AnswerButtons() {
  auto& canvas = *_base.Canvas;
  Listen(canvas.CrownCenterButtonClicked, [this] { Logger().Warning("Crown center is currently not implemented"); });
  Listen(canvas.SetClicked, [this](const std::string& setId) { OpenSet(setId); });
  Listen(canvas.GetPacksButtonClicked, [this] { LeaveForMap(GoToMapFlowType::ExitFromAlbumToStore); });
  Listen(canvas.ExitButtonClicked, [this] { LeaveForMap(GoToMapFlowType::GoToMap); });
  Listen(canvas.InfoButtonClicked, [this] {
    Complete(GoTo(_base.Info).WithPayload({_base.Canvas->AlbumContainer(), AlbumInfoPopupRequestSource::Album}));
  });
}

void AlbumMainScreenState::OpenSet(const std::string& setId) {
  bool isOver = !_base.Album->GetSetData(setId);  // the next album has begun behind the screen
  isOver ? LeaveForMap(GoToMapFlowType::GoToMap) : Complete(GoTo(_base.InnerPage).WithPayload({setId}));
}

void AlbumMainScreenState::LeaveForMap(GoToMapFlowType flow) {
  Complete(StateMachineTools::Exit(_base.Map).WithPayload(EnteringMap(flow)));
}

Task<StackInstruction> AlbumWaitForIntroState::RunningForResult(CancellationToken token) {
  _lobby->ToggleCatAnimation(true);
  _canvas->SetVisible(true);
  co_await _lobby->PlayIntroAnimation(_canvas->Animator, token);
  co_return GoBack();
}

/// The set's page shows its own step between the two visits of this state. Leaving the album earlier begins anew.
Task<StackInstruction> AlbumMainScreenTutorialState::RunningForResult(CancellationToken token) {
  auto finish = [this] {
    _use.Tutorials->SetAlbumInfoAsCompleted();
    return GoBack();
  };
  if (_use.Visit->IsSetButtonTutorialPassed) {
    auto lesson = Children().RunToDispose(_use.GrandPrize, _base.Canvas->GrandPrizeTransform(), {.Token = token});
    co_await Common::Tutorial::HoweverItEnds(std::move(lesson), token);
    co_return finish();
  }
  auto* set = _base.Canvas->GetFirstUnseenSet();
  if (!set) {
    Logger().Error("Collectibles Album tutorial interrupted. AlbumData.HasNewCards but no button found");
    co_return finish();
  }
  auto setId = set->SetId();
  auto lesson = Children().RunToDispose(_use.SetButton, set->Owner(), {.Token = token});
  if (!co_await Common::Tutorial::HoweverItEnds(std::move(lesson), token)) co_return finish();
  _use.Visit->IsSetButtonTutorialPassed = true;
  OpenSet(setId);
  co_return co_await State::RunningForResult(token);
}

Task<std::vector<StackEntry>> RootAlbumStateImplementation::OpenScreen(CancellationToken token) {
  auto update = CancellationSource::Linked({token});  // when its time is over, the album opens as it is known
  CancelAfter(update, kLongestWait);
  co_await _use.Service->UpdateAlbumState(update.Token());
  token.ThrowIfCancelled();
  if (!_use.Album->AlbumId()) throw Error("There is no album.");
  co_await Children().Run(_use.Screen, {}, {.Token = token});
  token.ThrowIfCancelled();
  std::vector<StackEntry> states{GoTo(_use.Core).WithoutPayload()};
  if (!_use.Tutorials->IsAlbumInfoCompleted() && _use.Album->HaveSetsNewCards())
    states.push_back(GoTo(_use.Tutorial).WithoutPayload());
  states.push_back(GoTo(_use.Intro).WithoutPayload());
  co_return states;
}

}  // namespace Features::Collectibles::Album
