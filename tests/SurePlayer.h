#pragma once
#include "assets/provider/IAssetProvider.h"
#include "common/analytics/IAnalyticsStream.h"
#include "tests/LevelPlayer.h"

/// Wins whatever it is dealt: it has wild cards enough never to draw.
struct SurePlayer : LevelPlayer {
  using LevelPlayer::LevelPlayer;

  void MakeMove() {
    auto available = World().GetGroup(M::AvailableToPlay);
    if (IsPrompting(*this)) return AnswerPrompt(*this);
    if (World().isDisallowPlayerInput() || World().isScrollInProgress()) return Play(0.5);
    if (auto* mirror = FindMirror()) return TapAt(mirror->cardView().View->RootXY());
    if (!available.IsEmpty()) return TapAt(available.First()->cardView().View->RootXY());
    Player().FreeWild = 9;
    TapAt(*Find("_extraWildCardHolderView"));
    Play(0.6);
  }

  void Win() {
    for (int moves = 0; !World().isRequestFinish(); ++moves) {
      REQUIRE(moves < 200);
      MakeMove();
    }
    REQUIRE(World().isPlayfieldCleared());
  }

  using GameTest::Touch;
  void Touch(std::string_view path) {
    auto* node = Find(path);
    REQUIRE_MESSAGE(node, "There is no ", std::string(path));
    Touch(*node);
  }

  /// Those whose text contains this, once the stream has been sent.
  std::ptrdiff_t CountEvents(std::string_view text) {
    Resolve<IAnalyticsStream>()->Flush();
    Play(1);
    return std::ranges::count_if(Services.Noted().Events, [&](auto& event) { return event.Json.contains(text); });
  }
};

/// Makes the loading of some assets fail, for all who ask for an asset provider from now on.
inline void BreakAssets(Container& container, std::set<std::string> keys) {
  struct Broken : Object, IAssetProvider {
    Ref<IAssetProvider> Inner;
    std::set<std::string> Keys;
    Task<> Initialize() override { return {}; }
    Task<> PreloadAssetsAsync(Progress progress, CancellationToken token, std::vector<std::string> keys) override {
      return Inner->PreloadAssetsAsync(progress, token, keys);
    }
    Task<std::int64_t> GetAssetsDownloadSize(CancellationToken token, std::vector<std::string> keys) override {
      return Inner->GetAssetsDownloadSize(token, keys);
    }
    Task<Ref<const void>> Load(std::string key, const AssetType& type, CancellationToken token) override {
      if (Keys.contains(key)) throw Error("broken " + key);
      co_return co_await Inner->Load(key, type, token);
    }
    void Dispose() override {}
  };
  auto broken = std::make_shared<Broken>();
  broken->Inner = container.Resolve<IAssetProvider>();
  broken->Keys = std::move(keys);
  container.Unbind<IAssetProvider>();
  container.Bind<IAssetProvider>(broken);
}
