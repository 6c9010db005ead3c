/*
 * Connects the world of the level with its canvas and sounds while the player decides how to go
 * on. One system shows or hides the panel for an empty stack; its quit button leads either to a
 * question, which carries two callbacks, or directly to the request that finishes the level. The
 * other two react to components: one plays the sounds of five bought cards, the other passes the
 * visual star points on to the star meter. State lives in the world's components, which are read
 * anew at each reaction.
 */
#include "playfield/finish/presentation/OfferSystems.h"

#include "ecs/components/Boosters.h"
#include "ecs/components/Finish.h"
#include "ecs/components/MetaFeatures.h"
#include "framework/states/StateMirrorEvent.h"
#include "playfield/core/Stars.h"
#include "playfield/data/PlayfieldStates.h"
#include "playfield/finish/BoneRewards.h"
#include "playfield/requests/LevelEndEvents.h"
#include "playfield/views/canvas/CanvasParts.h"
#include "playfield/views/canvas/PlayfieldCanvas.h"
#include "playfield/views/finish/LeaveViews.h"
#include "playfield/views/meters/StarMeterView.h"
#include "presentation/windows/info/InfoViews.h"

using M = PlayFieldMatcher;

namespace Features::Playfield {

// The removals matter as much as the additions: losing ProposeLoose has to hide the panel, and a
// price that comes or goes has to change what the open panel offers.
Views::ProposeFinishLevelViewSystem::ProposeFinishLevelViewSystem(Ref<PlayFieldContext> playField,
                                                                  Ref<PlayfieldCanvas> canvas,
                                                                  Optional<IInterruptedMissionProvider> missions)
    : ReactiveEcsSystemController(
          playField, {M::AllOf(M::ProposeLoose).AddedOrRemoved(), M::AllOf(M::Plus5Price).AddedOrRemoved()}),
      _playField(playField),
      _canvas(std::move(canvas)),
      _missions(std::move(missions)),
      _undoSteps(playField->GetGroup(M::UndoStep)) {}

void Views::ProposeFinishLevelViewSystem::Initialize() {
  _quit = _canvas->ProposeFinishLevel().OnLevelQuit.Subscribe(this, [this] { OnLevelQuit(); });
}

void Views::ProposeFinishLevelViewSystem::Execute(EntitySpan<PlayFieldEntity>) {
  // The very first level has no stack to run out of, and can't be lost.
  bool hasStack = _playField->hasPlus5Price() || _canvas->StackClickArea().Owner().IsActive();
  if (_playField->isProposeLoose() && hasStack) {
    _canvas->ShowProposeToLooseView(_playField->hasPlus5Price());
  } else {
    _canvas->HideProposeToLooseView();
  }
}

// Checks the reasons to hold the player back in a fixed order, and the first that fits asks the
// only question. With a win streak of 3 and rewards collected in this session, just the streak is
// asked about. If none fits, the level finishes without a question.
void Views::ProposeFinishLevelViewSystem::OnLevelQuit() {
  if (!_playField->isProposeLoose()) return;  // pressed while the panel leaves
  // A booster that is paid for in the same frame goes on with the level.
  if (_playField->isRequestPlus5() || _playField->isRequestCornerWildCard() || _playField->isRequestUseUndo()) return;
  // The answer may come after this system has gone, so the callbacks hold it weakly and then do
  // nothing. A strong reference would keep the system alive for as long as the question is open.
  auto finish = [weak = Weak<ProposeFinishLevelViewSystem>(Self(this))] {
    if (auto self = weak.lock()) self->RequestGameFinish();
  };
  auto goBack = [weak = Weak<ProposeFinishLevelViewSystem>(Self(this))] {
    if (auto self = weak.lock()) self->ShowPlayableUIElements();
  };
  // Whoever asks hides the panel: a question that comes while another window opens isn't asked.
  auto ask = [this](QuestionToExitPlayfieldEvent question) {
    BubbleEvent(StateMirrorEvent(*this, std::move(question)));
  };
  if (_playField->hasWinStreakProgress() && _playField->winStreakProgress().Value > 0) {
    return ask(QuestionToExitPlayfieldEvent::GetWinStreakRequest(finish, goBack));
  }
  // Rewards from earlier sessions don't lead to this question by themselves, but once one was
  // collected in this session the whole list goes along with it.
  auto rewards = Extensions::GetResultBoneRewards(*_playField);
  if (std::ranges::any_of(rewards, &Data::SamsTreat::ResultBoneReward::CollectedInCurrentSession)) {
    return ask(QuestionToExitPlayfieldEvent::GetRequestWithRewards(std::move(rewards), finish, goBack));
  }
  // The provider is optional; without it there is no mission to ask about.
  if (auto mission = _missions ? _missions->GetAnyLevelMissionInterrupted() : nullptr) {
    return ask(QuestionToExitPlayfieldEvent::GetInterruptedMissionRequest(mission, finish, goBack));
  }
  RequestGameFinish();
}

// The explosion type also marks an ending that is already under way, so a second call changes
// nothing. It is set before the request, so that whatever reacts to the request finds the type in
// place.
void Views::ProposeFinishLevelViewSystem::RequestGameFinish() {
  if (_playField->hasPlayfieldExplosionType()) return;
  _playField->SetPlayfieldExplosionType(Data::PlayfieldExplosionType::Default);
  _playField->isRequestFinish(true);
}
void Views::ProposeFinishLevelViewSystem::ShowPlayableUIElements() {
  // Five cards may have been bought while the question opened.
  if (_playField->isProposeLoose()) _canvas->ShowProposeToLooseView(_playField->hasPlus5Price());
  // The price of an undo returns only if there is still a step to take back.
  if (!_undoSteps.IsEmpty()) _canvas->UndoPriceView().View().Show().Forget();
}

// ---- five extra cards

Plus5::Views::PlayAudioOnUsePlus5System::PlayAudioOnUsePlus5System(Ref<PlayFieldContext> playField,
                                                                   Ref<Common::IAssetProvider> assets,
                                                                   Ref<Common::AudioManager> audio)
    : ReactiveEcsSystemController(playField, {M::AllOf(M::UsedPlus5Count).Added()}),
      _bought(std::make_shared<LevelSound>(assets, audio, "Plus5BuyAudioConfig", "Plus5BuyChannel")),
      _added(std::make_shared<LevelSound>(assets, audio, "Plus5CardAddedAudioConfig", "Plus5CardAddedChannel")) {}
Task<> Plus5::Views::PlayAudioOnUsePlus5System::OnInitialize(CancellationToken token) {
  Resources().Attach(_added);
  co_await _added->Load(token);
  co_await _bought->Load(token);
}
// The component may have gone or been set to 0 by the time the reaction runs; neither is a
// purchase to be heard.
bool Plus5::Views::PlayAudioOnUsePlus5System::Filter(PlayFieldEntity& entity) {
  return entity.hasUsedPlus5Count() && entity.usedPlus5Count().Value > 0;
}
void Plus5::Views::PlayAudioOnUsePlus5System::Execute(EntitySpan<PlayFieldEntity>) { PlaySounds().Forget(); }
Task<> Plus5::Views::PlayAudioOnUsePlus5System::PlaySounds() {
  auto token = DisposeCancellation();
  _bought->Play(token);
  co_await Delay(0.2, token);
  for (int card = 0; card < 5; ++card) {
    _added->Play(token);
    co_await Delay(0.1, token);
  }
}

// ---- stars

Stars::Views::StarViewSystem::StarViewSystem(Ref<PlayFieldContext> playField,
                                             Ref<Playfield::Views::PlayfieldCanvas> canvas)
    : ReactiveEcsSystemController(playField, {M::AllOf(M::StarPointsVisual).Added()}),
      _playField(playField),
      _canvas(std::move(canvas)) {}
// The component holds points, while the meter wants the progress of each star, so the points are
// converted here.
void Stars::Views::StarViewSystem::Execute(EntitySpan<PlayFieldEntity>) {
  _canvas->StarMeter().UpdateStars(Extensions::GetProgressPerStar(*_playField, _playField->starPointsVisual().Value));
}

}  // namespace Features::Playfield
