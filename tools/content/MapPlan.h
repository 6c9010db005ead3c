#pragma once
#include "Board.h"
#include "MapBook.h"

// A map as it is laid out. Lengths are those of the drawings: x from the map's left end, y downwards, and a wide screen
// shows y from 0 to 1536.

struct Point {
  double X = 0, Y = 0;
};
using Points = std::vector<Point>;

struct Box {
  double Left, Top, Right, Bottom;
  bool Overlaps(const Box& b) const { return Left < b.Right && b.Left < Right && Top < b.Bottom && b.Top < Bottom; }
  Box Grown(double by) const { return {Left - by, Top - by, Right + by, Bottom + by}; }
};

struct Hue {
  double R = 1, G = 1, B = 1, A = 1;
  static Hue Of(const std::string& text);  ///< "#rrggbb"
  Hue Mixed(const Hue& other, double share) const;
  Hue Times(const Hue& other) const { return {R * other.R, G * other.G, B * other.B, A}; }
  Hue Faint(double alpha) const { return {R, G, B, alpha}; }
};

/// A height for every x: level at each of its knots, and swinging from one to the next.
struct Wave {
  Points Knots;
  double At(double x) const;
  std::pair<double, double> Range(double from, double to) const;  ///< the least and the greatest y
  Points Along(double from, double to, double step, double lower = 0) const;
};

/// Drawn from back to front: the shapes, then the things.
struct Layer {
  struct Shape {
    const char* Kind;
    Hue Color;
    Points Outline;
    std::vector<double> Widths;
    std::string Cloth;
  };
  struct Thing {
    std::string Sprite;
    Point At;
    double Scale = 1;    // below 0: mirrored
    double Foot = At.Y;  // by which it is sorted
  };
  const char* Name;
  double Distance = 0;  // 0: it passes with the road; 1: it never passes
  bool IsLit = true;    // by the hour's light
  std::vector<Shape> Shapes;
  std::vector<Thing> Things;

  void Area(Hue color, Points outline, std::string cloth = "Plain");
  void Oval(Hue color, Point middle, Point radius);
  // Long ones are cut into pieces, so that the game draws only what is in sight.
  void Line(Hue color, const Points& line, std::vector<double> widths);
  void Stitches(Hue color, const Points& line, double width);
};

struct Bed {
  struct Plant {
    Point At;
    double Scale, Turn;
    int Level;  // of its crop, beside which it stands
  };
  std::string Sprite;
  Point At;
  Box Covers;
  int Crop;  // counted from the map's first
  std::vector<Plant> Plants;
};

struct MapPlan {
  MapPlan(const MapBook& book, int map);

  const MapBook& Book;
  const int Index;
  const MapBook::Map& Row;
  Dice Chance;

  double Length = 0;
  Wave Road;
  std::vector<Points> Stones;  // by crop; the last map has one more, for the levels to come
  std::optional<Point> Goal;   // behind the last stone of every other map: what a finished crop pays stands there
  Points Wheels, DogSpots, PiggySpots;
  std::vector<double> Bridges;
  std::vector<Bed> Beds;
  std::vector<Box> Taken;  // by water, beds, lanes and the animals' spots
  Layer Sky{"Sky", 0.96, false}, Clouds{"Clouds", 0.8, false}, Hills{"Hills", 0.6}, Far{"Far", 0.3}, Ground{"Ground"},
      Standing{"Standing"}, Front{"Front"};

  double Between(double least, double most) { return least + (most - least) * Chance(10001) / 10000; }
  bool OneIn(int count) { return Chance(count) == 0; }
  template <class T>
  const T& Any(const std::vector<T>& all) {
    return all[std::size_t(Chance(int(all.size())))];
  }
  Hue HueOf(const std::string& name) const { return Hue::Of(Book.Hues.at(Row.Hour).at(name)); }
  /// The sprite that a word stands for this time; empty: none in this hour.
  std::string SpriteFor(const std::string& word);
  Box BoxOf(const std::string& sprite, Point at, double scale) const;
  /// The lowest and the highest x at which a layer has to be drawn.
  std::pair<double, double> SpanOf(const Layer& layer) const;
  bool IsTaken(const Box& box) const;
  /// The road counts with its stones and their stars.
  bool CoversRoad(const Box& box) const;
};
