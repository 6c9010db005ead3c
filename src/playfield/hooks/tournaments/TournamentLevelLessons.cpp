/*
 * Runs two tournament lessons within a level: one over an open lucky card during play, the other
 * over the cards left in the stack at its end. Both are due only while their flag in the player's
 * tournament record is set. Each loads its sprite and texts, shows a prompt, waits for a tap and
 * then clears the flag, so a lesson broken off before the tap stays due.
 */
#include "playfield/hooks/tournaments/TournamentLevelLessons.h"

#include "common/scene/DravSpace.h"
#include "common/scene/ScreenRatio.h"
#include "common/texts/UpperCaseGuid.h"
#include "ecs/components/CardViews.h"
#include "events/tournaments/api/TournamentTerms.h"
#include "playfield/core/StackPlaces.h"
#include "playfield/data/PlayfieldConstants.h"
#include "playfield/tutorial/PlayfieldPrompt.h"
#include "playfield/views/cards/CardView.h"

namespace Common::Tutorial {

using Engine::vec2;
using Engine::vec3;
using M = PlayFieldMatcher;

static constexpr auto kEnergySprite = "EnergyItem_dynamic[gold_apple]";
static constexpr float kLessonFontSize = 58;

bool TournamentLevelLessonNeeds::IsDue(bool TournamentProperties::* flag, TournamentTriggerType trigger) const {
  auto player = Player->Get();
  // The order counts: the record is known to exist before the flag is read through the member
  // pointer.
  return Level->IsTournamentLevel && player->TournamentProperties && (*player->TournamentProperties).*flag &&
         IsTournamentTriggerConfigured(*player, trigger) && Tournament->ShouldCollectEnergy();
}

void TournamentLevelLessonNeeds::Finish(bool TournamentProperties::* flag) const {
  // Dereferences the record without a test, so this may be called only after IsDue has found one.
  Update(*Player, [flag](IUnmappedPlayerDataPart& player) { (*player.TournamentProperties).*flag = false; });
}

// ---- the lucky card

bool TutorialTournamentInLevelLuckyCardController::IsEnabledTutorial() {
  return _use.IsDue(&TournamentProperties::IsFirstLuckyCardLevelTutorial, TournamentTriggerType::LuckyCard);
}

void TutorialTournamentInLevelLuckyCardController::CreateTutorialActions() {
  Prewarm(Actions().Glow, _use.TextWithImage, Actions().ScreenButton);
}

Task<> TutorialTournamentInLevelLuckyCardController::OnRunningTutorial(CancellationToken token) {
  namespace Texts = Localization::Tournament;
  Resources().Attach(_assets);
  auto energy = co_await _assets->LoadAsync<Engine::Sprite>(kEnergySprite, token);
  // The group follows the table, so the wait further down also notices a lucky card that is opened
  // later.
  auto open = World().GetGroup(
      M::AllOf(M::PlayfieldCard, M::TournamentLuckyCard, M::Opened).NoneOf(M::PlayedCard, M::UnplayableCard));
  auto first = co_await GetTranslation(Texts::Tutorial_LuckyCardInLevelTopLeftText);
  auto second = co_await GetTranslation(Texts::Tutorial_LuckyCardInLevelTopRightText);
  // A translation equal to its own key means that there is no text, and the raw key must not
  // appear on the screen.
  if (second == Texts::Tutorial_LuckyCardInLevelTopRightText.Key) second.clear();  // the first says all
  auto below = co_await GetTranslation(Texts::Tutorial_LuckyCardInLevelBottomText);
  co_await WaitForIntroEnd(token);
  // Whether the lesson is due is asked again, because the waits can be long and collecting may
  // have ended meanwhile. The wait for a card also ensures that the group has a first element to
  // point at.
  if (!co_await WaitForMoment([&] { return !open.IsEmpty(); }, token) || !IsEnabledTutorial()) co_return;

  PlayfieldPrompt prompt(*this, (*open.begin()).cardView().View->RootZ());  // with its turn on the table
  prompt.AddGlow();
  prompt.Add(_use.TextWithImage, {.TargetTransform = _step.Overlay->ForegroundLocation(),
                                  .TargetPosition = prompt.Project(),
                                  .TopLeftText = first,
                                  .TopRightText = second,
                                  .BottomText = below,
                                  .FontSize = kLessonFontSize,
                                  .Sprite = energy});
  prompt.AddArrow(TutorialArrowKey::SemiStraightArrowKey);
  prompt.AddScreenButton();
  co_await prompt.Initialize(token);
  // One id for both events, so that a click can be matched to its impression.
  auto appearanceId = NewUpperCaseGuid();
  _use.Analytics->SendLuckyCardInLevelImpressionTutorialEvent(appearanceId);
  // Any other outcome sends no click event and leaves the flag set, so the lesson remains due.
  if (co_await prompt.Present(token) == PlayfieldPrompt::Tap::Screen) {
    _use.Analytics->SendLuckyCardInLevelImpressionTutorialClickEvent(appearanceId);
    _use.Finish(&TournamentProperties::IsFirstLuckyCardLevelTutorial);
  }
  co_await prompt.Kill();
}

// ---- the cards that are left

bool TutorialTournamentInLevelRemainingStackCardController::IsEnabledTutorial() {
  // The payload is the number of cards left. With 0 there is nothing to point at, and Show would
  // take -1 as the index of the last card.
  return Payload() > 0 && !_use.Service->IsJoinTimeReached() &&
         _use.Lesson.IsDue(&TournamentProperties::RemainingCardTutorialRequired,
                           TournamentTriggerType::RemainingStackCard);
}

/// The level's end goes on whatever becomes of the lesson.
Task<> TutorialTournamentInLevelRemainingStackCardController::OnRunningTutorial(CancellationToken token) {
  try {
    co_await Show(token);
  } catch (const OperationCanceled&) {
    // Rethrows only if the state itself was cancelled. A cancellation from within the lesson is
    // dropped, and the flow reaches GoToPreviousState as after a success or a logged failure.
    token.ThrowIfCancelled();
  } catch (...) {
    Logger().Error("The lesson of the remaining cards has failed", std::current_exception());
  }
  GoToPreviousState();
}

Task<> TutorialTournamentInLevelRemainingStackCardController::Show(CancellationToken token) {
  namespace Texts = Localization::Tournament;
  using Features::Playfield::Extensions::GetCardPositionInStack;
  using Measures = Features::Playfield::Data::Constants::PlayfieldConstants;
  constexpr float kMargin = 115, kHeight = 330;  // around the middles of the first and the last card
  auto energy = co_await Assets().LoadAsync<Engine::Sprite>(kEnergySprite, token);
  auto above = co_await GetTranslation(Texts::Tutorial_RemainingStackCardInLevelTopLeftText);
  auto below = co_await GetTranslation(Texts::Tutorial_RemainingStackCardInLevelBottomText);

  auto scale = CanvasExtension::GetPlayfieldScaleFactor();
  auto& overlay = *_use.Overlay;
  auto& stack = _use.Canvas->StackTransform();
  overlay.PointAt(stack, _use.Canvas->Camera());
  overlay.SetTutorialObjectsScale(scale);
  ++overlay.OpenPrompts;
  // Takes back the scale and the prompt count when the resources are released, also if the lesson
  // fails halfway. It holds a link and not a reference, because the overlay may be destroyed
  // first, and then there is nothing to restore.
  Resources().Attach([canvas = Engine::Link(overlay)] {
    if (!canvas) return;
    canvas->SetTutorialObjectsScale(vec3(1));
    --canvas->OpenPrompts;
  });
  // Converts an offset within the stack into the overlay's coordinates, as the two have different
  // parents.
  auto project = [&](vec2 offset) {
    return vec2(SpaceExtension::GetPositionOnTargetParentByScreenCoordinates(stack, overlay.Owner(), vec3(offset, 0),
                                                                             _use.Canvas->Camera()));
  };
  // The length of a full row is counted in gaps, one fewer than the cards: 5 visible cards have 4
  // gaps.
  constexpr float kLongest = Measures::StackOffset * float(Measures::MaxVisibleCardsCountDefault - 1);
  // The horizontal place of the last card, with the first one at 0. It is negative when the row
  // runs to the left, which is why the width below subtracts it.
  float end = GetCardPositionInStack(Payload() - 1, stack, Measures::StackOffset, kLongest).x;
  TutorialPrompt prompt(*this);
  // With end at -200 the middle lies at -100 and the width is 230 + 200 = 430 before scaling. That
  // spans -315 to 115, so the margin of 115 is kept beyond the middles of both outer cards.
  prompt.Add(_use.Actions.Highlighter, {.TargetTransform = overlay.HighlighterLocation(),
                                        .TargetPosition = project({end / 2, 0}),
                                        .EndRectSize = vec2(scale) * vec2(2 * kMargin - end, kHeight),
                                        .MaskType = TutorialHighlighterMaskType::Square,
                                        .TargetAlpha = 0.78f});
  prompt.Add(_use.Lesson.TextWithImage, {.TargetTransform = overlay.ForegroundLocation(),
                                         .TargetPosition = project({0, 0}),
                                         .TopLeftText = above,
                                         .BottomText = below,
                                         .FontSize = kLessonFontSize,
                                         .Sprite = energy});
  prompt.Add(_use.Actions.StaticArrow,
             {.TargetTransform = overlay.ForegroundLocation(),
              .SpriteKey = TutorialArrowKey::GetArrowSpriteKey(TutorialArrowKey::StraightArrowKey),
              .LeadsFromLabel = true});
  prompt.AddButton(_use.Actions.ScreenButton, {overlay.Owner()});
  co_await prompt.Initialize(token);
  co_await prompt.Show(token);
  co_await prompt.WaitForTap(token);
  // Cleared after the tap but before the prompt is taken down, so trouble while it is removed
  // doesn't bring the lesson back.
  _use.Lesson.Finish(&TournamentProperties::RemainingCardTutorialRequired);
  co_await prompt.Kill();
}

}  // namespace Common::Tutorial
