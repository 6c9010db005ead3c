// Seconds: 40
#include <sys/wait.h>

#include "base/Files.h"
#include "base/LogCapture.h"
#include "common/finance/FinanceProcessor.h"
#include "common/player/records/PlayerData.h"
#include "common/player/repositories/IRepository.h"
#include "common/player/repositories/SaveNotifier.h"
#include "engine/content/Catalogue.h"
#include "engine/device/FolderLock.h"
#include "engine/text/Text.h"
#include "tests/GameTest.h"

using namespace Common;

namespace {
std::string AlertTitle(GameTest& game) {
  auto* title = game.Find("Alert/Window/Banner/Text");
  return title ? title->Get<Engine::Text>()->Get() : "";
}

void SaveCredits(GameTest& game, std::int64_t credits) {
  Update(*game.Resolve<IRepository<PlayerData>>(), [&](auto& player) { player.Credits = credits; });
  game.Resolve<IRequestSaveNotifier>()->RequestSave();
  game.Play(0.2);
}

struct Ending {
  int Code;
  std::string Output;
};
/// The real program, without a display.
Ending RunProgram(const std::string& program, const std::string& arguments) {
  auto* pipe = popen(("'" + program + "' --offscreen --seconds 3 " + arguments + " 2>&1").c_str(), "r");
  REQUIRE(pipe);
  std::string output;
  for (int c; (c = std::fgetc(pipe)) != EOF;) output += char(c);
  int status = pclose(pipe);
  return {WIFEXITED(status) ? WEXITSTATUS(status) : -1, output};
}
}  // namespace

TEST_CASE("the player hears of a damaged save and of a disk that takes nothing, once each") {
  TestFolder folder;
  auto save = (folder.Path / "files/Save/PlayerData").string();
  {
    GameTest game(folder.Path);
    game.Play(4);
    SaveCredits(game, 777'000);
    SaveCredits(game, 777'000);
    CHECK(AlertTitle(game) == "");
  }
  Files::Replace(save, "damaged");
  LogCapture log;
  GameTest game(folder.Path);
  game.Play(4);
  CHECK(AlertTitle(game) == "Your farm is back");
  CHECK(game.Resolve<IRepository<PlayerData>>()->Get()->Credits > 700'000);
  game.Input.KeyDown(Engine::Key::Back);  // closes the notice, and doesn't ask whether to quit
  game.Play(1);
  CHECK(AlertTitle(game) == "");
  CHECK(!game.Find("GenericPopup"));

  std::filesystem::create_directories(save + ".unfinished");
  SaveCredits(game, 1);
  CHECK(AlertTitle(game) == "Progress cannot be saved");
  game.Tap("Alert/Window/Buttons/OK");
  SaveCredits(game, 2);
  CHECK(AlertTitle(game) == "");
}

TEST_CASE("the goods of live features are known while none of them runs") {
  GameTest game;
  game.Play(3);
  auto finance = game.Resolve<IFinanceProcessor>();
  RewardList rewards{std::make_shared<RewardWithAmount>(RewardSkuId::Gems, 5),
                     std::make_shared<RewardWithMultiplier>(RewardSkuId::FarmHarvestMultiplier, 0.5)};
  CHECK(finance->Process(std::make_shared<RewardListContainer>(rewards), SkuChangeSource::InLevel));
  CHECK(game.Resolve<IRepository<PlayerData>>()->Get()->FarmHarvestMultiplier == 0.5);
  using enum RewardSkuId;
  for (auto kind : {DecoCurrency, NarrativeEnergy}) {  // an unknown kind would log an error
    CHECK(!finance->Process(std::make_shared<RewardWithAmount>(kind, 5), SkuChangeSource::InLevel));
  }
}

TEST_CASE("a program that can't start says why and ends with a failure code") {
  TestFolder folder;
  auto data = "--data '" + folder.Path.string() + "'";
  std::filesystem::create_directories(folder.Path / "files");
  auto program = Engine::FindInstalledContent().parent_path() / "src/app/game";
  Ending ending;
  std::string reason;
  SUBCASE("another game has the folder") {
    Engine::FolderLock other(folder.Path / "files");
    ending = RunProgram(program, data);
    reason = "Farm Cards is already running.";
    CHECK(std::filesystem::is_empty(folder.Path / "files"));
  }
  SUBCASE("the folder can't be made") {
    ending = RunProgram(program, "--data /proc/x");
    reason = "/proc/x";
  }
  SUBCASE("the texts are missing") {
    namespace fs = std::filesystem;
    fs::copy_file(program, folder.Path / "game");
    fs::copy(Engine::FindInstalledContent(), folder.Path / "content", fs::copy_options::recursive);
    REQUIRE(fs::remove(folder.Path / "content/texts.bundle"));
    ending = RunProgram(folder.Path / "game", data);
    reason = "texts.bundle";
  }
  SUBCASE("a tester's flag is misspelt") {
    ending = RunProgram(program, data + " --flags NoSuchFlag=on");
    reason = "NoSuchFlag";
  }
  CAPTURE(ending.Output);
  CHECK(ending.Code == 1);
  CHECK(ending.Output.find(reason) != std::string::npos);
}

TEST_CASE("the game is played offline where its own services can't read their content") {
  namespace fs = std::filesystem;
  TestFolder folder;
  auto installed = Engine::FindInstalledContent();
  fs::copy_file(installed.parent_path() / "src/app/game", folder.Path / "game");
  fs::create_directory_symlink(installed, folder.Path / "content");
  fs::copy(fs::canonical(installed.parent_path() / "services"), folder.Path / "services", fs::copy_options::recursive);
  Files::Replace((folder.Path / "services/costs.json").string(), "{}");
  auto ending = RunProgram(folder.Path / "game", "--data '" + (folder.Path / "data").string() + "'");
  CAPTURE(ending.Output);
  CHECK(ending.Code == 0);
}
