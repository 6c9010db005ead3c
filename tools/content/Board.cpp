#include "Board.h"

#include <array>
#include <cmath>
#include <numbers>

namespace {

struct Point {
  double X, Y;
};
using Outline = std::array<Point, 8>;

// A card's rectangle with cut corners. The first four edges show all directions that its sides have.
Outline OutlineOf(const Card& card) {
  bool big = card.Is == Kind::Big;
  double w = big ? 234 : 180, h = big ? 364 : 280, outer = big ? 5.1 : 3.1, inner = big ? 24.1 : 20.1;
  double c = std::cos(card.Angle * std::numbers::pi / 180), s = std::sin(card.Angle * std::numbers::pi / 180);
  auto at = [&](double x, double y) { return Point{card.X + x * c - y * s, card.Y + x * s + y * c}; };
  double ax = (w - outer) / 2, ay = (h - inner) / 2, bx = (w - inner) / 2, by = (h - outer) / 2;
  return {at(-ax, ay), at(-bx, by), at(-bx, -by), at(-ax, -ay), at(ax, -ay), at(bx, -by), at(bx, by), at(ax, ay)};
}

bool Meet(const Outline& a, const Outline& b) {
  for (auto* of : {&a, &b}) {
    for (int i = 0; i < 4; ++i) {
      double x = (*of)[i].Y - (*of)[i + 1].Y, y = (*of)[i + 1].X - (*of)[i].X;
      auto along = [&](const Point& p) { return p.X * x + p.Y * y; };
      auto [low1, high1] = std::ranges::minmax(a, {}, along);
      auto [low2, high2] = std::ranges::minmax(b, {}, along);
      if (along(high1) < along(low2) || along(high2) < along(low1)) {
        return false;
      }
    }
  }
  return true;
}

}  // namespace

void Board::Pile() {
  int n = int(Cards.size());
  std::vector<Outline> outlines;
  for (auto& card : Cards) outlines.push_back(OutlineOf(card));
  Over.assign(n, 0);
  Buried.assign(n, 0);
  for (int i = n - 1; i >= 0; --i) {
    for (int j = i + 1; j < n; ++j) {
      if (std::hypot(Cards[i].X - Cards[j].X, Cards[i].Y - Cards[j].Y) < 433 && Meet(outlines[i], outlines[j])) {
        Over[i] |= Bit(j);
        Buried[i] |= Bit(j) | Buried[j];
      }
    }
  }
}

void Mirror(std::vector<Card>& cards) {
  for (auto& card : cards) {
    card.X = -card.X;
    card.Angle = -card.Angle;
  }
}

bool Touch(const Card& a, const Card& b) { return Meet(OutlineOf(a), OutlineOf(b)); }

std::pair<double, double> SpanOf(const std::vector<Card>& cards) {
  double low = 1e9, high = -1e9;
  for (auto& card : cards) {
    for (auto& p : OutlineOf(card)) {
      low = std::min(low, p.X);
      high = std::max(high, p.X);
    }
  }
  return {low, high};
}
