/*
 * Shows the dice quest's energy during a level by flying an item from each played card to a meter,
 * which adds the amount on landing. One system loads the meter, publishes it on the play field in
 * Initialize and takes it off in TearDown. The others look it up there and leave the meter alone
 * while it is absent, so they depend on that Initialize having run first.
 */
#include "playfield/hooks/dice/EnergyViewSystems.h"

#include "common/player/records/MiniGameRecords.h"
#include "ecs/components/CardViews.h"
#include "ecs/components/LevelViews.h"
#include "ecs/components/MetaFeatures.h"
#include "playfield/presentation/PlayPart.h"
#include "playfield/requests/PlayfieldRequests.h"
#include "playfield/views/cards/CardView.h"

using M = PlayFieldMatcher;

namespace Features::Playfield::DiceQuest::View {

// The needs come by reference into a coroutine, so they must outlive the load. Callers pass their
// own _use and await the result.
template <class Needs>
static Task<Ref<LevelSound>> LoadSound(const Needs& needs, const char* config, CancellationToken token) {
  auto sound = std::make_shared<LevelSound>(needs.Sounds.Create(), needs.Audio, config, config);
  co_await sound->Load(std::move(token));
  co_return sound;
}

// The accumulating system adds the request first and removes the energy after, so a card enters
// this group only when its energy has been accounted for.
CreateDiceQuestEnergyCardViewSystem::CreateDiceQuestEnergyCardViewSystem(Needs needs)
    : _use(std::move(needs)),
      _played(_use.PlayField->GetGroup(M::AllOf(M::RequestDiceQuestEffectEnergyView).NoneOf(M::DiceQuestEnergy))) {}

Task<> CreateDiceQuestEnergyCardViewSystem::OnInitialize(CancellationToken token) {
  return PlayPart(Load(token), token);
}

// The order matters to Fly: _land is set last, so its test for _land covers _jump as well.
Task<> CreateDiceQuestEnergyCardViewSystem::Load(CancellationToken token) {
  _energy = co_await Assets().LoadAsync<Views::AddDiceQuestEnergyEffectsView>("DiceQuestEnergyItem", token);
  _jump = co_await LoadSound(_use, "SFX_Unique_energy_accumilation_jump_AudioConfig", token);
  _land = co_await LoadSound(_use, "SFX_Unique_energy_accumilation_land_AudioConfig", token);
  Resources().Attach(_jump);
  Resources().Attach(_land);
}

void CreateDiceQuestEnergyCardViewSystem::Execute() {
  if (_played.IsEmpty()) return;
  // Removing the request takes the card out of _played, so the group can't be walked directly.
  std::vector<PlayFieldEntity*> cards;
  for (auto& card : _played) cards.push_back(&card);
  for (auto* card : cards) {
    int energy = card->requestDiceQuestEffectEnergyView().EnergyCount;
    // Removed even if the card has no view; otherwise the same request would be met again at the
    // next Execute.
    card->RemoveRequestDiceQuestEffectEnergyView();
    // Nobody waits for the flight, so several cards can fly at once. The position is read now and
    // the card isn't needed later.
    if (card->hasCardView()) Fly(energy, card->cardView().View->Owner().WorldPosition()).Forget();
  }
  _use.PlayField->isRequestDiceQuestEnergyTutorial(true);
}

Task<> CreateDiceQuestEnergyCardViewSystem::Fly(int energy, Engine::vec3 from) {
  if (!_use.PlayField->hasDiceQuestEnergyBarView() || !_energy || !_land) co_return;
  auto token = DisposeCancellation();
  auto meter = _use.PlayField->diceQuestEnergyBarView().Value;
  Engine::Link<Views::AddDiceQuestEnergyEffectsView> item =
      _use.Canvas->Create(_energy, _use.Canvas->LocationViewTransform());
  item->Owner().SetWorldPosition(from);
  item->SetCount(energy);
  // The meter learns the duration before the flight but gets the amount after it. Only the display
  // lags: the energy was credited when the card was played.
  meter->StartMovingEnergy(item->MovementDuration());
  _jump->Play(token);
  co_await item->MoveAnimationAsync(meter->EnergyFlyingStopPosition().WorldPosition(), token);
  _land->Play(token);
  meter->AddEnergy(energy);
  item->Owner().Destroy();
}

InitializeDiceQuestEnergyBarViewSystem::InitializeDiceQuestEnergyBarViewSystem(Needs needs)
    : _use(std::move(needs)), _undealt(_use.PlayField->GetGroup(M::RequireCardUnfoldAnimation)) {}

Task<> InitializeDiceQuestEnergyBarViewSystem::OnInitialize(CancellationToken token) {
  return PlayPart(Load(token), token);
}

Task<> InitializeDiceQuestEnergyBarViewSystem::Load(CancellationToken token) {
  // Among the other meters, with which it fades at the end.
  auto meter = co_await OpenView<Views::DiceQuestEnergyMeterView>("EnergyMeterInGame",
                                                                  _use.Canvas->MenuButtonView().Parent(), token);
  _meter = *meter;
  _filled = co_await LoadSound(_use, "SFX_Unique_bar_fill_AudioConfig", token);
  Resources().Attach(_filled);
}

void InitializeDiceQuestEnergyBarViewSystem::Initialize() {
  auto config = _use.Data->EventConfig();
  // Without a meter or a configuration nothing is published, and the other systems then find no
  // meter to drive.
  if (!_meter || !config) return;
  auto dice = _use.Player->Get()->DiceQuestPlayerData;
  // The sound is looked up when the bar fills, so a meter whose sound is missing fills silently.
  Listen(_meter->BarFilled, [this] {
    if (_filled) _filled->Play(DisposeCancellation());
  });
  _meter->SetBarData(config->BarSize, config->DicePerBar);
  _meter->SetEnergy(dice ? dice->Energy : 0);
  _use.PlayField->ReplaceDiceQuestEnergyBarView(_meter);
}

// Waits until no card still needs its unfold animation, then shows the dice once. If the finish
// has already been requested, they stay unshown.
void InitializeDiceQuestEnergyBarViewSystem::Execute() {
  if (_wasShown || !_meter || !_undealt.IsEmpty() || _use.PlayField->isRequestFinish()) return;
  _wasShown = true;
  _meter->ShowDice();
}

void InitializeDiceQuestEnergyBarViewSystem::TearDown() {
  if (_use.PlayField->hasDiceQuestEnergyBarView()) _use.PlayField->RemoveDiceQuestEnergyBarView();
}

// Reads the balance once, at the start; dice won later in the level don't pass through here.
void UpdateDiceCountViewSystem::Initialize() {
  if (_playField->hasDiceQuestEnergyBarView()) {
    _playField->diceQuestEnergyBarView().Value->UpdateDice(_data->UserProgress().DiceBalance);
  }
}

bool HideDiceQuestViewSystem::HandleEvent(const ControllerEvent& event) {
  if (event.As<Common::PlayfieldFadeStartEvent>() && _playField->hasDiceQuestEnergyBarView()) {
    _playField->diceQuestEnergyBarView().Value->HideDice();
  }
  return false;
}

}  // namespace Features::Playfield::DiceQuest::View
