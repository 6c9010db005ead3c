#include "playfield/presentation/audio/LevelSound.h"

#include <doctest/doctest.h>

#include "base/LogCapture.h"
#include "base/RunToEnd.h"

using namespace Common;

namespace {
struct NoSounds : Object, IAssetProvider {
  Task<> Initialize() override { return {}; }
  Task<> PreloadAssetsAsync(Progress, CancellationToken, std::vector<std::string>) override { return {}; }
  Task<std::int64_t> GetAssetsDownloadSize(CancellationToken, std::vector<std::string>) override { co_return 0; }
  Task<Ref<const void>> Load(std::string key, const AssetType&, CancellationToken) override {
    throw InvalidOperation(key);
  }
  void Dispose() override {}
};
}  // namespace

TEST_CASE("a level goes on without a sound that can't be loaded") {
  LogCapture log;
  auto sound = std::make_shared<Features::Playfield::LevelSound>(std::make_shared<NoSounds>(), nullptr, "Missing", "");
  RunToEnd(sound->Load({}));
  sound->Play({});
  sound->PlayOver({});
  sound->PlayClip(3, {});
  CHECK(log.Lines(LogLevel::Error).size() == 1);
}
