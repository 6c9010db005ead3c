#include <doctest/doctest.h>

#include "base/LogCapture.h"
#include "common/player/PlayerFixture.h"
#include "common/player/defaults/DefaultPlayerDataPurifier.h"
#include "common/player/queries/CropQueries.h"
#include "common/player/records/VideoAdRecords.h"
#include "common/player/repositories/DeviceRepositories.h"
#include "common/player/repositories/FeatureRepositories.h"
#include "common/player/repositories/PlayedCropsProvider.h"
#include "common/player/repositories/RuntimeData.h"
#include "common/player/repositories/StoredParts.h"
#include "common/player/storage/DataStores.h"
#include "engine/app/Lifecycle.h"

using namespace Common;

static void SaveCredits(PlayerFixture& game, std::int64_t credits) {
  Update(*game.Repository<IWalletDataPart>(), [&](auto& wallet) { wallet.Credits = credits; });
  game.Services->Resolve<IRequestSaveNotifier>()->RequestSave(true);
}
static std::optional<SaveTrouble> TakeTrouble(PlayerFixture& game) {
  return game.Services->Resolve<SaveTroubles>()->Take();
}

TEST_CASE("a new player starts with the default record") {
  PlayerFixture game;
  game.Start();
  auto& player = game.Player();
  CHECK(player.Credits > 0);
  CHECK(player.FirstStartTimestamp == game.Clock->Now);
  CHECK(player.MissionsData->LastUpdateTimestamp == game.Clock->Now);
  CHECK(player.WinStreak->ActiveState == WinStreakType::None);
  CHECK(player.VideoAd->StartedPlacement == VideoAdPlacement::None);
  CHECK(player.TestGroupValue == "G");
  CHECK(player.VerificationCode.size() == 4);
  CHECK(GetLatestLevel(player, player) == MainMapLevelNumber::First);
  CHECK(game.Repository<UnsyncedData>()->Get()->UUID.size() == 36);
  CHECK(game.Repository<UnsyncedData>()->Get()->IsSoundEnabled);
  CHECK(!game.Services->Resolve<PlayerRepository>()->NeedSave());
  CHECK(Files::List(game.Folder + "/Save").empty());
}

TEST_CASE("what was saved is there after a restart") {
  PlayerFixture game;
  game.Start();
  Update(*game.Repository<IWalletDataPart>(), [](auto& wallet) { wallet.Credits = 77; });
  Update(*game.Repository<UnsyncedData>(), [](auto& device) { device.LaunchCounter = 3; });
  auto uuid = game.Repository<UnsyncedData>()->Get()->UUID;
  SUBCASE("when the application goes to the background") {
    Engine::Lifecycle::Current().SetPaused(true);
    Engine::Lifecycle::Current().Reset();
  }
  SUBCASE("when a feature asks for it") {
    game.Services->Resolve<IRequestSaveNotifier>()->RequestSave();
    Update(*game.Repository<IWalletDataPart>(), [](auto& wallet) { wallet.Credits = 78; });
    Workers::WaitUntilIdle();
    FrameLoop::Main().Step(1);
    CHECK(game.Services->Resolve<PlayerRepository>()->NeedSave());  // the change made meanwhile
  }
  PlayerFixture again(game.Folder);
  again.Start();
  CHECK(again.Player().Credits == 77);
  CHECK(again.Player().CropsPlayed.size() == 1);
  CHECK(again.Repository<UnsyncedData>()->Get()->LaunchCounter == 3);
  CHECK(again.Repository<UnsyncedData>()->Get()->UUID == uuid);
}

TEST_CASE("a save that fails is made up for") {
  PlayerFixture game;
  game.Features->Active = {"brm-common.player-data-tech-events-enabled"};
  game.Start();
  auto repository = game.Services->Resolve<PlayerRepository>();
  repository->SetNeedSave(true);
  Files::Replace(game.Folder + "/Save", "a file in the folder's place");
  {
    LogCapture log;
    repository->Save(true);
    CHECK(log.Lines(LogLevel::Error).back().contains("Exception on write PlayerData"));
  }
  CHECK(game.Analytics->Names() == std::vector<std::string>{"player_data_tech_event"});
  CHECK(repository->NeedSave());
  Files::Delete(game.Folder + "/Save");
  repository->Save(true);
  CHECK(!repository->NeedSave());
}

TEST_CASE("a save bears its time, also one that somebody waits for") {
  PlayerFixture game;
  game.Start();
  auto repository = game.Services->Resolve<PlayerRepository>();
  for (bool isAwaited : {false, true}) {
    game.Clock->Now += 10;
    repository->SetNeedSave(true);
    isAwaited ? void(RunToEnd(repository->SaveNow())) : repository->Save(true);
    CHECK(repository->Get()->Timestamp == game.Clock->Now);
  }
}

TEST_CASE("the starting gift doesn't come back when it is spent") {
  PlayerFixture game;
  game.Start();
  REQUIRE(game.Player().FreeUndo > 0);
  Update(*game.Repository<IWalletDataPart>(), [](auto& wallet) { wallet = WalletDataPart(); });
  SaveCredits(game, 0);
  PlayerFixture again(game.Folder);
  again.Start();
  CHECK(ToJson(again.Player()) == ToJson(game.Player()));
}

TEST_CASE("a record that could not be read at the start is not written over") {
  PlayerFixture game;
  game.Start();
  SaveCredits(game, 76);
  SaveCredits(game, 77);
  auto file = game.Folder + "/Save/PlayerData", away = game.Folder + "/away";
  std::filesystem::rename(file, away);
  std::filesystem::create_symlink(file, file);  // no user can open it, but any can replace it
  {
    LogCapture log;
    PlayerFixture failing(game.Folder);
    failing.Start();
    CHECK(failing.Player().Credits == 76);
    SaveCredits(failing, 1);
    CHECK(TakeTrouble(failing) == SaveTrouble::Unreadable);
    CHECK(!TakeTrouble(failing));
    CHECK(std::filesystem::is_symlink(file));

    std::filesystem::rename(away, file);
    SaveCredits(failing, 2);
  }
  PlayerFixture again(game.Folder);
  again.Start();
  CHECK(again.Player().Credits == 77);
}

TEST_CASE("a damaged save is kept aside, and the game goes on from the one before") {
  PlayerFixture game;
  game.Start();
  SaveCredits(game, 76);
  SaveCredits(game, 77);
  auto file = game.Folder + "/Save/PlayerData";
  auto good = *Files::Read(file), previous = *Files::Read(file + ".previous"), flipped = good;
  flipped[good.size() / 2] ^= 1;
  std::string damages[] = {flipped, good.substr(0, 100), "", BrmEncoder().Encode(R"({"Credits":1,"MapIndex":[]})")};
  int number = 0;
  for (auto& damaged : damages) {
    CAPTURE(number);
    Files::Replace(file, damaged);
    Files::Replace(file + ".previous", previous);
    auto aside = file + ".damaged" + (++number > 1 ? std::to_string(number) : "");
    LogCapture log;
    PlayerFixture again(game.Folder);
    again.Features->Active = {"brm-common.player-data-tech-events-enabled"};
    again.Start();
    CHECK(again.Player().Credits == 76);
    CHECK(TakeTrouble(again) == SaveTrouble::Restored);
    CHECK(again.Analytics->Names() == std::vector<std::string>{"player_data_tech_event"});
    CHECK(log.Lines(LogLevel::Error).at(0).contains(aside));
    SaveCredits(again, 78);
    CHECK(Files::Read(aside) == damaged);
    CHECK(Files::Read(file + ".previous") == previous);
  }
}

TEST_CASE("without a usable save both records start anew") {
  PlayerFixture game;
  for (auto name : {"PlayerData", "PlayerData.previous", "UnsyncedData"}) {
    Files::Replace(game.Folder + "/Save/" + name, "{");
  }
  LogCapture log;
  game.Start();
  CHECK(game.Player().FreeUndo > 0);
  CHECK(game.Repository<UnsyncedData>()->Get()->UUID.size() == 36);
  CHECK(TakeTrouble(game) == SaveTrouble::Lost);
  CHECK(!TakeTrouble(game));
  CHECK(Files::List(game.Folder + "/Save", "*.damaged").size() == 3);
}

TEST_CASE("a record that can't be saved doesn't hold up the others") {
  PlayerFixture game;
  game.Start();
  Update(*game.Repository<UnsyncedData>(), [](auto& device) { device.LaunchCounter = 3; });
  Update(*game.Repository<IWalletDataPart>(), [](auto& wallet) { wallet.Credits = 77; });
  std::filesystem::create_directories(game.Folder + "/Save/UnsyncedData/full");
  {
    LogCapture log;
    game.Services->Resolve<IRequestSaveNotifier>()->RequestSave(true);
    CHECK(log.Lines(LogLevel::Error).size() == 1);
  }
  CHECK(Files::Read(game.Folder + "/Save/PlayerData"));
}

TEST_CASE("no record is written ahead of the player's, or a paid prize would be settled without its payment") {
  PlayerFixture game;
  game.Start();
  SaveCredits(game, 76);
  auto prizes = game.Services->Resolve<IDataProvider>(DataProviderId::TemporaryFile);
  auto file = game.Folder + "/Library/Temp/prize.brmb", obstacle = game.Folder + "/Save/PlayerData.unfinished";
  prizes->SetText("prize", "open");
  auto open = Files::Read(file);
  std::filesystem::create_directories(obstacle);
  {
    LogCapture log;
    SaveCredits(game, 77);
    prizes->SetText("prize", "paid");
    CHECK(log.Lines(LogLevel::Error).size() == 2);
  }
  CHECK(Files::Read(file) == open);
  CHECK(prizes->GetText("prize") == "paid");
  CHECK(prizes->FailureOf("prize"));

  std::filesystem::remove(obstacle);
  SaveCredits(game, 78);
  CHECK(!prizes->FailureOf("prize"));
  CHECK(Files::Read(file) != open);
}

TEST_CASE("the player's record may fail and be written again while the stores write what they held back") {
  auto troubles = std::make_shared<SaveTroubles>();
  int rounds = 0;
  auto save = [&](bool isWritten) {
    if (troubles->SetPlayerHeldUp(!isWritten)) troubles->WriteHeldBack();
  };
  troubles->AddStore(&rounds, [&] {
    if (++rounds > 1) return;
    save(false);
    save(true);
  });
  save(false);
  save(true);
  CHECK(rounds == 2);
}

TEST_CASE("parts and features are views of one record") {
  PlayerFixture game;
  game.Start();
  std::vector<std::string> news;
  auto tell = [&](auto& repository, std::string name) {
    return repository->OnUpdated.Subscribe([&news, name](const RepositoryUpdateReason&) { news.push_back(name); });
  };
  auto player = game.Repository<PlayerData>();
  auto common = game.Repository<ICommonDataPart>();
  auto crops = game.Repository<ICropDataPart>();
  auto wheel = game.Repository<LuckyWheelData>();
  auto missions = game.Repository<MissionsData>();
  Subscription listening[] = {tell(player, "player"), tell(common, "common"), tell(crops, "crops"),
                              tell(wheel, "wheel"), tell(missions, "missions")};

  Update(*common, [](auto& data) { data.PurchasesCount = 2; });
  CHECK(player->Get()->PurchasesCount == 2);
  Update(*wheel, [](auto& data) { data.LuckyWheelsToShow = 4; });
  CHECK(player->Get()->LuckyWheelsToShow == 4);
  CHECK(news == std::vector<std::string>{"player", "common", "player", "wheel"});
  CHECK_THROWS_AS(common->Update(std::make_shared<CommonDataPart>()), InvalidCast);

  news.clear();
  auto remote = std::make_shared<PlayerData>();
  remote->LuckyWheelsToShow = 9;
  remote->WinStreak = std::make_shared<WinStreakPlayerData>();
  remote->WinStreak->CurrentProgress = 5;
  player->Update(remote, UpdateReasonType::Remote);
  CHECK(remote->Version == 2);
  CHECK(wheel->Get()->LuckyWheelsToShow == 9);
  CHECK(game.Repository<WinStreakPlayerData>()->Get()->CurrentProgress == 5);
  CHECK(news == std::vector<std::string>{"missions", "player"});

  RunToEnd(game.Services->Resolve<IDefaultPlayerDataPurifier>()->SetEmptyPlayerData(RepositoryUpdateReason::Delete()));
  CHECK(wheel->Get()->LuckyWheelsToShow == 0);
  Update(*wheel, [](auto& data) { data.LuckyWheelsToShow = 4; });
  RunToEnd(game.Services->Resolve<IDefaultPlayerDataPurifier>()->ResetPlayerData());
  CHECK(wheel->Get()->LuckyWheelsToShow == 0);
}

TEST_CASE("parts that are stored by themselves begin with the whole record") {
  PlayerFixture game;
  game.Start();
  Update(*game.Repository<PlayerData>(), [](auto& player) {
    player.Credits = 77;
    player.TutorialWelcomeShown = true;
  });
  game.Services->Resolve<PlayerRepository>()->Save(true);
  auto parts = [&] {
    auto services = std::make_unique<PlayerFixture>(game.Folder);
    InstallStoredParts(*services->Services);
    services->Start();
    return services;
  };
  {
    auto first = parts();
    CHECK(first->Repository<IWalletDataPart>()->Get()->Credits == 77);
    CHECK(first->Repository<ICropDataPart>()->Get()->CropsPlayed.size() == 1);
    Update(*first->Repository<IWalletDataPart>(), [](auto& wallet) { wallet.FreeWild = 5; });
    CHECK(first->Player().FreeWild != 5);
    first->Services->Resolve<IRequestSaveNotifier>()->RequestSave();
  }
  auto second = parts();
  CHECK(second->Repository<IWalletDataPart>()->Get()->FreeWild == 5);
  CHECK(second->Repository<ITutorialDataPart>()->Get()->TutorialWelcomeShown);
}

TEST_CASE("the crops that changed while the player was in them") {
  PlayerFixture game;
  game.Start();
  PlayedCropsProvider played(game.Repository<ICropDataPart>());
  auto& crop = game.Player().CropsPlayed[0];
  crop->SetNoDirty();
  played.OnLevelIndexChanged({0, 1});
  played.OnLevelIndexChanged({7, 0});
  CHECK(played.GetPlayedCrops().empty());
  crop->LevelsPlayed[0]->NumStars = 3;
  CHECK(played.GetPlayedCrops() == std::vector{crop});
  played.ResetDirtiness();
  CHECK(!crop->IsDirty());
}

TEST_CASE("how the player signed in before") {
  CHECK(GetPrevLoginType({.PreviousCredentialType = "facebookId"}) == LoginType::Facebook);
  LogCapture log;
  CHECK(GetPrevLoginType({.PreviousCredentialType = "FacebookId"}) == LoginType::Guest);
  CHECK(log.Lines(LogLevel::Warning).size() == 1);
}
