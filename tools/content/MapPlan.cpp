#include "MapPlan.h"

#include <cmath>
#include <numbers>

#include "MapLand.h"
#include "MapRoad.h"
#include "MapScenery.h"

Hue Hue::Of(const std::string& text) {
  auto part = [&](std::size_t at) { return std::stoi(text.substr(at, 2), nullptr, 16) / 255.; };
  return {part(1), part(3), part(5)};
}

Hue Hue::Mixed(const Hue& other, double share) const {
  return {std::lerp(R, other.R, share), std::lerp(G, other.G, share), std::lerp(B, other.B, share), A};
}

double Wave::At(double x) const {
  auto to = std::clamp(std::ranges::upper_bound(Knots, x, {}, &Point::X), Knots.begin() + 1, Knots.end() - 1);
  auto from = to - 1;
  double share = std::clamp((x - from->X) / (to->X - from->X), 0., 1.);
  return std::lerp(from->Y, to->Y, (1 - std::cos(share * std::numbers::pi)) / 2);
}

std::pair<double, double> Wave::Range(double from, double to) const {
  auto [least, most] = std::ranges::minmax(Along(from, to, 60), {}, &Point::Y);
  return {least.Y, most.Y};
}

Points Wave::Along(double from, double to, double step, double lower) const {
  Points line;
  int steps = std::max(1, int(std::ceil((to - from) / step)));
  for (int i = 0; i <= steps; ++i) {
    double x = std::lerp(from, to, double(i) / steps);
    line.push_back({x, At(x) + lower});
  }
  return line;
}

void Layer::Area(Hue color, Points outline, std::string cloth) {
  Shapes.push_back({"Area", color, std::move(outline), {}, std::move(cloth)});
}

void Layer::Oval(Hue color, Point middle, Point radius) {
  Points outline;
  int corners = int(10 + 1.7 * std::sqrt(radius.X)) / 2 * 2;
  for (int i = 0; i < corners; ++i) {
    double angle = 2 * std::numbers::pi * i / corners;
    outline.push_back({middle.X + radius.X * std::cos(angle), middle.Y + radius.Y * std::sin(angle)});
  }
  Area(color, std::move(outline));
}

static constexpr std::ptrdiff_t kStepsOfPiece = 14;

// The game draws a line without its first and last step, which give the ends their direction.
void Layer::Line(Hue color, const Points& line, std::vector<double> widths) {
  Points longer{line.front()};
  longer.insert(longer.end(), line.begin(), line.end());
  longer.push_back(line.back());
  if (widths.size() > 1) {
    widths.insert(widths.begin(), widths.front());
    widths.push_back(widths.back());
  }
  for (std::ptrdiff_t from = 0; from + 3 < std::ssize(longer); from += kStepsOfPiece) {
    auto to = std::min(from + kStepsOfPiece + 3, std::ssize(longer));
    Shapes.push_back({"Line",
                      color,
                      {longer.begin() + from, longer.begin() + to},
                      widths.size() > 1 ? std::vector(widths.begin() + from, widths.begin() + to) : widths});
  }
}

void Layer::Stitches(Hue color, const Points& line, double width) {
  for (std::ptrdiff_t from = 0; from + 1 < std::ssize(line); from += kStepsOfPiece) {
    auto to = std::min(from + kStepsOfPiece + 1, std::ssize(line));
    Shapes.push_back({"Stitches", color, {line.begin() + from, line.begin() + to}, {width}});
  }
}

MapPlan::MapPlan(const MapBook& book, int map)
    : Book(book), Index(map), Row(book.Maps.at(std::size_t(map))), Chance(std::uint64_t(map)) {
  for (auto step : {PlanRoad, DrawBackdrop, DrawMeadow, DrawRivers, PlanBeds, PlaceScenery, DrawRoad}) step(*this);
  for (auto* layer : {&Far, &Standing, &Front}) std::ranges::sort(layer->Things, {}, &Layer::Thing::Foot);
}

std::string MapPlan::SpriteFor(const std::string& word) {
  auto kind = Book.Kinds.find(word);
  std::string sprite = word == "tree" ? Any(Row.Trees) : kind != Book.Kinds.end() ? Any(kind->second) : word;
  auto swaps = Book.Swaps.find(Row.Hour);
  if (swaps != Book.Swaps.end() && swaps->second.contains(sprite)) sprite = swaps->second.at(sprite);
  return sprite == "-" ? "" : sprite;
}

Box MapPlan::BoxOf(const std::string& sprite, Point at, double scale) const {
  auto found = Book.Sprites.find(sprite);
  if (found == Book.Sprites.end()) throw std::runtime_error("the land has no sprite " + sprite);
  auto& row = found->second;
  double a = at.X + row.Left * scale, b = at.X + (row.Left + row.Width) * scale, size = std::abs(scale);
  return {std::min(a, b), at.Y + row.Top * size, std::max(a, b), at.Y + (row.Top + row.Height) * size};
}

std::pair<double, double> MapPlan::SpanOf(const Layer& layer) const {
  constexpr double kWidestScreen = 5600;
  return {-kWidestScreen / 2 * layer.Distance - 400,
          Length * (1 - layer.Distance) + kWidestScreen * layer.Distance + 400};
}

bool MapPlan::IsTaken(const Box& box) const {
  return std::ranges::any_of(Taken, [&](const Box& taken) { return taken.Overlaps(box); });
}

bool MapPlan::CoversRoad(const Box& box) const {
  constexpr double kAbove = 78, kBelow = 96, kBeside = 50;
  auto [highest, lowest] = Road.Range(box.Left - kBeside, box.Right + kBeside);
  return box.Bottom > highest - kAbove && box.Top < lowest + kBelow;
}
