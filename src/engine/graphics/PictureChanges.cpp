#include "engine/graphics/PictureChanges.h"

#include <glm/common.hpp>

namespace Engine {

Area Area::Within(const Area& other) const {
  Area both{glm::max(From, other.From), glm::min(To, other.To)};
  both.To = glm::max(both.From, both.To);
  return both;
}

namespace {
/// The squares of a picture that these places touch.
class Squares {
 public:
  Squares(const std::vector<Area>& places, ivec2 size, int side)
      : _side(side), _count((size + side - 1) / side), _marks(size_t(_count.x) * size_t(_count.y)) {
    for (auto& place : places) {
      ivec2 from = place.From / side, to = (place.To + side - 1) / side;
      for (int y = from.y; y < to.y; ++y) std::fill_n(&At(from.x, y), to.x - from.x, true);
    }
  }

  /// As rectangles that don't overlap.
  std::vector<Area> TakeRects() {
    std::vector<Area> rects;
    for (int y = 0; y < _count.y; ++y) {
      for (int x = 0; x < _count.x; ++x) {
        if (!At(x, y)) continue;
        ivec2 to(x, y);
        while (to.x < _count.x && At(to.x, y)) ++to.x;
        auto isFull = [&](int row) { return std::all_of(&At(x, row), &At(x, row) + (to.x - x), std::identity()); };
        for (; to.y < _count.y && isFull(to.y); ++to.y) std::fill_n(&At(x, to.y), to.x - x, false);
        rects.push_back({ivec2(x, y) * _side, to * _side});
      }
    }
    return rects;
  }

 private:
  char& At(int x, int y) { return _marks[size_t(y * _count.x + x)]; }
  int _side;
  ivec2 _count;
  std::vector<char> _marks;
};
}  // namespace

static int Pixels(const Area& area) { return (area.To.x - area.From.x) * (area.To.y - area.From.y); }

/// Joins two at a time for as long as that is cheaper: each rectangle costs as much as some more pixels.
static void Join(std::vector<Area>& rects) {
  constexpr int kCostOfOne = 12'000;
  for (;;) {
    int best = kCostOfOne;
    size_t into = 0, from = 0;
    for (size_t i = 0; i < rects.size(); ++i) {
      for (size_t j = i + 1; j < rects.size(); ++j) {
        Area both{glm::min(rects[i].From, rects[j].From), glm::max(rects[i].To, rects[j].To)};
        int cost = Pixels(both) - Pixels(rects[i]) - Pixels(rects[j]);
        if (cost < best) std::tie(best, into, from) = std::tuple(cost, i, j);
      }
    }
    if (best == kCostOfOne) return;
    rects[into] = {glm::min(rects[into].From, rects[from].From), glm::max(rects[into].To, rects[from].To)};
    rects.erase(rects.begin() + long(from));
  }
}

std::vector<Area> FindChanges(const std::vector<Stroke>& before, std::vector<Stroke>& now, ivec2 size,
                              const std::function<Area(const Stroke&)>& measure) {
  constexpr size_t kNear = 64;  // how far ahead a stroke is looked for; one not found is only painted needlessly
  std::vector<Area> changed;
  auto add = [&](const Area& place) {
    if (!place.IsEmpty()) changed.push_back(place);
  };
  size_t old = 0;
  for (auto& stroke : now) {
    size_t end = std::min(before.size(), old + kNear), found = old;
    while (found < end && before[found].Look != stroke.Look) ++found;
    if (found == end) {
      stroke.Place = measure(stroke);
      add(stroke.Place);
    } else {
      for (; old < found; ++old) add(before[old].Place);
      stroke.Place = before[old++].Place;
    }
  }
  for (; old < before.size(); ++old) add(before[old].Place);

  constexpr size_t kMost = 80;
  for (int side = 32;; side *= 2) {
    auto rects = Squares(changed, size, side).TakeRects();
    if (rects.size() > kMost) continue;
    Join(rects);
    for (auto& rect : rects) rect = rect.Within({ivec2(0), size});
    return rects;
  }
}

}  // namespace Engine
