// Seconds: 70
#include <doctest/doctest.h>
#include <signal.h>
#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>

#include <filesystem>

#include "base/Random.h"
#include "base/TestFolder.h"
#include "common/player/queries/SetToLevel.h"
#include "common/player/storage/DataStores.h"

using namespace Common;

namespace {
constexpr const char* kKey = "PlayerData";

// Each call makes a store with nothing in memory, so the parent sees what the killed child left in
// the folder.
Ref<IDataProvider> OpenStore(const std::string& folder) {
  return std::make_shared<SaveStore>(std::make_shared<FilePersistentStorage>(folder), std::make_shared<BrmEncoder>());
}

// Every number in the record tells which save it belongs to.
void SetNumber(PlayerData& player, std::int64_t number) {
  player.Credits = number;
  for (auto& crop : player.CropsPlayed) {
    for (auto& level : crop->LevelsPlayed) level->HighScore = number;
  }
}
// A record mixed from two saves gives itself away, for example by Credits of 5 beside a HighScore
// of 4.
bool IsWhole(const PlayerData& player) {
  return std::ranges::all_of(player.CropsPlayed, [&](auto& crop) {
    return std::ranges::all_of(crop->LevelsPlayed, [&](auto& level) { return level->HighScore == player.Credits; });
  });
}

[[noreturn]] void SaveForEver(const std::string& folder, PlayerData& player, std::atomic<std::int64_t>& confirmed) {
  auto store = OpenStore(folder);
  while (true) {
    SetNumber(player, player.Credits + 1);
    store->Set(kKey, player);
    // Set comes first, so the number never runs ahead of a save that has returned. A kill between
    // the two lines leaves the file one ahead.
    confirmed = player.Credits;
  }
}
}  // namespace

TEST_CASE("a process killed at any moment has lost nothing that was saved") {
  TestFolder inMemory("/dev/shm");  // for more saves in the time
  auto folder = inMemory.Path.string();
  // A shared mapping stays common to both processes after fork; an ordinary variable would be
  // copied, and the parent would never see the child's count.
  void* shared =
      mmap(nullptr, sizeof(std::atomic<std::int64_t>), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
  REQUIRE(shared != MAP_FAILED);
  auto& confirmed = *new (shared) std::atomic<std::int64_t>(0);
  Random random;

  PlayerData player;
  SetProgressToLevel(player, player, MainMapLevelNumber(60), 3);
  SetNumber(player, 0);
  // Gives the first child a whole record to replace.
  OpenStore(folder)->Set(kKey, player);

  for (int kill = 0; kill < 320; ++kill) {
    pid_t child = fork();
    REQUIRE(child >= 0);
    // The child never comes back from this call, so it can't run on into the parent's part of the
    // loop.
    if (child == 0) SaveForEver(folder, player, confirmed);
    while (confirmed == player.Credits) usleep(100);  // a new process is slow at first
    // Up to 8 ms after the child's first confirmed save, so that the kill hits a different stage
    // of saving each time.
    usleep(useconds_t(random.Next(0, 8'000)));
    ::kill(child, SIGKILL);
    // Once this returns the child is gone and can't write while the folder is read.
    waitpid(child, nullptr, 0);

    auto found = OpenStore(folder)->Get<PlayerData>(kKey);
    REQUIRE(found);
    REQUIRE(IsWhole(*found));
    // With 41 confirmed, finding 42 is fine, as the kill may have come before the confirmation;
    // finding 40 would be a lost save.
    REQUIRE(found->Credits >= confirmed);
    player = std::move(*found);
    // Both numbers must be equal again, as the wait for the next child ends when they differ.
    confirmed = player.Credits;
  }
  CHECK(GetLatestLevel(player, player).Number() == 60);
  MESSAGE("killed 320 times during ", player.Credits, " saves");
  CHECK(player.Credits > 0);
  munmap(shared, sizeof confirmed);
}
