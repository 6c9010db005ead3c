/*
 * Turns prizes and rewards won from the animals into analytics events. The mouse system waits for
 * a prize component in the world, reports its value and removes it again. The reporter for the dog
 * is called from outside, after a win or with the answer to a question, and translates the list of
 * rewards into one numeric field per type. Both of its events share the helper that does this, but
 * each has its own table of field names.
 */
#include "playfield/finish/report/AnimalEvents.h"

#include "common/analytics/EventExtensions.h"
#include "common/analytics/EventFields.h"
#include "common/player/queries/LevelNumbers.h"
#include "ecs/components/Statistics.h"

namespace Features::Playfield::Events {
namespace Field = Common::BonusEventFields;
using Common::RewardType;

void Bonus::MouseEventSystem::Initialize() {
  _paid = _use.PlayField->GetGroup(PlayFieldMatcher::MouseRewardReceived).OnAdded([this](PlayFieldEntity& prize) {
    auto event = Common::AddBonusDataEvent(_use.EventFactory->Create("bonus"), _use.Online->IsOnline(), "mouse");
    // The value has to be read before the component is removed, as the prize is passed by
    // reference. The removal lets the next prize count as added again, so that it is reported too.
    _use.Stream->SendAsync(std::move(event).With(Field::Credits, prize.mouseRewardReceived().Value));
    _use.PlayField->RemoveMouseRewardReceived();
  });
}

// Writes a field for each listed type, also for one that the results lack: a list with only UNDO
// at 2 gives 2 for undo and 0 for the others. The count comes from the first entry of a type.
static void AddRewardCounts(EventStream::Event& event, const ResultBoneRewards& results,
                            std::initializer_list<std::pair<const char*, RewardType>> fields) {
  for (auto [field, type] : fields) {
    auto result = std::ranges::find(results, type, &Data::SamsTreat::ResultBoneReward::Type);
    event.With(field, result == results.end() ? 0 : result->RewardsCount);
  }
}

void SamsTreatReporter::OnLevelWon(const FinishPlayfieldEvent& finish) {
  // The list may be absent or empty, and then no event is sent at all, rather than one full of
  // zeros.
  if (!finish.ResultBoneRewards || finish.ResultBoneRewards->empty()) return;
  using enum RewardType;
  auto event = Common::AddBonusDataEvent(_use.EventFactory->Create("bonus"), _use.Online->IsOnline(), "zav_bonus");
  // RewardsCount is the number of entries in the list, not the sum of their counts: entries of 2
  // and 3 give 2.
  event.With(Common::PlayerDataEventFields::Level, Common::GetCurrentLevel(*_use.Player->Get()).Number())
      .With(Field::RewardsCount, int(finish.ResultBoneRewards->size()));
  AddRewardCounts(event, *finish.ResultBoneRewards,
                  {{Field::CreditsCollected, COINS},
                   {Field::UndoCollected, UNDO},
                   {Field::WildsCollected, WILD},
                   {Field::Plus5Collected, PLUS_5},
                   {Field::FreeRoundsCollected, FREE_LVL},
                   {Field::RemoveFirstCardCollected, BOOSTER_WINDMILL},
                   {Field::Remove3CardsCollected, BOOSTER_REMOVE_CARDS},
                   {Field::Wilds3Collected, BOOSTER_WILD_DROP},
                   {Field::RemoveCodeBreakerCollected, BOOSTER_REMOVE_CODEBREAKER},
                   {Field::RemoveSuicideCollected, BOOSTER_REMOVE_BOMB},
                   {Field::RemoveValueChangerCollected, BOOSTER_REMOVE_VALUE_CHANGER}});
  // Has to stay ahead of the sending, which adds the identifiers and moves the event away.
  if (_use.SupportLog) _use.SupportLog->Log(event.Name, event, false);  // the log's copy names no device
  _use.Analytics->SendAuthorized(
      Common::AddPlayerIdentifiersData(std::move(event), _use.Time->GetCurrentTime(), _use.Device->Get()->UUID,
                                       _use.Attribution ? _use.Attribution->AppsflyerId : ""),
      false);
}

void SamsTreatReporter::SendQuitAnswer(bool isQuit, const ResultBoneRewards& results) {
  using enum RewardType;
  // The answer travels as a number: 1 for quitting, 0 for staying.
  auto event =
      _use.EventFactory->Create("click_are_sure_zav_n_bones").With(Common::CommonEventsFields::Type, int(isQuit));
  AddRewardCounts(event, results,
                  {{Field::FreeWild, WILD},
                   {Field::FreePlus5, PLUS_5},
                   {Field::FreeUndo, UNDO},
                   {Field::FreeRound, FREE_LVL},
                   {Field::RemoveCards, BOOSTER_REMOVE_CARDS},
                   {Field::ClearPlayables, BOOSTER_WINDMILL},
                   {Field::WildDrop, BOOSTER_WILD_DROP},
                   {Field::RemoveValueChangers, BOOSTER_REMOVE_VALUE_CHANGER},
                   {Field::RemoveCodeBreakers, BOOSTER_REMOVE_CODEBREAKER},
                   {Field::RemoveBombs, BOOSTER_REMOVE_BOMB}});
  _use.Analytics->SendAuthorized(std::move(event));
}

}  // namespace Features::Playfield::Events
