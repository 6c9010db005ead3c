#include "engine/graphics/PictureChanges.h"

#include <glm/common.hpp>

#include "engine/content/BundleFormat.h"

namespace Engine {

Area Area::Within(const Area& other) const {
  Area both{glm::max(From, other.From), glm::min(To, other.To)};
  both.To = glm::max(both.From, both.To);
  return both;
}

Area Area::With(const Area& other) const {
  if (IsEmpty()) return other;
  return other.IsEmpty() ? *this : Area{glm::min(From, other.From), glm::max(To, other.To)};
}

std::vector<Area> FindChanges(const std::vector<Stroke>& before, std::vector<Stroke>& now,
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
    stroke.IsNew = found == end;
    if (stroke.IsNew) {
      stroke.Place = measure(stroke);
      add(stroke.Place);
    } else {
      for (; old < found; ++old) add(before[old].Place);
      stroke.Place = before[old++].Place;
    }
  }
  for (; old < before.size(); ++old) add(before[old].Place);
  return changed;
}

// ---- the backdrop

/// Neighbours on the same ground are painted together.
static void Join(std::vector<Repaint>& places) {
  auto join = [&](int along) {
    int across = 1 - along;
    std::vector<Repaint> joined;
    for (auto& place : places) {
      auto before = std::ranges::find_if(joined, [&](auto& other) {
        return other.Below == place.Below && other.First == place.First &&
               other.Place.To[along] == place.Place.From[along] &&
               other.Place.From[across] == place.Place.From[across] && other.Place.To[across] == place.Place.To[across];
      });
      if (before == joined.end()) {
        joined.push_back(place);
      } else {
        before->Place.To = place.Place.To;
      }
    }
    places = std::move(joined);
  };
  join(0);
  join(1);
}

std::vector<Repaint> Backdrop::Plan(const std::vector<Stroke>& strokes, const std::vector<Area>& changed, ivec2 size) {
  constexpr int kSide = 128;
  ivec2 count = (size + kSide - 1) / kSide;
  _squares.resize(size_t(count.x) * size_t(count.y));

  struct Content {
    Area Stale;
    int Strokes = 0, Unmoved = -1;  // Unmoved: those below the first new one
    std::uint64_t Look = 0, UnmovedLook = 0;
    size_t First = 0;  // above the ground
    bool IsOnGround = false;
  };
  std::vector<Content> contents(_squares.size());
  auto visit = [&](const Area& place, auto&& what) {
    if (place.IsEmpty()) return;
    ivec2 from = place.From / kSide, to = (place.To + kSide - 1) / kSide;
    for (int y = from.y; y < to.y; ++y) {
      for (int x = from.x; x < to.x; ++x)
        what(size_t(y * count.x + x), Area{ivec2(x, y) * kSide, ivec2(x + 1, y + 1) * kSide});
    }
  };
  for (auto& place : changed) {
    visit(place,
          [&](size_t at, const Area& square) { contents[at].Stale = contents[at].Stale.With(place.Within(square)); });
  }
  auto pass = [&](size_t at, size_t stroke, bool isNew) {
    auto& content = contents[at];
    if (content.Strokes == _squares[at].Strokes) {
      content.IsOnGround = content.Look == _squares[at].Look;
      content.First = stroke;
    }
    if (isNew && content.Unmoved < 0) {
      content.Unmoved = content.Strokes;
      content.UnmovedLook = content.Look;
    }
  };
  for (size_t i = 0; i < strokes.size(); ++i) {
    visit(strokes[i].Place, [&](size_t at, const Area&) {
      auto& content = contents[at];
      if (content.Stale.IsEmpty()) return;
      pass(at, i, strokes[i].IsNew);
      std::uint64_t both[]{content.Look, strokes[i].Look};
      content.Look = HashBytes(both, sizeof both);
      ++content.Strokes;
    });
  }

  std::vector<Repaint> places;
  for (size_t at = 0; at < _squares.size(); ++at) {
    auto& square = _squares[at];
    auto& content = contents[at];
    if (content.Stale.IsEmpty()) continue;
    pass(at, strokes.size(), true);
    if (square.Strokes == 0 || !content.IsOnGround) {
      square = {content.Unmoved, content.UnmovedLook, false, 0, content.Unmoved};
      places.push_back({content.Stale});
      continue;
    }
    if (square.IsKept) {
      places.push_back({content.Stale, Repaint::Ground::Kept, content.First});
    } else {
      ivec2 corner = ivec2(int(at) % count.x, int(at) / count.x) * kSide;
      places.push_back(
          {Area{corner, corner + kSide}.Within({ivec2(0), size}), Repaint::Ground::Painted, content.First});
      square.IsKept = true;
    }
    // Once what lay lowest has come to rest, the ground reaches higher.
    constexpr int kUses = 30;
    square.Lowest = std::min(square.Lowest, content.Unmoved);
    if (++square.Uses < kUses) continue;
    if (square.Lowest > square.Strokes) square.Strokes = 0;
    square.Uses = 0;
    square.Lowest = content.Unmoved;
  }
  Join(places);
  return places;
}

}  // namespace Engine
