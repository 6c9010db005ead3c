// Seconds: 200
#include <doctest/doctest.h>

#include "base/Guid.h"
#include "base/LogCapture.h"
#include "common/analytics/CommonEventFactory.h"
#include "common/analytics/IAnalyticsStream.h"
#include "engine/ui/CanvasGroup.h"
#include "events/album/screen/AlbumStates.h"
#include "presentation/graphics/SkuGraphics.h"
#include "tests/AccountPlayer.h"
#include "tests/SurePlayer.h"

// The card album in the whole game.

using namespace Features::Collectibles;
using namespace Features::Collectibles::Album;

namespace {

struct Collector : AccountPlayer {
  explicit Collector(const std::filesystem::path& folder = {}, int level = 23, bool getsLetters = false)
      : AccountPlayer(
            folder,
            {.Level = level,
             .Flags = {{"CollectiblesAlbum", true}, {"CollectiblesAlbumLevelPacks", true}, {"InApps", getsLetters}}}) {}

  Ref<AlbumDataProvider> Cards() const { return Resolve<AlbumDataProvider>(); }
  int CountCards() const {
    int cards = 0;
    for (auto& set : Cards()->GetSetsData()) cards += set.CollectedCards;
    return cards;
  }
  template <class T>
  static bool IsIn() {
    auto state = FindRunning<T>(*RootController::Instance());
    return state && state->CurrentState() == ControllerState::Running;
  }
  Engine::Node& Shown(std::string_view name) const {
    auto* node = FindActive(Screen.Scene.Root(), name);
    REQUIRE_MESSAGE(node, "There is no ", std::string(name));
    return *node;
  }
  void TouchShown(std::string_view name) {
    auto& node = Shown(name);
    Input.Tap(PixelOf(node, node.Bounds().Center()));
    Play(0.1);
  }
  void WaitForBadge() {
    WaitForMap();
    PlayUntil("the album's badge", [this] { return Shows("AlbumLobbyBadge"); });
    Play(0.6);
  }
  void WaitForAlbum() {
    PlayUntil("the album", IsIn<AlbumCoreState>);
    Play(0.5);
  }
  void OpenAlbum() {
    WaitForBadge();
    TouchShown("AlbumLobbyBadge");
    WaitForAlbum();
  }
  void KnowAlbum() const { Resolve<AlbumTutorialDataProvider>()->SetAlbumInfoAsCompleted(); }
  void LeaveForMap() {
    TouchShown("_exitButton");
    PlayUntil("the way back", [this] { return !Shows("AlbumCanvas"); });
    WaitForMap();
  }
  /// As the game reports a won level of the newest crop, in the best price mode.
  void WinLevels(int count) {
    auto stream = Resolve<IAnalyticsStream>();
    for (int i = 0; i < count; ++i) {
      stream->SendAuthorized(Resolve<CommonEventFactory>()
                                 ->Create("level_ended", NewGuid())
                                 .With("level_end_type", "won")
                                 .With("board_type", "progress")
                                 .With("level", 23)
                                 .With("crop_idx", CurrentLevel().CropIndex)
                                 .With("mode", 2));
    }
    stream->Flush();
    Play(1);
  }
  void OpenSet(int place) {
    TouchShown("Set" + std::to_string(place));
    PlayUntil("the set's cards", [this] { return Shows("AlbumInnerPagePopup"); });
    Play(1.5);
  }
  void SwipeLeft() {
    auto at = Engine::Screen::Size() / 2.f;
    Input.PointerDown(at);
    for (int step = 0; step < 5; ++step) {
      Play(0.02);
      Input.PointerMove(at -= Engine::vec2(60, 0));
    }
    Input.PointerUp(at);
  }
  std::string TextIn(std::string_view name) const { return Shown(name).Get<Engine::Text>()->Get(); }
};

/// Leaves a player whose album has a first pack.
void LetAlbumBegin(const std::filesystem::path& folder) {
  Collector game(folder);
  game.WaitForBadge();
  game.Settle();
}

}  // namespace

TEST_CASE("an album is filled from the first pack to a full set, over a restart, and another user begins anew") {
  TestFolder folder;
  int cards = 0;
  {
    Collector game(folder.Path);
    game.WaitForMap();
    game.KnowAlbum();
    game.OpenAlbum();
    game.WritePictures("album_first");
    cards = game.CountCards();
    CHECK(cards > 0);
    game.LeaveForMap();
    game.WaitForLevel();
    while (!game.PlayLevel()) {
      game.Press("Retry");
      game.WaitForLevel();
    }
    game.PlayUntil("the win", [&] { return game.FindButton("Next"); });
    game.Press("Next");
    game.PlayUntil("the next level's popup", [&] { return game.Shows("_playBtn"); });
    game.Play(1);
    game.WritePictures("album_level_packs");
    game.Save();
  }
  Collector game(folder.Path, 0);
  game.OpenAlbum();
  CHECK(game.CountCards() >= cards);

  // A full set is paid once, on the map, which a phone's network keeps waiting for it.
  game.LeaveForMap();
  game.Services.Faults.push_back({.Path = "bonus-frontend", .Is = Fault::Kind::Delay, .Count = 200, .Delay = 800});
  auto isSetFull = [&] { return std::ranges::any_of(game.Cards()->GetSetsData(), &AlbumSetData::IsCompleted); };
  std::int64_t credits = 0;
  for (int packs = 0; !isSetFull(); ++packs) {
    REQUIRE(packs < 40);
    credits = game.Player().Credits;
    game.WinLevels(4);
    game.OpenAlbum();
    if (isSetFull()) game.WritePictures("album_full_set");
    game.LeaveForMap();
  }
  game.PlayUntil("the prize", [&] { return game.Player().Credits > credits; });

  game.OpenAlbum();
  game.OpenSet(1);
  game.WritePictures("album_set");
  CHECK_FALSE(game.Cards()->GetSetsData()[0].HasNewCards);
  for (int taps = 0; taps < 2; ++taps) {  // as fast as somebody leafs through a book
    game.TouchShown("_rightArrowButton");
    game.Play(0.5);
  }
  game.Play(1);
  CHECK(game.TextIn("_counter") == "3/8");
  game.TouchShown("_closeButton");
  game.WaitForAlbum();
  game.TouchShown("_infoButton");
  game.Play(1.5);
  game.WritePictures("album_info");
  game.TouchShown("_rightArrowButton");
  game.Play(1.5);
  game.WritePictures("album_info_cards");
  game.SwipeLeft();
  game.Play(1.5);
  CHECK(game.Shown("_rightArrowButton").Get<Engine::CanvasGroup>()->Alpha() == 0);  // the last page
  game.WritePictures("album_info_packs");
  game.TouchShown("_closeButton");
  game.WaitForAlbum();
  game.LeaveForMap();

  // Another user finds an album of their own.
  game.Services.Faults.push_back(
      {.Path = "collectibles-api", .Is = LocalServices::Fault::Kind::NoAnswer, .Count = 100});
  Update(*game.Resolve<IRepository<UnsyncedData>>(), [](auto& device) { device.UserID = "7"; });
  game.Resolve<IUserSessionNotifier>()->UserChanged("7");
  game.Play(1);
  CHECK_FALSE(game.Cards()->AlbumId());
}

TEST_CASE("a letter tells of a full set and its prize") {
  Collector game({}, 23, true);
  std::string words;
  auto readLetters = [&] {
    for (int quiet = 0; quiet < 12; ++quiet, game.Play(0.25)) {
      if (!game.Shows("InAppPopup")) continue;
      game.Play(1);
      if (!game.Shows("_labelText")) continue;  // the last letter was still closing
      words = game.TextIn("_labelText");
      if (words == "Set complete!") return game.WritePictures("album_letter");
      game.Input.KeyDown(Engine::Key::Back);
      quiet = 0;
    }
  };
  game.PlayUntil("the first letter", [&] { return game.Shows("InAppPopup"); });
  readLetters();
  game.KnowAlbum();
  for (int packs = 0; words != "Set complete!"; ++packs) {
    REQUIRE(packs < 40);
    game.WinLevels(4);
    game.OpenAlbum();
    game.TouchShown("_exitButton");
    game.PlayUntil("the way back", [&] { return !game.Shows("AlbumCanvas"); });
    readLetters();
  }
  CHECK(game.TextIn("_parameterizedLabelText").contains("credits are on their way."));
}

TEST_CASE("a player is led from the map to a set with new cards, its prize and the grand prize, once") {
  using Common::Tutorial::TutorialCloneButtonView;
  TestFolder folder;
  LetAlbumBegin(folder.Path);
  Collector game(folder.Path, 0);
  game.AskForMapLessons();
  game.Screen.Resize({2340, 1080});
  auto awaitLesson = [&](const char* name) {
    game.PlayUntil(name, [&] { return ShownByLesson<Common::Tutorial::TutorialHighlighterView>(game); });
    game.Play(1.5);
    game.Screen.Write(std::string("album_lesson_") + name);  // laid out for one size
  };
  game.PlayUntil("the introduction", [&] { return game.Shows("AlbumInfoPopupFTUE") && !game.Shows("SplashScreen"); });
  game.Play(1);
  game.WritePictures("album_lesson_info");
  game.TouchShown("_closeButton");
  awaitLesson("badge");
  for (int taps = 0; taps < 2; ++taps)
    game.Input.Tap(ShownByLesson<TutorialCloneButtonView>(game)->Owner().WorldPosition());
  game.PlayUntil("the album", [&] { return game.Shows("AlbumCanvas"); });
  awaitLesson("set");
  game.Input.Tap(ShownByLesson<TutorialCloneButtonView>(game)->Owner().WorldPosition());
  game.PlayUntil("the set's cards", [&] { return game.Shows("AlbumInnerPagePopup"); });
  awaitLesson("set_prize");
  game.Input.Tap({20, 20});
  game.Play(1);
  game.TouchShown("_closeButton");
  awaitLesson("grand_prize");
  game.Input.Tap({20, 20});
  game.WaitForAlbum();
  CHECK(game.Player().TutorialFlags->TutorialCollectiblesAlbumInfoCompleted);
  game.TouchShown("_getPacksButton");
  game.PlayUntil("the store", [&] { return game.Shows("StorePopup"); });
}

TEST_CASE("without a network the album opens as it was, and a failing screen leads back to the map") {
  TestFolder folder;
  LetAlbumBegin(folder.Path);
  Collector game(folder.Path, 0);
  game.WaitForBadge();
  game.KnowAlbum();
  game.Services.Faults.push_back(
      {.Path = "collectibles-api", .Is = LocalServices::Fault::Kind::NoAnswer, .Count = 100});
  int cards = game.CountCards();
  LogCapture log;
  game.OpenAlbum();
  CHECK(game.CountCards() == cards);
  for (int taps = 0; taps < 3; ++taps) game.TouchShown("Set2");
  game.Play(1.5);
  game.PressBack();
  CHECK(game.Shows("AlbumInnerPagePopup"));
  game.TouchShown("_closeButton");
  BreakAssets(*game.Runner->Game(), {"AlbumInnerPagePopup", "AlbumInfoPopupView"});
  for (auto* button : {"Set2", "_infoButton"}) {
    game.WaitForAlbum();
    game.TouchShown(button);
    game.Press("OK");
  }
  game.WaitForAlbum();
  game.LeaveForMap();
  for (auto* key : {"AlbumLobby", "AlbumCanvas"}) {
    game.WaitForBadge();
    BreakAssets(*game.Runner->Game(), {key});
    game.TouchShown("AlbumLobbyBadge");
    game.Press("OK");
    game.WaitForMap();
  }
}

TEST_CASE("a set of an album that has ended behind its open screen leads back to the map") {
  Collector game;
  game.WaitForBadge();
  game.KnowAlbum();
  game.OpenAlbum();
  game.Services.Skip(31);
  game.Play(1);
  game.Resolve<CollectiblesService>()->UpdateAlbumState().Forget();
  game.Play(2);
  game.TouchShown("Set1");
  game.PlayUntil("the way back", [&] { return !game.Shows("AlbumCanvas"); });
  game.WaitForMap();
}

TEST_CASE("the level's popup shows the pack of each price mode, and explains it in a bubble until the next touch") {
  Collector game({}, 95);
  game.WaitForBadge();
  game.Player().Credits = 1'000'000;  // the popup offers only modes that the player can pay
  game.TapStone(game.CurrentLevel());
  game.PlayUntil("the level's popup", [&] { return game.Shows("_playBtn"); });
  game.Play(1);
  auto& section = game.Shown("AlbumContainerLevelProposalView");
  auto pack = [&] { return section.GetBelow<SkuGraphic>()->RewardSKU(); };
  auto isExplained = [&] { return section.Find("_tooltip")->Get<UIView>()->IsVisible(); };
  CHECK(pack() == SkuGraphicId::AlbumBlue);
  game.Touch(*section.Find("_infoButton"));
  game.Play(0.5);
  CHECK(isExplained());
  game.WritePictures("album_level_packs_bubble");
  for (auto next : {SkuGraphicId::AlbumPurple, SkuGraphicId::AlbumGold}) {
    game.TouchShown("_plusButton");
    game.Play(0.6);
    CHECK_FALSE(isExplained());
    CHECK(pack() == next);
  }
  game.Resolve<IUserOnlineStatusProvider>()->StatusChanged(false);
  game.WritePictures("album_level_packs_offline");
}
