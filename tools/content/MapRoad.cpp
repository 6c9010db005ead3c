/*
 * Lays a map's road out as crests and troughs, sets the stones along it, and paints rivers, beds
 * and road into the plan. PlanRoad has to run first, since it fills the road's knots, the bridges
 * and the stones that the others read. Rivers and beds enter their boxes in plan.Taken, so beds
 * keep clear of water only if the rivers are drawn before them. The steps also share plan.Chance:
 * one draw more or fewer changes what chance gives from there on.
 */
#include "MapRoad.h"

#include <cmath>

#include "Levels.h"

namespace {
constexpr double kFirstStone = 900, kStonesApart = 262, kBesideBridge = 275, kAfterLastStone = 1640;

/// Crests and troughs in turn. At a bridge the road is level.
void WindRoad(MapPlan& plan, double length) {
  auto nextRiver = [&](double x) {
    return x + (plan.Row.IsWet ? plan.Between(4200, 6200) : plan.Between(8000, 12000));
  };
  double river = plan.Index ? plan.Between(1500, 5000) : 1900;
  bool isCrest = plan.Index % 2;
  for (double x = -500; x < length; x += plan.Between(640, 950), isCrest = !isCrest) {
    double y = isCrest ? plan.Between(860, 950) : plan.Between(1070, 1180);
    // Two knots of the same height, 380 apart, keep the road level with the bridge in their
    // middle. With a river due at 1900 and x at 2000, the knots are at 2000 and 2380 and the
    // bridge at 2190. The next river is counted from 2380, so Bridges stays in ascending order.
    if (x > river) {
      y = plan.Between(975, 1030);
      plan.Road.Knots.push_back({x, y});
      plan.Bridges.push_back(x + 190);
      river = nextRiver(x += 380);
    }
    plan.Road.Knots.push_back({x, y});
  }
}

/// So far along the road from x, or beyond the bridge that stands there.
double Walk(const MapPlan& plan, double x, double way) {
  constexpr double kStep = 4;
  // Measures along the curve and not along x, so that stones on a slope are as far apart as on
  // level road: where the road drops 3 in a step of 4, the step uses up 5.
  for (; way > 0; x += kStep) way -= std::hypot(kStep, plan.Road.At(x + kStep) - plan.Road.At(x));
  // Only moves x on, never back: beside a bridge at 2190, both 2000 and 2400 become 2465. With a
  // way of 0 this check is all that happens.
  for (double bridge : plan.Bridges) {
    if (std::abs(x - bridge) < kBesideBridge) return bridge + kBesideBridge;
  }
  return x;
}

void DrawRiver(MapPlan& plan, double x) {
  constexpr double kLake = 535, kMouth = 1860, kStep = 30;
  double bridge = plan.Road.At(x) + 40, side = plan.OneIn(2) ? 1 : -1;
  Wave bends{{{kLake, plan.Between(10, 70) * side},
              {plan.Between(660, 730), plan.Between(30, 80) * -side},
              {bridge - 60, 0},
              {bridge + 40, 0},
              {plan.Between(1400, 1500), plan.Between(150, 270) * -side},
              {kMouth, plan.Between(-60, 120) * side}}};  // for each y, how far it is beside the bridge
  Points middle, shade, seam;
  std::vector<double> water, bank;
  for (auto [y, shift] : bends.Along(kLake, kMouth, kStep)) {
    // The river widens from 62 at the lake to about 281 at the mouth. The slant turns its width
    // across the current into one along x: where it moves 3 sideways for 4 down, the slant is
    // 1.25, and a width of 100 spans 125.
    double width = 62 + (y - kLake) * 0.165, slant = std::hypot(1, (bends.At(y + 5) - bends.At(y - 5)) / 10);
    middle.push_back({x + shift, y});
    shade.push_back({x + shift - (width / 2 - 9) * slant, y});
    seam.push_back({x + shift + (width / 2 - 20) * slant, y});
    water.push_back(width);
    bank.push_back(width + 36);
    plan.Taken.push_back(
        {x + shift - width / 2 * slant - 20, y - kStep, x + shift + width / 2 * slant + 20, y + kStep});
  }
  Point lake{middle.front().X + plan.Between(-60, 60), kLake}, size{plan.Between(190, 260), 54};
  plan.Taken.push_back({lake.X - size.X, lake.Y - size.Y, lake.X + size.X, lake.Y + size.Y + 16});

  auto& ground = plan.Ground;
  Hue sand = Hue::Of("#ecd9a0").Times(plan.HueOf("light")), blue = plan.HueOf("water"), foam = Hue::Of("#e0f6f4");
  ground.Oval(sand, lake, {size.X + 18, size.Y + 14});
  ground.Line(sand, middle, bank);
  ground.Oval(blue, lake, size);
  ground.Line(blue, middle, water);
  ground.Line(Hue::Of("#2b3350").Faint(0.1), {shade.begin() + 2, shade.end()}, {16});
  ground.Stitches(foam.Faint(0.8), {seam.begin() + 3, seam.end()}, 6);
  auto ripple = [&](Point at, double half) {
    ground.Line(foam.Faint(0.7), {{at.X - half, at.Y}, {at.X + half, at.Y}}, {6});
  };
  for (std::size_t i = 5; i < middle.size(); i += 4 + std::size_t(plan.Chance(3))) {
    ripple({middle[i].X - water[i] * plan.Between(0, 0.2), middle[i].Y}, water[i] * 0.13);
  }
  for (double shift : {-0.55, 0.55}) ripple({lake.X + size.X * shift, lake.Y + plan.Between(-14, 14)}, 28);

  auto stand = [&](const char* word, Point at, double scale) {
    if (auto sprite = plan.SpriteFor(word); !sprite.empty()) plan.Standing.Things.push_back({sprite, at, scale});
  };
  // A share of 0.5 is the water's edge, so reeds at 0.95 stand on land while the ducks swim. The
  // greatest index used below is 27, so a longer kStep must still leave 28 points.
  auto on = [&](std::size_t i, double share) { return Point{middle[i].X + water[i] * share, middle[i].Y}; };
  stand("boat", {lake.X + plan.Between(-70, 70), lake.Y + 8}, 0.6 * side);
  stand(plan.OneIn(3) ? "lighthouse" : "willow", {lake.X - (size.X + 50) * side, lake.Y - 6}, 0.76);
  stand("reeds", {lake.X + (size.X - 10) * side, lake.Y + 50}, 0.6);
  stand("duck", on(7, -0.1), 0.66);
  stand("duck", on(23, 0), 0.85 * side);
  for (std::size_t i : {25u, 26u}) stand("duckling", on(i, i % 2 ? 0.12 : -0.16), 0.55 * side);
  stand("reeds", on(9, 0.95), 0.75);
  stand("reeds", on(24, -0.85 * side), 0.95);
  stand("rocks", on(27, 0.9 * side), 0.85);
}

struct BedShape {
  const char* Sprite;
  std::vector<std::array<Point, 3>> Ridges;  // as fields.svg draws them: start, control point, end
};
// PlaceBed tries these in order and may skip up to two at the start, so the smallest has to stay
// last: it is the one that is still tried when no other fits.
const std::vector<BedShape> kBedShapes = {
    {"bed_wide",
     {{{{-255, -50}, {28, -108}, {312, -93}}},
      {{{-284, 29}, {0, -28}, {284, -13}}},
      {{{-312, 109}, {-28, 51}, {255, 66}}}}},
    {"bed_deep",
     {{{{-263, -125}, {-29, -151}, {204, -99}}},
      {{{-243, -45}, {-9, -71}, {224, -19}}},
      {{{-224, 34}, {9, 8}, {243, 60}}},
      {{{-204, 114}, {29, 88}, {263, 140}}}}},
    {"bed_long", {{{{-335, -42}, {-11, -1}, {312, -59}}}, {{{-312, 37}, {11, 78}, {335, 20}}}}},
    {"bed_small", {{{{-150, -57}, {13, -26}, {177, -27}}}, {{{-177, 22}, {-13, 53}, {150, 52}}}}},
};

/// Finds room as near to the road as it can lie, above or below it; none where there is no room.
std::optional<Point> FindRoom(MapPlan& plan, const BedShape& shape, double x, bool isAbove) {
  constexpr double kHighest = 590, kLowest = 1530, kPlants = 26;
  for (double y = 1000; y > kHighest && y < kLowest; y += isAbove ? -12 : 12) {
    Box box = plan.BoxOf(shape.Sprite, {x, y}, 1);
    if (box.Top < kHighest || box.Bottom > kLowest) continue;
    // The side is checked because the road winds around the height where the search starts. Plants
    // rise above their bed and must not hide the road, hence the 26 more at the top; the outer 50
    // at each end are let off.
    if ((y < plan.Road.At(x)) != isAbove ||
        plan.CoversRoad({box.Left + 50, box.Top - kPlants, box.Right - 50, box.Bottom}))
      continue;
    if (!plan.IsTaken(box.Grown(24))) return Point{x, y};
  }
  return std::nullopt;
}

void Sow(MapPlan& plan, const BedShape& shape, Point at, int crop) {
  auto& bed = plan.Beds.emplace_back(shape.Sprite, at, plan.BoxOf(shape.Sprite, at, 1), crop);
  plan.Taken.push_back(bed.Covers);
  plan.Ground.Things.push_back({shape.Sprite, at});
  double apart = plan.Book.Crops.at(std::size_t(FirstCrop(plan.Index) + crop)).Apart;
  bool isStaggered = false;
  for (auto& [a, b, c] : shape.Ridges) {
    // The first ridge of the wide bed spans 567. With plants 60 apart, 537 / 60 rounds to 9 gaps,
    // so it holds 10 plants; the staggered ridge after it starts half a gap in and holds 9.
    int gaps = int(std::round((c.X - a.X - 30) / apart));
    for (double place = isStaggered ? 0.5 : 0; place <= gaps; ++place) {
      double t = 0.03 + 0.94 * place / gaps;
      auto along = [t](double p, double q, double r) { return std::lerp(std::lerp(p, q, t), std::lerp(q, r, t), t); };
      Point foot{at.X + along(a.X, b.X, c.X) + plan.Between(-4, 4), at.Y + along(a.Y, b.Y, c.Y) + 4};
      // The crop's stones to the left of the plant give its level: with 3 of them passed, it is 3
      // or 4. This is why the stones must be set before anything is sown.
      auto passed =
          std::ranges::count_if(plan.Stones[std::size_t(crop)], [&](Point stone) { return stone.X < foot.X; });
      bed.Plants.push_back({foot, plan.Between(0.9, 1.02), plan.Between(-4, 4), int(passed) + plan.Chance(2)});
      plan.Ground.Things.push_back({"seed", foot});
    }
    isStaggered = !isStaggered;
  }
}

/// The largest bed that has room between these two x, on the wanted side of the road if it can be.
bool PlaceBed(MapPlan& plan, int crop, double from, double to, bool isAbove) {
  for (bool above : {isAbove, !isAbove}) {
    for (std::size_t i = above ? std::size_t(plan.OneIn(3)) : std::size_t(plan.Chance(3)); i < kBedShapes.size(); ++i) {
      // Searches outwards from the middle: 0, 40, -40, 80, -80 and so on, until a step to the
      // right passes half the stretch.
      for (double off = 0; off <= (to - from) / 2; off = off > 0 ? -off : 40 - off) {
        auto room = FindRoom(plan, kBedShapes[i], (from + to) / 2 + off, above);
        if (room) {
          Sow(plan, kBedShapes[i], *room, crop);
          return true;
        }
      }
    }
  }
  return false;
}
}  // namespace

void PlanRoad(MapPlan& plan) {
  // Longer than the stones alone need, because wheels and bridges take up road too and the land
  // goes on behind the last stone. The true length is known only after the loop.
  WindRoad(plan, (FirstLevel(plan.Index + 1) - FirstLevel(plan.Index)) * kStonesApart * 1.3 + 8000);
  double x = Walk(plan, kFirstStone, 0);
  // Hands out the place where x stands and only then walks on. So after the last stone x is
  // already one gap further, which is where the goal goes.
  auto take = [&](double after) {
    Point place{x, plan.Road.At(x)};
    x = Walk(plan, x, after);
    return place;
  };
  for (int crop = FirstCrop(plan.Index); crop < FirstCrop(plan.Index + 1); ++crop) {
    auto& stones = plan.Stones.emplace_back();
    for (int i = 0; i < LevelsOf(crop); ++i) {
      stones.push_back(take(kStonesApart + plan.Between(-8, 14)));
      // From the third crop on, a wheel gets a place of its own halfway: with 15 levels, after the
      // seventh stone.
      if (crop >= 2 && i == LevelsOf(crop) / 2 - 1) plan.Wheels.push_back(take(kStonesApart));
    }
  }
  plan.Length = plan.Stones.back().back().X + kAfterLastStone;
  if (plan.Index + 1 == kMaps) {  // the masters league's badge stands between the two
    auto last = plan.Stones.back().back();
    x = Walk(plan, last.X + 1120, 0);
    plan.Stones.push_back({take(0)});
    plan.Taken.push_back({last.X + 290, last.Y - 260, last.X + 830, last.Y + 420});
  } else {
    plan.Goal = take(0);
  }
  std::erase_if(plan.Bridges, [&](double bridge) { return bridge > plan.Length + 600; });
}

void DrawRivers(MapPlan& plan) {
  for (double bridge : plan.Bridges) DrawRiver(plan, bridge);
}

void PlanBeds(MapPlan& plan) {
  constexpr double kBedsApart = 1150;
  bool isAbove = true;
  for (int crop = 0; crop < FirstCrop(plan.Index + 1) - FirstCrop(plan.Index); ++crop) {
    auto& stones = plan.Stones[std::size_t(crop)];
    double from = stones.front().X, length = stones.back().X - from;
    // A crop 5000 long gets 4 beds, one tried in each 1250. A stretch without room stays empty;
    // only a crop left with no bed at all is an error.
    int beds = std::max(2, int(std::round(length / kBedsApart))), placed = 0;
    for (int i = 0; i < beds; ++i, isAbove = !isAbove) {
      placed += PlaceBed(plan, crop, from + length * i / beds, from + length * (i + 1) / beds, isAbove);
    }
    if (!placed) throw std::runtime_error("map " + std::to_string(plan.Index + 1) + " has no room for a crop's bed");
  }
}

void DrawRoad(MapPlan& plan) {
  constexpr double kStep = 30, kUnderBridge = 160;
  auto [start, end] = plan.SpanOf(plan.Ground);
  auto& ground = plan.Ground;
  // Leaves out 160 on each side of a bridge: one at 2190 ends a stretch at 2030, and the next
  // starts at 2350. This relies on the bridges running from left to right.
  auto stretches = [&](double lower, auto draw) {
    double from = start;
    for (double bridge : plan.Bridges)
      draw(plan.Road.Along(std::exchange(from, bridge + kUnderBridge), bridge - kUnderBridge, kStep, lower));
    draw(plan.Road.Along(from, std::max(end, from + kStep), kStep, lower));
  };
  auto bays = [&](Hue color, Point radius) {
    for (auto& crop : plan.Stones) {
      for (auto [x, y] : crop) ground.Oval(color, {x, y + 14}, radius);
    }
    if (plan.Goal) ground.Oval(color, {plan.Goal->X, plan.Goal->Y + 14}, radius);
  };
  Hue light = plan.HueOf("light"), edge = Hue::Of("#d9a866").Times(light), sand = Hue::Of("#f3d9a4").Times(light);
  // The order of painting makes the rim: sand over edge leaves about 7 on each side of the road,
  // (98 - 84) / 2, and 7 around the bays, 112 - 105. The bays' sand comes last and covers the
  // stitches that run through them.
  stretches(10, [&](const Points& line) { ground.Line(Hue::Of("#4b2b3f").Faint(0.14), line, {98}); });
  stretches(0, [&](const Points& line) { ground.Line(edge, line, {98}); });
  bays(edge, {112, 84});
  stretches(-2, [&](const Points& line) { ground.Line(sand, line, {84}); });
  stretches(0, [&](const Points& line) { ground.Stitches(Hue::Of("#fffaf0").Times(light), line, 8); });
  bays(sand, {105, 77});
  for (double bridge : plan.Bridges) ground.Things.push_back({"bridge", {bridge, plan.Road.At(bridge)}});
}
