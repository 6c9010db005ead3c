#include "playfield/finish/presentation/OfferSystems.h"

#include "ecs/components/Finish.h"
#include "ecs/components/MetaFeatures.h"
#include "framework/states/StateMirrorEvent.h"
#include "playfield/core/Stars.h"
#include "playfield/data/PlayfieldStates.h"
#include "playfield/finish/BoneRewards.h"
#include "playfield/requests/LevelEndEvents.h"
#include "playfield/views/canvas/PlayfieldCanvas.h"
#include "playfield/views/finish/LeaveViews.h"
#include "playfield/views/meters/StarMeterView.h"

using M = PlayFieldMatcher;

namespace Features::Playfield {

Views::ProposeFinishLevelViewSystem::ProposeFinishLevelViewSystem(Ref<PlayFieldContext> playField,
                                                                  Ref<PlayfieldCanvas> canvas)
    : ReactiveEcsSystemController(
          playField, {M::AllOf(M::ProposeLoose).AddedOrRemoved(), M::AllOf(M::Plus5Price).AddedOrRemoved()}),
      _playField(playField),
      _canvas(std::move(canvas)),
      _undoSteps(playField->GetGroup(M::UndoStep)) {}

void Views::ProposeFinishLevelViewSystem::Initialize() {
  _quit = _canvas->ProposeFinishLevel().OnLevelQuit.Subscribe(this, [this] { OnLevelQuit(); });
}

void Views::ProposeFinishLevelViewSystem::Execute(EntitySpan<PlayFieldEntity>) {
  if (_playField->isProposeLoose()) {
    _canvas->ShowProposeToLooseView(_playField->hasPlus5Price());
  } else {
    _canvas->HideProposeToLooseView();
  }
}

void Views::ProposeFinishLevelViewSystem::OnLevelQuit() {
  if (_playField->isRequestFinish()) return;  // pressed again while the panel leaves
  auto finish = [weak = Weak<ProposeFinishLevelViewSystem>(Self(this))] {
    if (auto self = weak.lock()) self->RequestGameFinish();
  };
  auto goBack = [weak = Weak<ProposeFinishLevelViewSystem>(Self(this))] {
    if (auto self = weak.lock()) self->ShowPlayableUIElements();
  };
  auto ask = [this](QuestionToExitPlayfieldEvent question) {
    HidePlayableUIElements();
    BubbleEvent(StateMirrorEvent(*this, std::move(question)));
  };
  if (_playField->hasWinStreakProgress() && _playField->winStreakProgress().Value > 0) {
    return ask(QuestionToExitPlayfieldEvent::GetWinStreakRequest(finish, goBack));
  }
  auto rewards = Extensions::GetResultBoneRewards(*_playField);
  if (std::ranges::any_of(rewards, &Data::SamsTreat::ResultBoneReward::CollectedInCurrentSession)) {
    return ask(QuestionToExitPlayfieldEvent::GetRequestWithRewards(std::move(rewards), finish, goBack));
  }
  RequestGameFinish();
}

void Views::ProposeFinishLevelViewSystem::RequestGameFinish() {
  if (_playField->hasPlayfieldExplosionType()) return;
  _playField->SetPlayfieldExplosionType(Data::PlayfieldExplosionType::Default);
  _playField->isRequestFinish(true);
}
void Views::ProposeFinishLevelViewSystem::HidePlayableUIElements() {
  _canvas->HideProposeToLooseView();
  _canvas->UndoPrice().SetActive(false);
}
void Views::ProposeFinishLevelViewSystem::ShowPlayableUIElements() {
  _canvas->ShowProposeToLooseView(_playField->hasPlus5Price());
  if (!_undoSteps.IsEmpty()) _canvas->UndoPrice().SetActive(true);
}

Stars::Views::StarViewSystem::StarViewSystem(Ref<PlayFieldContext> playField,
                                             Ref<Playfield::Views::PlayfieldCanvas> canvas)
    : ReactiveEcsSystemController(playField, {M::AllOf(M::StarPointsVisual).Added()}),
      _playField(playField),
      _canvas(std::move(canvas)) {}
void Stars::Views::StarViewSystem::Execute(EntitySpan<PlayFieldEntity>) {
  _canvas->StarMeter().UpdateStars(Extensions::GetProgressPerStar(*_playField, _playField->starPointsVisual().Value));
}

}  // namespace Features::Playfield
