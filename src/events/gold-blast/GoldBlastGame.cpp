/*
 * Runs the rules of the mine game without any view. PrepareGame must come first, as the game reads
 * the configuration and the progress from the record without checking for them. Advance then moves
 * the clock and reports which moles come and go, Hit takes one out, and Store writes the progress
 * back for the next PrepareGame.
 */
#include "events/gold-blast/GoldBlastGame.h"

#include "base/Guid.h"

namespace Features::GoldBlast {

using namespace Common;

Ref<GoldBlastGameConfig> MakeGameConfig() {
  constexpr int kMoleDuration = 2000;
  using enum MoleStoneType;
  // Keep the rows ordered by Second: Advance stops at the first mole that isn't due.
  struct {
    int Second, Hole;
    MoleStoneType Stone;
  } constexpr kMoles[] = {{1, 1, BRONZE}, {3, 2, GOLD}, {4, 3, BRONZE}, {5, 4, SILVER},
                          {6, 5, BRONZE}, {9, 6, GOLD}, {10, 7, GOLD}};
  auto config = std::make_shared<GoldBlastGameConfig>();
  config->Id = NewGuid();
  config->Holes = 9;
  config->Duration = 30'000;
  config->SeedPrize = 1000;
  for (auto [energy, prize] : {std::pair(10, 100), {20, 200}, {30, 200}}) {
    auto& milestone = config->Milestones.emplace_back();
    milestone.Energy = energy;
    milestone.Prize = prize;
  }
  for (auto stone : {BRONZE, SILVER, GOLD}) {
    auto& data = config->Stones.emplace_back();
    data.Type = stone;
    // Built from the enum's number: a stone numbered 2 gets strength 3 and energy 30.
    data.Strength = int(stone) + 1;
    data.Energy = 10 * data.Strength;
  }
  for (auto& [second, hole, stone] : kMoles) {
    auto& mole = config->Moles.emplace_back();
    mole.Time = second * 1000;
    mole.Hole = hole;
    mole.Duration = kMoleDuration;
    mole.Type = stone;
  }
  return config;
}

void PrepareGame(GoldBlastData& record) {
  if (!record.CurrentGameData) record.CurrentGameData = std::make_shared<GoldBlastCurrentGameData>();
  // A stored time of 0 means that no game is under way, so a new record and configuration are
  // made. Above 0, both stay as they are.
  if (record.CurrentGameData->CurrentGameTimeInMilliseconds > 0 && record.GoldBlastGameConfig) return;
  record.CurrentGameData = std::make_shared<GoldBlastCurrentGameData>();
  record.GoldBlastGameConfig = MakeGameConfig();
}

// Only the time is restored here. The first Advance, even by 0 seconds, goes through the moles
// from the start and finds those that are out.
GoldBlastGame::GoldBlastGame(Ref<GoldBlastData> record)
    : _record(std::move(record)), _time(_record->CurrentGameData->CurrentGameTimeInMilliseconds) {}

GoldBlastGame::Changes GoldBlastGame::Advance(double seconds) {
  Changes changes;
  auto& moles = _record->GoldBlastGameConfig->Moles;
  _time += seconds * 1000;
  std::erase_if(_out, [&](size_t mole) {
    // Strictly before: a mole that ends at 3000 is still out at 3000.
    bool isOver = moles[mole].EndTime() < _time;
    if (isOver) changes.Gone.push_back(moles[mole]);
    return isOver;
  });
  auto& beaten = _record->CurrentGameData->BeatenMolesId;
  for (; _next < moles.size() && moles[_next].Time <= _time; ++_next) {
    // Beaten moles are kept by their index in the configuration, so its order mustn't change while
    // a game is stored.
    bool wasBeaten = std::ranges::find(beaten, int(_next)) != beaten.end();
    if (wasBeaten || moles[_next].EndTime() < _time) continue;  // gone before the pause
    _out.push_back(_next);
    changes.Come.push_back(moles[_next]);
  }
  return changes;
}

int GoldBlastGame::SecondsLeft() const {
  // Rounded up, and never below 0: with 25,500 ms left it gives 26.
  return std::max(0, int(std::ceil((_record->GoldBlastGameConfig->Duration - _time) / 1000)));
}

bool GoldBlastGame::Hit(int hole) {
  auto& moles = _record->GoldBlastGameConfig->Moles;
  auto found = std::ranges::find(_out, hole, [&](size_t mole) { return moles[mole].Hole; });
  if (found == _out.end()) return false;
  _record->CurrentGameData->BeatenMolesId.push_back(int(*found));
  _out.erase(found);
  return true;
}

void GoldBlastGame::Store() const {
  auto& game = *_record->CurrentGameData;
  bool isOver = _time >= _record->GoldBlastGameConfig->Duration;
  game.CurrentGameTimeInMilliseconds = isOver ? 0 : int(_time);
  if (isOver) game.BeatenMolesId.clear();
}

}  // namespace Features::GoldBlast
