#include "MapLand.h"

#include <cmath>
#include <numbers>

namespace {
constexpr double kTop = -700, kBottom = 2300;  // beyond what the tallest screen shows

Wave Swinging(MapPlan& plan, const Layer& layer, double middle, double swing, double apart) {
  Wave wave;
  auto [from, to] = plan.SpanOf(layer);
  double side = 1;
  for (double x = from - apart; x < to + 3 * apart; x += apart * plan.Between(0.7, 1.3), side = -side) {
    wave.Knots.push_back({x, middle + side * swing * plan.Between(0.3, 1)});
  }
  return wave;
}

void DrawSky(MapPlan& plan) {
  constexpr double kHorizon = 450, kPiece = 360;
  auto& sky = plan.Sky;
  auto [from, to] = plan.SpanOf(sky);
  Hue high = plan.HueOf("sky1"), low = plan.HueOf("sky2");
  sky.Area(high, {{from, kTop}, {to, kTop}, {to, 170}, {from, 170}});
  struct Band {
    double Top, Bottom, Share;
  };
  for (auto [top, bottom, share] : {Band{110, 250, 0.25}, {200, 340, 0.52}, {285, kHorizon, 0.8}}) {
    Wave edge = Swinging(plan, sky, top, 24, 900);
    for (double x = from; x < to; x += kPiece) {
      Points outline = edge.Along(x, x + kPiece + 4, 60);
      outline.insert(outline.end(), {{x + kPiece + 4, bottom}, {x, bottom}});
      sky.Area(high.Mixed(low, share), outline);
    }
  }
  if (plan.Row.Hour == "night") {
    for (double x = from; x < to; x += plan.Between(20, 90)) {
      double size = plan.Between(2, 5);
      sky.Oval(plan.HueOf("sun").Faint(plan.Between(0.4, 0.9)), {x, plan.Between(-260, 260)}, {size, size});
    }
  }
  Point sun{plan.Between(1900, 2500), plan.Between(170, 250)};  // it crosses the screen in the course of the map
  for (auto [radius, alpha] : {std::pair(230., 0.22), {150, 0.4}, {80, 1}}) {
    sky.Oval(plan.HueOf("sun").Faint(alpha), sun, {radius, radius});
  }
}

void DrawClouds(MapPlan& plan) {
  auto& things = plan.Clouds.Things;
  auto [from, to] = plan.SpanOf(plan.Clouds);
  for (double x = from; x < to; x += plan.Between(560, 900)) {
    things.push_back({"cloud", {x, plan.Between(130, 290)}, plan.Between(0.55, 1.05)});
    if (plan.OneIn(2)) things.push_back({"cloud", {x + 300, plan.Between(-190, -20)}, plan.Between(0.8, 1.25)});
    if (plan.OneIn(5)) {
      things.push_back({"balloon", {x + 330, plan.Between(190, 270)}, plan.Between(0.45, 0.65)});
    } else if (plan.OneIn(2)) {
      Point first{x + 260, plan.Between(110, 230)};
      for (int i = 0, count = 1 + plan.Chance(3); i < count; ++i) {
        things.push_back({"bird", {first.X + 54 * i, first.Y - 22 * (i % 2)}, 1 - 0.15 * i});
      }
    }
  }
}

/// Gives 0 at the foot to 1 at the top, for a place from -1 to 1.
double HillProfile(const std::string& kind, double place) {
  double round = (1 + std::cos(place * std::numbers::pi)) / 2;
  if (kind == "peaks") return (std::hypot(1, 0.09) - std::hypot(place, 0.09)) * 1.25;
  if (kind == "tables") return std::tanh(4 * round * round) * 0.8;
  return kind == "domes" ? std::pow(1 - place * place, 0.8) * 0.85 : round;
}

void DrawHills(MapPlan& plan) {
  constexpr double kFoot = 430;
  constexpr int kSteps = 40;
  auto [from, to] = plan.SpanOf(plan.Hills);
  for (bool isBehind : {true, false}) {
    Hue color = plan.HueOf("far").Mixed(plan.HueOf("sky2"), isBehind ? 0.42 : 0);
    for (double x = from + plan.Between(0, 500); x < to; x += plan.Between(520, 1150)) {
      double height = plan.Between(130, 220) + (isBehind ? 40 : 0), half = height * plan.Between(2.2, 3.2);
      Points outline;
      for (int i = 0; i <= kSteps; ++i) {
        double place = 2. * i / kSteps - 1;
        outline.push_back({x + half * place, kFoot - height * HillProfile(plan.Row.Hills, place)});
      }
      outline.insert(outline.end(), {{x + half, kFoot + height * 1.3}, {x - half, kFoot + height * 1.3}});
      plan.Hills.Area(color, outline);
    }
  }
}

/// One row of the quilt: patches side by side below a ridge, with seams between them.
struct QuiltRow {
  double Ridge, Swing, Bottom;
  double Narrowest, Widest;  // its patches
  double Stitch;             // the width of its seams
  std::vector<Hue> Hues;     // taken in turn
  std::vector<std::string> Cloths;
};

Wave DrawRow(MapPlan& plan, Layer& layer, const QuiltRow& row) {
  constexpr double kStep = 60, kSlant = 130;
  auto [from, to] = plan.SpanOf(layer);
  Wave ridge = Swinging(plan, layer, row.Ridge, row.Swing, row.Widest * 1.2);
  layer.Line(Hue::Of("#2b3350").Faint(0.07), ridge.Along(from, to, kStep), {row.Stitch * 6});

  std::vector<Points> seams;
  std::string cloth;
  std::size_t turn = 0;
  for (double x = from, next; x < to; x = next) {
    next = x + plan.Between(row.Narrowest, row.Widest);
    double top = ridge.At(x), slant = plan.Between(-kSlant, kSlant) * std::min(1., (row.Bottom - top) / 330);
    auto& seam = seams.emplace_back();
    for (double share = 0; share <= 1; share += 0.125) {
      seam.push_back({x + slant * share * (1.5 - share / 2), std::lerp(top, row.Bottom, share)});
    }
    Points outline = ridge.Along(x, next + 3, kStep);
    outline.insert(outline.end(), {{next + kSlant, ridge.At(next) + 70}, {next + kSlant + 20, row.Bottom}});
    outline.insert(outline.end(), seam.rbegin(), seam.rend() - 1);
    for (auto before = cloth; cloth == before && (cloth = plan.Any(row.Cloths)) != "Sprigs";) continue;
    layer.Area(row.Hues[turn++ % row.Hues.size()], outline, cloth);
  }

  Hue thread = plan.HueOf("seam").Mixed(Hue::Of("#fff6d8"), layer.Distance);
  layer.Line(Hue::Of("#fff6d8").Faint(0.16), ridge.Along(from, to, kStep, row.Stitch * 2), {row.Stitch * 4});
  layer.Stitches(thread, ridge.Along(from, to, kStep, 15), row.Stitch);
  for (auto& seam : seams) layer.Stitches(thread, {seam.begin() + 1, seam.end()}, row.Stitch);
  return ridge;
}

void DrawFarQuilt(MapPlan& plan) {
  Hue green = plan.HueOf("mid"), crop = plan.HueOf("crop"), darker = green.Mixed(plan.HueOf("far"), 0.35);
  auto tinted = [&](const char* hue) { return crop.Mixed(Hue::Of(hue), plan.Row.Hour == "day" ? 1 : 0.3); };
  QuiltRow row{
      362,
      48,
      560,
      280,
      400,
      5,
      {green, crop, darker, tinted("#c9b3e6"), green, crop, darker, tinted("#f2b9b0"), green, tinted("#f2cf9a")},
      {"Cord", "Stripes", "Dots", "Checks"}};
  Wave ridge = DrawRow(plan, plan.Far, row);

  auto [from, to] = plan.SpanOf(plan.Far);
  for (double x = from; x < to; x += plan.Between(260, 620)) {
    if (plan.OneIn(4)) {
      plan.Far.Things.push_back({plan.SpriteFor("far_building"), {x, ridge.At(x) + 66}, plan.Between(0.25, 0.3)});
      continue;
    }
    auto tree = plan.SpriteFor(plan.OneIn(3) ? "far_tree" : "tree");
    for (int i = 0, count = 1 + plan.Chance(3); i < count; ++i, x += 38) {
      plan.Far.Things.push_back({tree, {x, ridge.At(x) + plan.Between(22, 34)}, plan.Between(0.22, 0.36)});
    }
  }
}
}  // namespace

void DrawBackdrop(MapPlan& plan) {
  DrawSky(plan);
  DrawClouds(plan);
  DrawHills(plan);
  DrawFarQuilt(plan);
}

// Loud cloth stays away from the road.
void DrawMeadow(MapPlan& plan) {
  Hue near = plan.HueOf("near"), near2 = plan.HueOf("near2"), near3 = plan.HueOf("near3");
  Hue pale = near.Mixed(plan.HueOf("seam"), 0.3), dark = near3.Mixed(Hue::Of("#285a34"), 0.14);
  const QuiltRow rows[] = {
      {478,
       30,
       860,
       400,
       620,
       7,
       {near2, near, near2, pale, near},
       {"Sprigs", "Sprigs", "Sprigs", "Dots", "Checks", "Stripes"}},
      {775, 70, 1290, 480, 680, 8, {near, near2}, {"Sprigs"}},
      {1205, 70, 1620, 480, 680, 8, {near3, near3.Mixed(near2, 0.4)}, {"Sprigs"}},
      {1575, 36, kBottom, 520, 760, 8, {dark, dark.Mixed(near3, 0.5)}, {"Sprigs", "Sprigs", "Cord"}},
  };
  for (auto& row : rows) DrawRow(plan, plan.Ground, row);
}
