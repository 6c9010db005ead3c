/*
 * Finds the words that a player can read behind a lesson, and fits the lesson's hole to them.
 * FindSeenWords collects the letters' areas in screen pixels, SignOf widens one such area to the
 * image that carries it, and CutBesideWords moves the hole's edges off the words. The steps share
 * no state beyond the SeenWords passed between them.
 */
#include "tutorials/core/SeenWords.h"

#include <glm/common.hpp>

#include "engine/graphics/Camera.h"
#include "engine/graphics/Screen.h"
#include "engine/scene/Scene.h"
#include "engine/text/Text.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "presentation/windows/WindowStage.h"
#include "tutorials/core/LabelPlace.h"

namespace Common::Tutorial {
using Engine::Rect, Engine::vec2;

// Neutral for Both: joined with any area, it gives that area. A text without visible letters keeps
// it, and FindSeenWords recognizes it by Max lying below Min.
static constexpr Rect kNothing{vec2(INFINITY), vec2(-INFINITY)};
static Rect Both(const Rect& one, const Rect& other) {
  return {glm::min(one.Min, other.Min), glm::max(one.Max, other.Max)};
}

/// Above a window, or on the map, a node's words are where their letters are, and not as wide as its rectangle.
static Rect AreaOfLetters(Engine::Text& text, const Engine::Camera* camera) {
  auto area = kNothing;
  for (auto& letter : text.Characters()) {
    if (letter.FirstVertex < 0) continue;
    for (auto corner : {letter.Place.Min, letter.Place.Max}) {
      auto world = text.Owner().ToWorld({corner, 0});
      vec2 pixel(camera ? camera->WorldToScreen(world) : world);
      area = Both(area, {pixel, pixel});
    }
  }
  return area;
}

std::vector<SeenWords> FindSeenWords(const Engine::Node& lessons) {
  constexpr float kSeen = 0.3f, kLarge = 0.05f;  // of the screen's height
  const Rect screen{vec2(0), Engine::Screen::Size()};
  auto* window = WindowStage::Uppermost();
  auto& top = window ? *window : Engine::Scene::Current().Root();
  std::vector<SeenWords> words;
  for (auto* text : top.AllBelow<Engine::Text>(Engine::Search::ActiveOnly)) {
    auto& node = text->Owner();
    // The lessons' own texts are left out, or a hole would be fitted to the words of the lesson
    // itself.
    if (node.IsBelow(lessons) || dynamic_cast<Engine::WorldText*>(text) || text->Get().empty()) continue;
    auto* canvas = Engine::Canvas::Around(node);
    if (!canvas || Engine::CanvasGroup::Of(node).Alpha < kSeen) continue;
    auto* camera = canvas->Root().ViewCamera();
    auto area = AreaOfLetters(*text, camera);
    if (area.Max.x <= area.Min.x || !screen.Contains(area.Center())) continue;
    // Screen pixels per unit of the text's height. On a screen 1000 high, font size 40 at 1.5
    // pixels per unit gives 60, above the limit of 50, and counts as large.
    float unit =
        (camera ? camera->WorldToScreen(node.ToWorld({0, 1, 0})).y - camera->WorldToScreen(node.ToWorld({0, 0, 0})).y
                : node.WorldScale().y);
    words.push_back({*text, area, text->FontSize() * unit > kLarge * screen.Max.y});
  }
  return words;
}

Rect SignOf(const SeenWords& words) {
  constexpr float kLargest = 0.12f;  // of the screen; what is larger is a window, and carries more
  auto* canvas = Engine::Canvas::Around(words.Text->Owner());
  auto screen = Engine::Screen::Size();
  // Climbs from the words towards the canvas, so the innermost fitting image wins. Hidden images
  // and those beside the words are passed over, but the first one that is too large ends the
  // search, as its parents are not considered either.
  for (auto* node = words.Text->Owner().Parent(); canvas && node && node != &canvas->Owner(); node = node->Parent()) {
    auto* image = node->Get<Engine::Image>();
    if (!image || !image->IsEnabled() || image->Color().a == 0) continue;
    auto area = AreaOnScreen(*node, canvas->Root().ViewCamera());
    if (area.Size().x * area.Size().y > kLargest * screen.x * screen.y) break;
    if (area.Contains(words.Area.Center())) return Both(area, words.Area);
  }
  return words.Area;
}

Rect CutBesideWords(const Rect& hole, const std::vector<SeenWords>& words) {
  constexpr float kMostOfThem = 0.7f, kLargestChange = 0.3f, kBorderOfSigns = 0.4f;
  auto cut = hole;
  // Each text is compared with the hole as the earlier ones left it, so the order of the words can
  // change the result.
  for (auto& [text, letters, isLarge] : words) {
    auto area = letters;
    // Room for the border of a sign: letters 50 high get 20 more above and below.
    if (isLarge) area.Min.y -= letters.Size().y * kBorderOfSigns, area.Max.y += letters.Size().y * kBorderOfSigns;
    auto common = glm::min(cut.Max, area.Max) - glm::max(cut.Min, area.Min);
    if (common.x <= 0 || common.y <= 0) continue;
    auto both = Both(cut, area);
    // The words lie wholly inside, so no edge goes through them.
    if (both.Min == cut.Min && both.Max == cut.Max) continue;
    // The larger relative change of the two sides, measured against the current hole.
    auto change = [&](const Rect& other) {
      auto share = glm::abs(other.Size() - cut.Size()) / cut.Size();
      return std::max(share.x, share.y);
    };
    auto best = both;  // all of them, or none
    if (common.x * common.y < kMostOfThem * area.Size().x * area.Size().y) {
      // Right of the words, above, left and below them. Take a hole 400 wide and words 200 wide
      // that reach 60 into it from the right: taking them in changes the width by 35%, ending at
      // their left edge by 15%, so the hole shrinks.
      for (auto less : {Rect{{area.Max.x, cut.Min.y}, cut.Max}, Rect{{cut.Min.x, area.Max.y}, cut.Max},
                        Rect{cut.Min, {area.Min.x, cut.Max.y}}, Rect{cut.Min, {cut.Max.x, area.Min.y}}}) {
        // A side has no positive size where the words reach past the hole's edge there.
        if (less.Size().x > 0 && less.Size().y > 0 && change(less) < change(best)) best = less;
      }
    }
    // If even the smallest change is too great, the edge stays as it is and goes through the
    // words.
    if (change(best) < kLargestChange) cut = best;
  }
  return cut;
}

}  // namespace Common::Tutorial
