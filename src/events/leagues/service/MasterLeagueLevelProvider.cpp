#include "events/leagues/service/MasterLeagueLevelProvider.h"

#include "base/Utf8.h"
#include "events/leagues/service/LeagueRecords.h"

namespace Features::MasterLeagues {

using LevelNumber = Common::MainMapLevelNumber;

std::int32_t GetSeedOfRun(std::string_view runId) {
  std::uint32_t lanes[] = {5381, 5381};  // the units of UTF-16 go into them in turn
  int lane = 0;
  auto add = [&](std::uint32_t unit) {
    lanes[lane] = (lanes[lane] * 33) ^ unit;
    lane = 1 - lane;
  };
  while (!runId.empty()) {
    constexpr char32_t kFirstPair = 0x10000;
    char32_t character = TakeCodePoint(runId);
    if (character >= kFirstPair) add(0xD800 + ((character - kFirstPair) >> 10));
    add(character >= kFirstPair ? 0xDC00 + ((character - kFirstPair) & 0x3FF) : character);
  }
  return std::int32_t(lanes[0] + lanes[1] * 1566083941u);
}

MasterLeagueLevelProvider::MasterLeagueLevelProvider(Needs needs) : _use(std::move(needs)) {
  _playerChanged = _use.Player->Happened.Subscribe([this] { ResetPlayedLevels(); });
}

void MasterLeagueLevelProvider::ResetPlayedLevels() {
  _seedCount = 0;
  _hasLevelWon = false;
}

/// Each round draws one more level; one that would come twice in a row is drawn again.
bool MasterLeagueLevelProvider::TrySelectRandomLevelWithSeed(const MasterLeaguesData& data, Ref<IRandom>& source,
                                                             const Draw& draw) {
  constexpr int kSafetyCount = 1000;
  if (std::exchange(_runId, data.Run->RunId) != data.Run->RunId) _seedCount = 0;
  if (_seedCount == 0) {
    source = _use.Seeded->Create(GetSeedOfRun(data.Run->RunId));
    _previousLevelIndex = -1;
  }
  int left = kSafetyCount;
  while (_seedCount <= data.Round) {
    auto before = _previousLevelIndex;
    do {
      if (--left < 1) return false;
      _previousLevelIndex = draw();
    } while (_previousLevelIndex == before);
    ++_seedCount;
  }
  return true;
}

LevelNumber MasterLeagueLevelProvider::GetLevelOfRound() {
  return GetRandomLeagueLevel(
      Common::GetLatestCompletedLevel(*_use.Progress.Crops->Get(), *_use.Progress.Player->Get()).Index());
}

LevelNumber MasterLeagueLevelProvider::GetRandomLeagueLevel(std::int32_t maxLevelIndex) {
  auto data = _use.Leagues->GetLeagueData(ContestTag::MastersLeague);
  maxLevelIndex = std::max(maxLevelIndex, 1);
  auto drawSeeded = [&] { return _seeded->Next(0, maxLevelIndex); };
  if (data->IsActive() && TrySelectRandomLevelWithSeed(*data, _seeded, drawSeeded)) {
    return LevelNumber(_previousLevelIndex + 1);
  }
  return LevelNumber(_use.Random->Next(0, maxLevelIndex) + 1);
}

LevelNumber MasterLeagueLevelProvider::GetRandomLevelFromLoadedMaps(Common::MapIndex lastMap) {
  auto data = _use.Leagues->GetLeagueData(ContestTag::MastersLeague);
  auto& player = *_use.Progress.Player->Get();
  auto& crops = *_use.Progress.Crops->Get();
  auto indexOf = [&](int crop, int level) {
    return Common::GetLevelNumber(player, Common::CropLevelIndex(crop, level)).Index();
  };
  int lastCropOfFirstMap = Common::GetEndCropIndexFromAssets(Common::MapIndex(0));
  auto playedThere = Common::TryGetPlayerCropProperty(crops, Common::CropLevelIndex(lastCropOfFirstMap, 0));
  int firstMapEnd = indexOf(lastCropOfFirstMap, playedThere ? int(playedThere->LevelsPlayed.size()) - 1 : 0);
  int lastMapStart = indexOf(Common::GetStartCropIndex(lastMap), 0);
  int completed = Common::GetLatestCompletedLevel(crops, player).Index();

  auto drawFrom = [&](IRandom& random) {
    int drawn = random.Next(0, std::max(firstMapEnd - lastMapStart + completed, 1));
    return drawn > firstMapEnd ? drawn + lastMapStart - firstMapEnd : drawn;
  };
  _seedCount = 0;
  if (data->IsActive() && TrySelectRandomLevelWithSeed(*data, _restricted, [&] { return drawFrom(*_restricted); })) {
    return LevelNumber(_previousLevelIndex + 1);
  }
  return LevelNumber(drawFrom(_restricted ? *_restricted : *_use.Random) + 1);
}

void MasterLeagueLevelProvider::ReportLeagueLevelWon(int numStars) {
  _hasLevelWon = true;
  Update(*_use.Progress.Player, [&](Common::IUnmappedPlayerDataPart& player) {
    Ensure(player.ClubMember).LeagueScore += numStars;
    auto& info = Ensure(player.LeagueInfo);
    ++info.Round;
    info.FirstStartPerLeague = true;
  });
}

void MasterLeagueLevelProvider::ReportLeagueLevelLose() {
  Update(*_use.Progress.Player,
         [](Common::IUnmappedPlayerDataPart& player) { Ensure(player.LeagueInfo).FirstStartPerLeague = false; });
}

}  // namespace Features::MasterLeagues
