#include "tutorials/core/LabelPlace.h"

#include <doctest/doctest.h>

using namespace Common::Tutorial;
using Engine::Rect, Engine::vec2;

TEST_CASE("a label lies as near as it can to what it speaks of, and covers nothing") {
  constexpr Rect kRoom{{0, 0}, {1000, 600}}, kCard{{450, 200}, {550, 350}};
  auto place = [&](const Rect& subject, std::vector<InSight> kept, float arrow = 0) {
    kept.push_back({subject});
    return LabelSpace{subject, kRoom, std::move(kept), arrow}.FindBest({300, 100}).Center();
  };

  CHECK(place(kCard, {}) == vec2(500, 400));                           // above it, towards the middle
  CHECK(place(kCard, {{{{0, 350}, {1000, 600}}}}) == vec2(500, 150));  // below it
  CHECK(place({{900, 300}, {1000, 400}}, {}) == vec2(850, 250));       // inside the room
  CHECK(place(kCard, {}, 80) == vec2(500, 480));                       // one arrow away
  // Where there is no room for the arrow, the words do without it.
  CHECK(place(kCard,
              {{{{0, 450}, {1000, 600}}}, {{{0, 0}, {340, 600}}}, {{{660, 0}, {1000, 600}}}, {{{0, 0}, {1000, 200}}}},
              80) == vec2(500, 400));

  // Where something has to be covered, it is what counts least.
  CHECK(place({{0, 0}, {1000, 350}}, {{{{0, 350}, {1000, 600}}, 0.2f}}).y >= 400);
}
