#pragma once
#include "common/finance/FinanceProcessor.h"
#include "common/player/records/UnsyncedData.h"
#include "common/player/repositories/SaveNotifier.h"
#include "tests/LevelPlayer.h"

using LocalServices::Fault;

inline constexpr auto kSyncStart = "brm-sync-service/public/v1/legacy/startSession";
inline constexpr auto kSyncRecord = "brm-sync-service/public/v3/legacy/playerData";

/// The whole game, for stories of the player's account.
struct AccountPlayer : LevelPlayer {
  using LevelPlayer::LevelPlayer;

  UnsyncedData& Device() const { return *Resolve<IRepository<UnsyncedData>>()->Get(); }
  int LatestLevel() const { return GetLatestLevel(Player(), Player()).Number(); }
  int Calls(std::string_view part) { return Services.Noted().CountCalls(part); }
  int Uploads() { return Calls(std::string("POST ") + kSyncRecord); }

  void Save() {
    Resolve<IRequestSaveNotifier>()->RequestSave();
    Play(1);
  }
  void Earn(int credits) {
    Ref<IReward> reward = std::make_shared<RewardWithAmount>(RewardSkuId::Credits, credits);
    Resolve<IFinanceProcessor>()->Process(reward, SkuChangeSource::Cheats);
    Save();
  }
  /// Waits until the player is on the map, logged in and saved.
  void Settle() {
    WaitForMap();
    Play(1);
    Save();
  }
  /// Leads from the idle map of a guest to the choice of the pretend account.
  void SignInWithFacebook(const char* name) {
    Tap("SocialButtons/_facebookButton");
    if (Device().IsFirstFacebookConnection) Press("Connect");
    Press(name);
  }
  void AwaitButton(const char* label) {
    PlayUntil(label, [&] { return FindButton(label); });
    Play(1);
  }
};

/// Plays on one device of several that share the services' store.
struct DeviceOfPlayer {
  LocalServices::Options Options(int level = 0) const { return {.Services = Services.Path.string(), .Level = level}; }
  const TestFolder& Services;
  TestFolder Data = {};
};

/// What is on the disk now is all that a game killed now would leave.
inline void CopyAsKilled(const TestFolder& from, const TestFolder& to) {
  Workers::WaitUntilIdle();
  std::filesystem::copy(from.Path, to.Path, std::filesystem::copy_options::recursive);
}
