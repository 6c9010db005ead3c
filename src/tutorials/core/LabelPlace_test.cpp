#include "tutorials/core/LabelPlace.h"

#include <doctest/doctest.h>

using namespace Common::Tutorial;
using Engine::Rect, Engine::vec2;

TEST_CASE("a label lies as near as it can to what it speaks of, and covers nothing") {
  constexpr Rect kRoom{{0, 0}, {1000, 600}}, kCard{{450, 200}, {550, 350}};
  constexpr vec2 kSize(300, 100);
  auto place = [&](vec2 wish, std::vector<InSight> inSight) { return FindLabelPlace(kSize, wish, inSight, kRoom); };

  CHECK(place({500, 100}, {{kCard}}) == vec2(500, 100));
  CHECK(place(kCard.Center(), {{kCard}}) == vec2(500, 400));                             // above it, towards the middle
  CHECK(place(kCard.Center(), {{kCard}, {{{0, 350}, {1000, 600}}}}) == vec2(500, 150));  // below it
  CHECK(place({990, 310}, {{{{900, 250}, {1000, 350}}}}) == vec2(850, 400));             // inside the room

  // Where something has to be covered, it is what counts least.
  CHECK(place(kCard.Center(), {{{{0, 0}, {1000, 350}}}, {{{0, 350}, {1000, 600}}, 0.2f}}).y >= 400);
}
