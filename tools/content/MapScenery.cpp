/*
 * Fills the land with groups, single things and thickets, each put down only where a test finds
 * room. Two records decide that: plan.Taken holds the ground that is reserved, and _standing holds
 * the bodies of what has been placed, starting with what the rivers brought along. So rivers and
 * beds have to be in the plan before, and whatever is placed earlier wins over what comes later.
 * Add puts groups and single things into the plan and into _standing at once, which keeps the two
 * in step.
 */
#include "MapScenery.h"

#include <cmath>

namespace {
using Group = MapBook::Group;

class Scenery {
 public:
  explicit Scenery(MapPlan& plan) : _plan(plan) {
    for (auto& thing : plan.Standing.Things) _standing.push_back(BodyOf(thing));
  }

  /// The dog and the piggy sit beside the road, in turn: before it, or behind it where the row of buttons and badges
  /// along the lower edge would hide them.
  void KeepSpotsFree() {
    constexpr double kButtons = 1240;
    for (double x = 1500; x < _plan.Length - 500; x += 80) {
      auto [highest, lowest] = _plan.Road.Range(x - 150, x + 150);
      // Highest and lowest are meant as seen, so lowest is the greater y. If the road lies between
      // 940 and 1000 here, the spot before it would be at 1270, below the buttons' 1240, and the
      // one behind it at 620 is tried.
      for (Point spot : {Point{x, lowest + 270}, Point{x, highest - 320}}) {
        Box room{x - 110, spot.Y - 170, x + 110, spot.Y + 20};
        if (spot.Y > kButtons || _plan.IsTaken(room)) continue;
        _plan.Taken.push_back(room);
        (_plan.DogSpots.size() > _plan.PiggySpots.size() ? _plan.PiggySpots : _plan.DogSpots).push_back(spot);
        // Comes on top of the loop's 80, so two spots are at least 1580 apart. With equal counts
        // the dog is served, so it gets the first one.
        x += 1500;
        break;
      }
    }
  }

  /// Along the whole map, groups of the zone with a foot between these heights and about so much grass between them.
  void PlaceGroups(const std::string& zone, double highest, double lowest, double gap) {
    constexpr double kReturnsAfter = 8000, kFavouriteReturnsAfter = 5200;
    std::vector<const Group*> groups;
    for (auto& group : _plan.Book.Groups) {
      if (group.Zone == zone) groups.push_back(&group);
    }
    auto isFavourite = [&](const Group* group) { return std::ranges::count(_plan.Row.Favourites, group->Name) > 0; };
    std::map<const Group*, double> freeFrom;
    for (double x = _plan.Between(250, 500); x < _plan.Length + 300; x += 70) {
      _plan.Chance.Shuffle(groups);
      // After the shuffle, this brings the favourites to the front; within both halves the order
      // is still left to chance.
      std::ranges::partition(groups, isFavourite);
      for (auto* group : groups) {
        // A group not placed yet has a 0 in the map and is free everywhere. TryGroup comes second
        // because it places the group when it succeeds, which must not happen before the group may
        // return.
        if (x < freeFrom[group] || !TryGroup(*group, {x, _plan.Between(highest, lowest)})) continue;
        freeFrom[group] = x + (isFavourite(group) ? kFavouriteReturnsAfter : kReturnsAfter);
        x += gap * _plan.Between(0.7, 1.3);
        break;
      }
    }
  }

  /// Single things where there is room, each so far from all others.
  void Scatter(const std::string& word, double apart, double highest, double lowest, double scale, double clear) {
    for (double x = 0; x < _plan.Length + 200; x += apart * _plan.Between(0.5, 1.5)) {
      Point foot{x, _plan.Between(highest, lowest)};
      Layer::Thing thing{_plan.SpriteFor(word), foot, scale * Nearness(foot.Y) * _plan.Between(0.88, 1.12)};
      if (!thing.Sprite.empty() && HasRoom(thing, clear)) Add({thing});
    }
  }

  /// Cut by the lower edge of a wide screen, and again by that of a tall one.
  void PlaceThickets() {
    for (double foot : {1635., 1870.}) {
      for (double x = -200; x < _plan.Length + 400;
           x += _plan.OneIn(3) ? _plan.Between(800, 1500) : _plan.Between(280, 380)) {
        Layer::Thing thicket{_plan.SpriteFor("thickets"), {x, foot + _plan.Between(-30, 30)}, _plan.Between(0.85, 1.2)};
        Box box = _plan.BoxOf(thicket.Sprite, thicket.At, thicket.Scale);
        // The box is cut down by 90 at the sides and 70 at the top, so a thicket's outer leaves
        // may hang over taken ground. Thickets are not entered in _standing and may overlap each
        // other.
        if (!_plan.IsTaken({box.Left + 90, box.Top + 70, box.Right - 90, box.Bottom}))
          _plan.Front.Things.push_back(thicket);
      }
    }
  }

 private:
  /// Things grow towards the viewer.
  static double Nearness(double y) { return std::min(0.72 + (y - 500) * 0.00036, 1.05); }

  /// What a thing hides, without its shadow and the thin ends of its crown.
  Box BodyOf(const Layer::Thing& thing) const {
    Box box = _plan.BoxOf(thing.Sprite, thing.At, thing.Scale);
    double margin = (box.Right - box.Left) * 0.1;
    return {box.Left + margin, box.Top + 8, box.Right - margin, box.Bottom - 8};
  }

  bool HasRoom(const Layer::Thing& thing, double clear) const {
    // Clear is the distance to other bodies alone; towards taken ground it is a fixed 8. A
    // negative one lets things overlap: the far trees pass -14 and may stand 14 into each other.
    Box body = BodyOf(thing), near = body.Grown(clear);
    auto hides = [&](Point wheel) { return body.Overlaps({wheel.X - 110, wheel.Y - 150, wheel.X + 110, wheel.Y}); };
    return !_plan.IsTaken(body.Grown(8)) && !_plan.CoversRoad(body) && std::ranges::none_of(_plan.Wheels, hides) &&
           std::ranges::none_of(_standing, [&](const Box& other) { return other.Overlaps(near); });
  }

  bool TryGroup(const Group& group, Point at) {
    double side = _plan.OneIn(2) ? 1 : -1;
    std::vector<Layer::Thing> things;
    for (auto& part : group.Parts) {
      Layer::Thing thing{_plan.SpriteFor(part.Sprite), {at.X + part.X * side, at.Y + part.Y}, part.Scale};
      // Parts are tested against what stood before and not against each other, so a group may be
      // as dense as its recipe says. Nothing is added until all are tested, so a group that fails
      // leaves no trace.
      if (!thing.Sprite.empty() && HasRoom(thing, 0)) {
        things.push_back(thing);
      } else if (part.IsNeeded) {
        return false;
      }
    }
    Add(things);
    if (things.front().Sprite.starts_with("house"))
      DrawLane({things.front().At.X - 64 * things.front().Scale, things.front().At.Y});
    return true;
  }

  void Add(const std::vector<Layer::Thing>& things) {
    auto& standing = _plan.Standing.Things;
    for (auto& thing : things) {
      _standing.push_back(BodyOf(thing));
      (thing.Sprite == "pond" ? _plan.Ground.Things : standing).push_back(thing);
      // The offset grows with the thing: a mill of scale 0.5 gets its sails 134 above its foot.
      // The 0.01 sorts them just in front of what they belong to.
      auto attach = [&](const char* sprite, Point at) {
        standing.push_back({sprite,
                            {thing.At.X + at.X * thing.Scale, thing.At.Y + at.Y * thing.Scale},
                            thing.Scale,
                            thing.Foot + 0.01});
      };
      if (thing.Sprite.starts_with("mill")) attach("sails", {0, -268});
      if (thing.Sprite.starts_with("house")) attach("smoke", {96, -262});
    }
  }

  /// Draws a lane from a door down to the road, where nothing lies between.
  void DrawLane(Point door) {
    double road = _plan.Road.At(door.X), side = _plan.OneIn(2) ? 1 : -1;
    Box way{door.X - 70, door.Y + 30, door.X + 70, road - 60};
    if (_plan.IsTaken(way)) return;
    _plan.Taken.push_back(way);
    // A wave on its side, with y where a road has x. It runs on to the middle of the road, whose
    // sand is painted over its end later.
    Wave bends{{{door.Y - 10, 0},
                {std::lerp(door.Y, road, 0.3), -14 * side},
                {std::lerp(door.Y, road, 0.7), 40 * side},
                {road, 0}}};
    Points lane;
    for (auto [y, shift] : bends.Along(door.Y - 10, road, 16)) lane.push_back({door.X + shift, y});
    _plan.Ground.Line(Hue::Of("#d9c383").Times(_plan.HueOf("light")), lane, {42});
    _plan.Ground.Line(Hue::Of("#ecd9a0").Times(_plan.HueOf("light")), lane, {30});
  }

  MapPlan& _plan;
  std::vector<Box> _standing;
};
}  // namespace

void PlaceScenery(MapPlan& plan) {
  Scenery scenery(plan);
  // Has to come first, because it looks only at plan.Taken and would not notice groups or trees.
  // Groups come next, as they need more room than the single things that fill the rest.
  scenery.KeepSpotsFree();
  scenery.PlaceGroups("horizon", 535, 570, 780);
  scenery.PlaceGroups("behind", 690, 900, 420);
  scenery.PlaceGroups("before", 1270, 1470, 520);
  scenery.Scatter("tree", 210, 490, 560, 0.8, -14);
  scenery.Scatter("tree", 520, 640, 900, 0.95, 16);
  scenery.Scatter("shrub", 330, 600, 1480, 0.8, 30);
  scenery.Scatter("tree", 900, 1400, 1520, 0.85, 10);
  scenery.Scatter("small", 70, 580, 1760, 0.92, 46);
  scenery.PlaceThickets();
}
