/*
 * Decides for each kind of entity whether a coming change belongs in the undo step, and records
 * the state before it. The members share one event, and a Record returns early unless the entity
 * fits, so one request can lead to records from several members. Marks such as RequestPlayCard may
 * already be on the card by then, so members correct the snapshot: they clear what would replay
 * the move, and set UndoMove or UndoToStack to pick the flight. Order matters where one member
 * changes a snapshot that another has made.
 */
#include "playfield/boosters/undo/UndoMembers.h"

#include "common/rewards/Transactions.h"
#include "ecs/components/Boosters.h"
#include "ecs/components/CardViews.h"
#include "ecs/components/Cards.h"
#include "playfield/boosters/undo/PlayfieldUndoExtension.h"

using M = PlayFieldMatcher;

namespace Features::Playfield {
using namespace Extensions::PlayfieldUndoExtension;

namespace Undo::AddUndoStep {

void UndoMember::Initialize() {
  // The handler keeps a bare this, so TearDown has to dispose the subscription before the member
  // is destroyed.
  _requested = _use.Requests->Raised.Subscribe([this](PlayFieldEntity& entity) { Record(entity); });
}
bool UndoMember::IsMove(const PlayFieldEntity& entity) const {
  return !entity.isApplyUndoAction() && !World().hasPlayFieldUnfold();
}

/// The card lies on the board again, and does not go on playing itself.
static void PutOnBoard(PlayFieldEntity& snapshot) {
  snapshot.isHiddenCard(false);
  snapshot.isRequestAutoplayCard(false);
  snapshot.isPresentVisuallyOnPlayfield(true);
}
/// The card flies to its place on the board, not to where its view is: one that plays itself may be in motion. The
/// corner wild card has no such place, and its flight finds the holder.
static void FlyBack(const PlayFieldEntity& card, PlayFieldEntity& snapshot) {
  if (!card.hasCardView()) return;
  snapshot.ReplaceUndoMove(glm::vec3(card.hasCardPosition() ? card.cardPosition().Position : glm::vec2(0), 0));
}
static void RecordTrayCard(PlayFieldContext& playField) {
  // The present tray card gets a record of this one mark, not of its whole state. An empty tray
  // adds no record.
  if (auto* tray = playField.trayCardEntity()) CreateUndoComponent(playField, *tray, M::TrayCard);
}
static PlayFieldEntity& RecordDraw(PlayFieldContext& playField, PlayFieldEntity& card) {
  auto& snapshot = CreateUndoStep(playField, card);
  RecordTrayCard(playField);
  snapshot.isUndoToStack(true);
  // MoveToStackUndoSystem switches this on again halfway through the flight.
  snapshot.isStackLayout(false);
  return snapshot;
}

void SetUndoStepToPlayedCardSystem::Record(PlayFieldEntity& card) {
  // Add-N cards and cards played by the windmill have members of their own, which prepare their
  // snapshots differently.
  if (!IsMove(card) || card.isHiddenCard() || card.hasAddNCard() || card.isPlayedByWindmillCard()) return;
  bool isChosen = card.isRequestPlayCard() && card.isAvailableToPlay();
  bool isPulled = card.isRequestAutoplayCard() && card.hasConnectedCardId();
  if (!isChosen && !isPulled && !card.isCornerWildCard()) return;
  auto& snapshot = CreateUndoStep(World(), card);
  RecordTrayCard(World());
  FlyBack(card, snapshot);
  PutOnBoard(snapshot);
  snapshot.isRopesWaitingCard(false);
}

void SetUndoStepToGoldenGladeSystem::Record(PlayFieldEntity& entity) {
  if (!entity.isApplyUndoAction() && entity.hasGoldenGladeChallengeProgressIndex()) CreateUndoStep(World(), entity);
}

void SetUndoStepToStackCardSystem::Record(PlayFieldEntity& card) {
  if (!IsMove(card) || !card.hasStackCard() || card.isHiddenCard() || card.isWindmillCard() || card.isTrayCard())
    return;
  RecordDraw(World(), card);
}

void SetUndoStepToPlayedByWindmillCardSystem::Record(PlayFieldEntity& card) {
  if (card.isApplyUndoAction() || !card.isRequestPlayCard() || !card.isPlayedByWindmillCard()) return;
  auto& snapshot = CreateUndoStep(World(), card);
  FlyBack(card, snapshot);
  PutOnBoard(snapshot);
  snapshot.isRequestPlayCard(false);
  snapshot.isPlayedByWindmillCard(false);
  // The flight back then starts from a y angle of 0, whichever way the view was turned when the
  // card left.
  snapshot.isUndoFromOutside(true);
}

void SetUndoStepToWindmillStackCardSystem::Record(PlayFieldEntity& card) {
  if (card.isApplyUndoAction() || card.isHiddenCard() || !card.isWindmillCard() || !card.hasExtraStackCard()) return;
  RecordDraw(World(), card).isVisibleCardView(true);
}

void SetUndoStepToAddNCardSystem::Record(PlayFieldEntity& card) {
  if (!IsMove(card) || !card.isRequestPlayCard() || !card.hasAddNCard()) return;
  // FlyBack is not called: SetUndoStepToAddNCardVisualSystem gives this snapshot its place, and so
  // has to run later.
  auto& snapshot = CreateUndoStep(World(), card);
  PutOnBoard(snapshot);
  snapshot.isAddNCardQueueElementView(false);
}

void SetUndoStepToStreakCardSystem::Record(PlayFieldEntity& entity) {
  if (IsMove(entity) && !entity.isHiddenCard() && entity.hasStreakCardReward()) CreateUndoStep(World(), entity);
}

void SetUndoStepToExtraStackCardSystem::Record(PlayFieldEntity& card) {
  if (!IsMove(card) || !card.isHiddenCard() || !card.hasExtraStackCard()) return;
  // The card is recorded while it is still hidden, so an undo hides it again;
  // DisableCardViewAfterUndoMoveSystem then ends the visibility given here.
  CreateUndoStep(World(), card).isVisibleCardView(true);  // until it has flown back
}

void SetUndoComponentToBombCountDownSystem::Record(PlayFieldEntity& card) {
  bool isTicking = card.isPlayfieldCard() && card.isOpened() && !card.hasPlayedCard() && !card.isUnplayableCard();
  // The Bomb component alone is recorded, so this record leaves the rest of a ticking card as it
  // is.
  if (card.hasBomb() && isTicking && !World().hasPlayFieldUnfold()) CreateUndoComponent(World(), card, M::Bomb);
}

void SetUndoStepToBlockCardSystem::Record(PlayFieldEntity& card) {
  if (!IsMove(card) || !card.isBlockCard() || !card.hasLeftBlockCardSteps()) return;
  CreateUndoStep(World(), card).isPresentVisuallyOnPlayfield(true);
}

void SetUndoComponentBonesCollectedCountSystem::Record(PlayFieldEntity& entity) {
  if (!entity.hasBonesCollectedCount() || World().hasPlayFieldUnfold()) return;
  CreateUndoComponent(World(), entity, M::BonesCollectedCount);
}

void SetUndoStepToWildCardToTrayToCornerSystem::Record(PlayFieldEntity& card) {
  bool isOnItsWay = card.isWildCard() && card.isWildCardToTrayToCornerQueueElementView() && card.isRequestPlayCard();
  if (!IsMove(card) || !isOnItsWay) return;
  CreateUndoReward(World(), card, std::make_shared<Common::RewardWithAmount>(Common::RewardSkuId::FreeWild, 1));
  auto& snapshot = CreateUndoStep(World(), card);
  FlyBack(card, snapshot);
  PutOnBoard(snapshot);
  snapshot.isWildCardToTrayToCornerQueueElementView(false);
}

void SetUndoStepToHelpingHandSystem::Record(PlayFieldEntity& card) {
  if (!IsMove(card) || !card.isTrayCard() || card.isIgnoreHelpingHand() || !card.hasClassicCard()) return;
  auto* snapshot = FindSnapshot(World(), card);
  // The existing snapshot is changed and no record is made, so the draw must have been recorded
  // before. A card drawn as a 5 and turned into a 9 goes back to the stack as a 9.
  if (snapshot && snapshot->hasClassicCard()) snapshot->classicCard() = card.classicCard();
}

void SetUndoStepToCodeBreakerSystem::Record(PlayFieldEntity& entity) {
  if (IsMove(entity) && entity.hasCodeBreaker()) CreateUndoStep(World(), entity);
}

void SetUndoStepToFrogSystem::Record(PlayFieldEntity& entity) {
  if (IsMove(entity) && entity.isFrog()) CreateUndoStep(World(), entity);
}

void SetUndoStepToLilyCardSystem::Record(PlayFieldEntity& card) {
  if (!IsMove(card) || !card.isLily() || card.isRequestPlayCard()) return;
  // Each flag gets its own record in the same step. One that is off is recorded as off, so an undo
  // clears it if the move set it.
  for (auto flag : {M::BlockCard, M::FrogSittingOnCard, M::Lily}) CreateUndoComponent(World(), card, flag);
}

// Both groups below start from this, so the second is a part of the first and their counts can be
// compared.
static constexpr auto kOpenInPlay =
    M::AllOf(M::Opened).NoneOf(M::PlayedCard, M::HiddenCard, M::UnplayableCard, M::BlockCard);

SetUndoStepToWildAutoReflectionSystem::SetUndoStepToWildAutoReflectionSystem(Ref<PlayFieldContext> playField)
    : ReactiveEcsSystemController(playField, {M::AllOf(M::WildCard, M::PlayedCard).Added()}),
      _playField(playField),
      _open(playField->GetGroup(kOpenInPlay)),
      _openReflections(playField->GetGroup(kOpenInPlay.AllOf(M::CardView, M::ReflectionCard))) {}

void SetUndoStepToWildAutoReflectionSystem::Execute(EntitySpan<PlayFieldEntity>) {
  // The reflections join a step that has begun and do not open one. With 3 open cards of which 2
  // are reflections nothing is recorded; with 3 of 3 all are.
  if (!_playField->isNextUndoStepAdded() || _open.Count() != _openReflections.Count()) return;
  for (auto& card : _openReflections) CreateUndoStep(*_playField, card);
}

}  // namespace Undo::AddUndoStep

void Mouse::SetUndoStepToCheeseCardSystem::Record(PlayFieldEntity& card) {
  if (IsMove(card) && card.isCheese() && card.hasUnblockStep()) CreateUndoStep(World(), card);
}

}  // namespace Features::Playfield
