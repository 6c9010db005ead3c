// Seconds: 60
#include "tests/Newcomer.h"
#include "tutorials/core/LabelPlace.h"

using Common::Tutorial::AreaOnScreen;

// Checks the layout of a level's screen at each device size by comparing rectangles. A meter
// counts if it is active and at least one active graphic below it isn't made fully transparent by
// its canvas group. The areas of the shown meters are collected first and those of the unplayed
// cards after them, and then each meter is compared with all that follow it.
static bool IsShown(const Engine::Node& meter) {
  return meter.IsActiveInTree() &&
         std::ranges::any_of(meter.AllBelow<Engine::Graphic>(Engine::Search::ActiveOnly),
                             [](auto* part) { return Engine::CanvasGroup::Of(part->Owner()).Alpha > 0; });
}

TEST_CASE("with every event on, no meter of a level lies on another or on a card") {
  constexpr const char* kMeters[] = {"_creditsMeterView",
                                     "_gemsMeterRoot",
                                     "_decoCurrencyMeterRoot",
                                     "_panelLayoutGroup",
                                     "_starMeterView",
                                     "_menuButtonView",
                                     "GemsBasket",
                                     "_extraWildCardHolderView",
                                     "EnergyMeterInGame/_button",
                                     "_zavButton",
                                     "_ladderCounter",
                                     "_undoPriceView/_button",
                                     "_stackClickArea",
                                     "SamsTreatProgressBarView/Bar"};
  for (int level : {57, 117, 132}) {  // plain, with the dog, with ladders
    TestFolder folder;
    Diary diary;
    Newcomer game(diary, folder.Path, {.Level = level});
    game.GoOnUntil([&] { return game.IsPlaying(); });
    game.Play(4);
    game.AtEachSize([&](const std::string& device) {
      INFO("level ", level, " on a ", device);
      game.Screen.Write("meters_" + std::to_string(level) + "_" + device);
      auto* camera = game.Find("Cameras/Playfield")->Get<Engine::Camera>();
      std::vector<std::pair<std::string, Engine::Rect>> areas;
      for (std::string name : kMeters) {
        // Not every level has each of these meters; one that is missing or hidden is left out.
        auto* node = game.Find(name);
        if (node && IsShown(*node)) areas.emplace_back(name, AreaOnScreen(*node, camera));
      }
      // Taken before the cards are added: the areas below this index are meters, the rest are
      // cards. Cards are never compared with each other, as they may well overlap.
      size_t meters = areas.size();
      for (auto& card : game.World().GetGroup(M::AllOf(M::PlayfieldCard, M::CardView).NoneOf(M::PlayedCard))) {
        areas.emplace_back("a card", AreaOnScreen(card.cardView().View->Owner(), camera));
      }
      for (size_t one = 0; one < meters; ++one) {
        for (size_t other = one + 1; other < areas.size(); ++other) {
          auto &a = areas[one].second, &b = areas[other].second;
          constexpr float kTolerance = 4;
          // The size of the common part, negative where the two are apart. Spans of 0 to 100 and
          // 98 to 200 share 2, which is below the tolerance. It fails only when both width and
          // height reach 4.
          auto common = glm::min(a.Max, b.Max) - glm::max(a.Min, b.Min);
          CHECK_MESSAGE((common.x < kTolerance || common.y < kTolerance), areas[one].first, " lies on ",
                        areas[other].first);
        }
      }
    });
  }
}
