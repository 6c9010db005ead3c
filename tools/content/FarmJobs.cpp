/*
 * Turns the description in farm.json into jobs for the Builder: node trees as JSON text, icon
 * atlases and chapter photos. AddFarms reads the shared inputs once and runs one SeasonMaker per
 * season, then adds the snapshot views and the replay variants. WithReplaced fills the placeholder
 * words of pieces and templates, and NodeIn finds the nodes that get positions, children or
 * components. Places stay in the drawings' units until InWorld turns them over. Item ids, sprite
 * names and asset keys are built alike in several methods, so they must change together.
 */
#include "FarmJobs.h"

#include <nlohmann/json.hpp>

#include "ArtJobs.h"
#include "Builder.h"
#include "Files.h"

namespace fs = std::filesystem;

namespace {

using Json = nlohmann::ordered_json;
using std::to_string;

constexpr double kFarmHeight = 1536;  // the drawings count downwards from the top, the game upwards from the bottom
constexpr double kLifeSeconds = 9.6;  // of the loop in which all things move

Json ReadFarmFile(const fs::path& file) {
  Json read;
  InFile(file, [&](const std::string& text) { read = Json::parse(text); });
  return read;
}

// Looks depth first, the node itself before its children, so of several nodes with one name the
// first in the tree is found. Every node visited must have a name, or at() throws.
Json* FindNode(Json& node, const std::string& name) {
  if (node.at("name") == name) return &node;
  if (!node.contains("children")) return nullptr;
  for (auto& child : node["children"]) {
    if (auto* found = FindNode(child, name)) return found;
  }
  return nullptr;
}

// Turns a missing node into a failure. The reference points into the tree and lasts only until an
// array or object above it grows.
Json& NodeIn(Json& top, const std::string& name) {
  if (auto* found = FindNode(top, name)) return *found;
  throw std::runtime_error(top.at("name").get<std::string>() + " has no node " + name);
}

Json WithReplaced(const Json& tree, const std::map<std::string, std::string>& words) {
  // The work is done on the dumped text, so words are found in keys and inside longer strings too.
  // They are replaced in the map's sorted order, each in the result of the one before, and the
  // replacements go in unescaped; the result must still be valid JSON.
  auto text = tree.dump();
  for (auto& [what, with] : words) text = Replaced(text, what, with);
  return Json::parse(text);
}

Json InWorld(const Json& at) { return {at[0], kFarmHeight - at[1].get<double>()}; }
Json Scale(double x, double y) { return {x, y, 1}; }
// Mirroring is a negative x scale: a mirrored part with scale 0.5 gets [-0.5, 0.5, 1].
Json ScaleOf(const Json& part) {
  double scale = part.value("scale", 1.);
  return Scale(part.value("mirrored", false) ? -scale : scale, scale);
}

Json SpriteNode(const std::string& name, const std::string& sprite, const Json& position, const Json& scale,
                int order) {
  Json renderer{{"type", "SpriteRenderer"}, {"sprite", sprite}, {"sortingOrder", order}};
  return {{"name", name}, {"position", position}, {"scale", scale}, {"components", Json::array({renderer})}};
}

/// What a chapter's photo shows of the farm: built in part, as it was on the day.
class PhotoMaker {
 public:
  /// The things' own colours stand in the season's atlas.
  PhotoMaker(const Json& book, const AtlasRow& things) : _book(book), _things(things) {}

  void Add(const std::string& thing, const std::string& sprite, bool isBuilt) {
    auto& row = _book.at("things").at(thing);
    double y = row.at("at")[1];
    auto drawn = Use(sprite);
    if (isBuilt) {
      for (auto& part : row.value("life", Json::array())) drawn += Placed(part, Use(part.at("sprite")));
    }
    // Things with equal y keep the order in which they were added, so scenery, added first by
    // AddPhoto, lies beneath.
    _parts.emplace(y, Placed(row, drawn));
  }
  void AddScenery() {
    for (auto& part : _book.at("scenery")) {
      _parts.emplace(part.at("at")[1].get<double>(), Placed(part, Use(part.at("sprite"))));
    }
  }
  /// The body of an SVG file in the units of the farm's drawings.
  std::string Body() const {
    std::string body = "<use href='homestead.svg#ground'/><use href='homestead.svg#lanes'/>";
    for (auto& [y, part] : _parts) body += part;
    return body;
  }

 private:
  std::string Use(const std::string& sprite) const {
    for (auto& row : _things.Sprites) {
      if (row.Name != sprite) continue;
      // A drawing such as homestead#barn_1 must become homestead.svg#barn_1, the form that
      // Drawings::Document looks up. The colour is set both ways, so that the drawing can inherit
      // it as its fill or through currentColor.
      return "<g color='" + row.Color + "' fill='" + row.Color + "'><use class='" + row.Class + "' href='" +
             Replaced(row.Drawing, "#", ".svg#") + "'/></g>";
    }
    throw std::runtime_error("the farm has no sprite " + sprite);
  }
  static std::string Placed(const Json& part, const std::string& drawn) {
    double scale = part.value("scale", 1.);
    auto& at = part.at("at");
    // SVG applies the scale first and then the shift, so the drawing's own origin lands on the
    // part's place whatever its size.
    return "<g transform='translate(" + at[0].dump() + " " + at[1].dump() + ") scale(" +
           to_string(part.value("mirrored", false) ? -scale : scale) + " " + to_string(scale) + ")'>" + drawn + "</g>";
  }

  const Json& _book;
  const AtlasRow& _things;
  std::multimap<double, std::string> _parts;  // by their feet: the nearer ones cover the others
};

class SeasonMaker {
 public:
  SeasonMaker(Builder& builder, const fs::path& content, const Json& book, const Json& season)
      : _builder(builder), _content(content), _book(book), _season(season), _id(season.at("id")) {}

  /// The season's volume of the Hall of Farms: its book, and a photo for each chapter.
  void AddBook(const std::shared_ptr<Drawings>& drawings, const std::vector<AtlasRow>& atlases) {
    const std::map<std::string, std::string> season{{"$season", to_string(_id)}};
    Write("SpineMainBook" + to_string(_id), WithReplaced(Piece("season_book"), season));
    Write("HallOfFarms_" + to_string(_id) + "_SnapshotSpineBook", WithReplaced(Piece("snapshot_book"), season));

    auto things = std::ranges::find(atlases, Key("Things"), &AtlasRow::Name);
    if (things == atlases.end()) throw std::runtime_error("there is no atlas " + Key("Things"));
    int chapters = int(_season.at("chapters").size());
    for (int chapterId = 1; chapterId <= chapters; ++chapterId) AddPhoto(chapterId, *drawings, *things);
  }

  void Add(const std::shared_ptr<Drawings>& drawings) {
    Json areas = Json::array();
    for (auto& chapter : _season.at("chapters")) {
      int chapterId = int(areas.size()) + 1;
      auto& tasks = _book.at("chapters").at(chapter.get<std::string>());
      areas.push_back(AddChapter(chapterId, tasks));
      AddIcons(chapterId, tasks, drawings);
      AddIntro(chapterId, tasks);
    }
    // The decorations take the next id after the chapters and must stay last: AddWorld leaves out
    // the last area for the second farm.
    areas.push_back(AddDecorations(int(areas.size()) + 1));
    AddDecoStore(drawings);
    AddWorld(areas);
    for (auto& [key, fallback] : _book.at("seasonal").items()) Write(Key(key), InSeason(Template(fallback)));
  }

 private:
  std::string Key(const std::string& what) const { return "Farm_" + to_string(_id) + "_" + what; }
  // A sprite is named by its atlas and its own name in brackets: barn_1 of season 2 is
  // Farm_2_Things[barn_1].
  std::string Sprite(const std::string& name) const { return Key("Things[") + name + "]"; }
  std::string ChapterIcon(int chapterId) const { return Key("Chapter_" + to_string(chapterId) + "_icon"); }
  std::string TaskIcons(int chapterId, int taskId) const {
    return Key("TaskIcon_" + to_string(chapterId) + "_" + to_string(taskId));
  }
  const Json& Thing(const Json& name) const { return _book.at("things").at(name.get<std::string>()); }
  /// The numbers of the thing's drawings, in the order in which this season offers them.
  Json SkinsOf(const Json& thing) const { return thing.value("skins", false) ? _season.at("skins") : Json::array({1}); }

  Json Piece(const std::string& name) const { return ReadFarmFile(_content / "farms" / (name + ".json")); }
  Json Template(const std::string& key) const { return ReadFarmFile(_content / "templates/farm" / (key + ".json")); }
  Json InSeason(const Json& fallback) const {
    // The first chapter's icon stands for the season. Atlas and sprite share one name, as AddIcons
    // makes them.
    return WithReplaced(fallback, {{"FarmCommon[emblem]", ChapterIcon(1) + "[" + ChapterIcon(1) + "]"}});
  }
  // The Builder counts this source file among the inputs of what is added here, so a change to
  // this code makes those jobs run again.
  void Write(const std::string& key, const Json& tree) { _builder.Add(TextJob(key, "farm", tree.dump())); }

  /// Adds the small parts that move, and their tracks to the loop of the built item.
  void AddLife(Json& item, Json& figure, const Json& thing) const {
    auto& loop = figure["animations"][1];
    loop["length"] = kLifeSeconds;
    for (int index = 0; auto& part : thing.value("life", Json::array())) {
      auto name = "Life" + to_string(index++);
      auto& at = part.at("at");
      // Two nodes for each part: the outer holds place and scale, the inner is what the tracks
      // move, so a motion is written once and follows each part's size and mirroring. The place is
      // relative to the thing, hence y changes its sign without kFarmHeight.
      Json place{{"name", name}, {"position", {at[0], -at[1].get<double>()}}, {"scale", ScaleOf(part)}};
      place["children"].push_back(SpriteNode("Part", Sprite(part.at("sprite")), {0, 0}, Scale(1, 1), index));
      NodeIn(item, "New")["children"].push_back(place);

      auto& motion = _book.at("motions").at(part.at("moves").get<std::string>());
      double seconds = motion.at("seconds");
      for (Json track : motion.at("tracks")) {
        auto once = std::exchange(track["keys"], Json::array());
        // Repeats the motion to fill the loop: with 3.2 seconds it runs three times, and a key at
        // 0.5 comes again at 3.7 and 6.9. A length that doesn't divide 9.6 won't end with the
        // loop; 4 seconds gives two rounds that end at 8.
        for (int round = 0; round < std::lround(kLifeSeconds / seconds); ++round) {
          for (Json key : once) {
            key["at"] = key.value("at", 0.) + round * seconds;
            track["keys"].push_back(key);
          }
        }
        track["node"] = "Body/New/" + name + "/Part";
        loop["tracks"].push_back(track);
      }
    }
  }

  /// A copy of the piece at the thing's place, in an area that stands at `origin`.
  Json MakeItem(Json item, const std::string& itemId, const Json& thing, const Json& origin) const {
    auto place = InWorld(thing.at("at"));
    double width = thing.at("size")[0], height = thing.at("size")[1], scale = thing.value("scale", 1.);
    item = WithReplaced(item, {{"$item", itemId}, {"$body", itemId + "/Body"}});
    item["name"] = itemId;
    item["position"] = {place[0].get<double>() - origin[0].get<double>(),
                        place[1].get<double>() - origin[1].get<double>()};
    item["scale"] = ScaleOf(thing);
    auto& view = item["components"][0];
    view["_itemId"] = itemId;
    // The camera aims at 40 percent of the shown height, at most 200: at scale 1 a height of 400
    // gives 160, and one of 600 stops at 200.
    view["_cameraAimTargetCustomPosition"] = {0, std::min(0.4 * height * scale, 200.), 0};
    if (thing.contains("life")) view["_priorityConfig"]["_priorities"][itemId] = 2;
    // The order is the y of the feet in the drawings, so things lower in the picture cover those
    // behind. AddWorld orders the scenery by the same measure.
    NodeIn(item, "Body")["components"][0]["sortingOrder"] = thing.at("at")[1];
    NodeIn(item, "Magic")["scale"] = Scale(std::max(width, height) / 500, std::max(width, height) / 500);
    AddLife(item, item["components"][1]["data"], thing);
    return item;
  }

  Json MakeBuilding(const std::string& name, const std::string& itemId, const Json& origin) const {
    auto& thing = Thing(name);
    auto skins = SkinsOf(thing);
    // The building starts with the season's first skin: with skins [3, 1], $new is drawing 3.
    // Drawing 0 is the state before it is built.
    auto piece = WithReplaced(
        Piece("building"),
        {{"$old", Sprite(name + "_0")}, {"$new", Sprite(name + "_" + skins[0].dump())}, {"$dry", Sprite("dry")}});
    auto item = MakeItem(piece, itemId, thing, origin);

    // The item is already scaled, so its ground is divided by that scale. A dry box of [30, 20,
    // 200, 100] at scale 2 gives position [15, -10] and scale [100, 50]; without one the ground
    // shrinks to nothing.
    double scale = thing.value("scale", 1.);
    auto dry = thing.value("dry", Json{0, 0, 0, 0});
    NodeIn(item, "Ground")["position"] = {dry[0].get<double>() / scale, -dry[1].get<double>() / scale};
    NodeIn(item, "Ground")["scale"] = Scale(dry[2].get<double>() / scale, dry[3].get<double>() / scale);
    if (skins.size() == 1) return item;
    Json slot{{"name", "skin_switch"}, {"node", "Body/New/Picture"}};
    // Skin ids count the season's order, not the drawings: with skins [3, 1], skin_1 shows drawing
    // 3 and skin_2 drawing 1. AddIcons numbers its sprites the same way.
    for (int skinId = 1; auto& drawing : skins) {
      slot["attachments"].push_back(
          {{"name", "skin_" + to_string(skinId++)}, {"sprite", Sprite(name + "_" + drawing.dump())}});
    }
    item["components"][1]["data"]["slots"].push_back(slot);
    return item;
  }

  /// An area stands in the middle of the box around its things.
  static Json MakeArea(const char* type, int id, const std::vector<const Json*>& things) {
    // A thing's place is the middle of its foot, so its box spreads to both sides and upwards. One
    // at world (100, 100) with size 40 by 60 gives left 80, right 120, bottom 100 and top 160:
    // centre (100, 130), box 40 by 60. The start values need at least one thing to give way.
    double left = 1e9, right = -1e9, bottom = 1e9, top = -1e9;
    for (auto* thing : things) {
      auto place = InWorld(thing->at("at"));
      double x = place[0], y = place[1], width = thing->at("size")[0], height = thing->at("size")[1];
      left = std::min(left, x - width / 2);
      right = std::max(right, x + width / 2);
      bottom = std::min(bottom, y);
      top = std::max(top, y + height);
    }
    Json view{{"type", type}, {"_id", id}, {"_boundBoxSize", {right - left, top - bottom}}};
    return {{"name", "Area_" + to_string(id)},
            {"position", {(left + right) / 2, (bottom + top) / 2}},
            {"components", Json::array({view})}};
  }

  /// Writes the items; the area itself goes into the season's template.
  Json AddChapter(int chapterId, const Json& tasks) {
    std::vector<const Json*> things;
    for (auto& name : tasks) things.push_back(&Thing(name));
    auto area = MakeArea("FarmChapterAreaView", chapterId, things);
    const Json origin = area["position"];

    Json items{{"name", "Items"}}, config;
    auto& stages = config["_configs"];
    // Stage 0 lists every item of the chapter in its unbuilt state; each later stage lists only
    // what its task builds.
    stages.push_back({{"Transitions", Json::array()}});
    Json points;
    for (auto& name : tasks) {
      // Stage 0 is already there, so the size gives task_1 for the first task, in step with the
      // ids from 1 in AddIcons and AddIntro.
      auto taskItem = "task_" + to_string(stages.size());
      std::map<std::string, std::string> built{{taskItem, name}};
      if (auto companion = Thing(name).value("companion", ""); !companion.empty()) built[companion] = companion;
      Json stage;
      for (auto& [itemId, thing] : built) {
        items["children"].push_back(MakeBuilding(thing, itemId, origin));
        stages[0]["Transitions"].push_back({{"TaskId", itemId}, {"TargetAnimationId", "stage_0"}});
        stage["Transitions"].push_back(
            {{"TaskId", itemId}, {"TargetAnimationId", "stage_1"}, {"TransitionAnimationId", "stage_0-1"}});
      }
      stages.push_back(stage);
      auto tip = InWorld(Thing(name).at("tip"));
      points.push_back(
          {{"TaskId", taskItem},
           {"Position",
            {tip[0].get<double>() - origin[0].get<double>(), tip[1].get<double>() - origin[1].get<double>()}}});
    }
    // Set only after the loop: an ordered_json keeps its members in a vector, so a new one may
    // move _configs, to which stages refers.
    config["_points"] = points;
    area["components"][0]["_areaConfig"] = config;
    Write(Key("Area_" + to_string(chapterId)), items);
    if (HasSecondFarm()) Write("FarmV2_Area_" + to_string(chapterId), OfSecondFarm(items));
    return area;
  }

  Json AddDecorations(int areaId) {
    std::vector<const Json*> things;
    for (auto& thing : _book.at("decorations")) things.push_back(&thing);
    auto area = MakeArea("FarmDecoAreaView", areaId, things);
    Json items{{"name", "Items"}};
    // Ids are 100 times the season plus a number from 1: season 2 has 201, 202 and so on, with
    // room for 100. AddDecoStore and AddSecondFarm count the same list alike, so its order sets
    // the ids.
    for (int decoId = 100 * _id; auto* thing : things) {
      auto piece = WithReplaced(Piece("decoration"), {{"$new", thing->at("sprite")}});
      items["children"].push_back(MakeItem(piece, to_string(++decoId), *thing, area["position"]));
    }
    Write(Key("Area_" + to_string(areaId)), items);
    return area;
  }

  void AddPhoto(int chapterId, const Drawings& drawings, const AtlasRow& things) {
    constexpr int kWidth = 600, kHeight = 416;  // pixels, each of two units of the farm
    PhotoMaker photo(_book, things);
    photo.AddScenery();
    for (int id = 1; auto& chapter : _season.at("chapters")) {
      // For chapter 2 the things of chapters 1 and 2 are built, in the season's first skin, and
      // those of later chapters show drawing 0.
      bool isBuilt = id++ <= chapterId;
      for (std::string name : _book.at("chapters").at(chapter.get<std::string>()))
        photo.Add(name, name + "_" + (isBuilt ? SkinsOf(Thing(name))[0].dump() : "0"), isBuilt);
    }
    auto& middle = _book.at("photos").at(_season.at("chapters")[std::size_t(chapterId - 1)].get<std::string>());
    // The view reaches kWidth and kHeight to each side of the middle: [1000, 700] gives 400 284
    // 1200 832.
    auto box = to_string(middle[0].get<int>() - kWidth) + " " + to_string(middle[1].get<int>() - kHeight) + " " +
               to_string(2 * kWidth) + " " + to_string(2 * kHeight);
    auto key = "hof_" + to_string(_id) + "_chapter_" + to_string(chapterId);
    AddPicture(_builder, key, "hall", drawings.Document("viewBox='" + box + "'", photo.Body()),
               StyleOfHour(_content / "art", _season.value("hour", "-")), kWidth, kHeight);
    Json size{kWidth, kHeight};
    Write(key + "_texture", {{"Texture", key + "[" + key + "]"},
                             {"BlockSize", size},
                             {"SourceSize", size},
                             {"MeshSize", size},
                             {"TextureSize", size}});
  }

  // The second farm stands on the same land as the first season. Its areas are the chapters, and the decorations have
  // places of their own around the house.
  bool HasSecondFarm() const { return _id == 1; }
  static Json OfSecondFarm(const Json& tree) {
    // The quotes are part of the words, so only whole strings change, not longer names that
    // contain them.
    return WithReplaced(
        tree, {{"\"FarmItemView\"", "\"FarmV2ItemView\""}, {"\"FarmChapterAreaView\"", "\"FarmV2PermanentAreaView\""}});
  }

  // Takes the world by value, so changes to its name, view and children don't reach the season's
  // own prefab, which AddWorld goes on to fill.
  void AddSecondFarm(Json world, const Json& areas) {
    world["name"] = "FarmV2";
    world["components"] = Json::array({{{"type", "FarmV2MapView"}}});
    for (auto* root : {"_permanentFarmRoot", "_houseAreaRoot"}) world["children"].push_back({{"name", root}});
    Write("FarmV2_Prefab", world);

    Json farm{{"name", "PermanentFarm"}, {"components", {{{"type", "FarmV2PermanentFarmView"}}}}};
    for (auto& area : areas) {
      farm["components"][0]["_areas"].push_back(area["name"]);
      farm["children"].push_back(OfSecondFarm(area));
    }
    Write("FarmV2PermanentFarm", farm);

    Json collection{{"name", "Decorations"}, {"components", {{{"type", "FarmV2HouseAreaCollectionView"}}}}};
    for (int placeId = 1; auto& thing : _book.at("decorations")) {
      auto name = "Place_" + to_string(placeId);
      collection["components"][0]["_placeholders"].push_back("Decorations/" + name);
      Json view{{"type", "FarmV2HouseAreaPlaceholderView"}, {"_placeholderId", placeId}};
      collection["children"].push_back(
          {{"name", name}, {"position", InWorld(thing.at("at"))}, {"components", Json::array({view})}});

      auto decoId = to_string(100 * _id + placeId++);
      auto piece = WithReplaced(Piece("decoration"),
                                {{"$new", thing.at("sprite")}, {"\"FarmItemView\"", "\"FarmV2HouseAreaItemView\""}});
      // Its own place is the origin, which leaves the item at [0, 0]: the placeholder above
      // carries the position.
      auto item = MakeItem(piece, decoId, thing, InWorld(thing.at("at")));
      Write("FarmV2HouseAreaDecoItem_" + decoId, {{"name", "Decoration"}, {"children", Json::array({item})}});
    }
    Json house{{"type", "FarmV2HouseAreaView"}, {"_collections", {"Decorations"}}};
    Write("FarmV2HouseAreaPrefab",
          {{"name", "HouseArea"}, {"components", Json::array({house})}, {"children", Json::array({collection})}});
  }

  /// The store's collection is that of the season's decorations. All stand in pictures of one size.
  void AddDecoStore(const std::shared_ptr<Drawings>& drawings) {
    auto write = [&](const std::string& key, const Json& tree) { _builder.Add(TextJob(key, "deco", tree.dump())); };
    auto read = [&](const std::string& key) { return Piece("deco/" + key); };
    std::map<std::string, std::string> icons;
    for (int number = 1; auto& thing : _book.at("decorations")) {
      auto decoId = to_string(100 * _id + number);
      auto sprite = thing.at("sprite").get<std::string>();
      // Takes the name out of the brackets: deco_atlas[lantern] gives lantern. A thing's picture
      // entry replaces it.
      auto drawing = sprite.substr(sprite.find('[') + 1);
      drawing.pop_back();
      drawing = thing.value("picture", drawing);
      auto inStore = "DecoStore_" + to_string(_id) + "_Icon_" + decoId;
      for (auto& name : {inStore, "DecoStandalone_Icon_" + decoId}) {
        AtlasRow atlas{name, "deco", ""};
        atlas.Sprites = {{"deco_icon_" + decoId, "deco#" + drawing, -172, -330, 344, 359}};
        AddAtlas(_builder, atlas, drawings);
      }
      auto icon = inStore + "[deco_icon_" + decoId + "]";
      // The closing quote belongs to the word, since without it $icon_1 would also match the start
      // of $icon_10.
      icons["$icon_" + to_string(number++) + "\""] = icon + "\"";
      write("DecoStore_" + to_string(_id) + "_Preview_" + decoId,
            WithReplaced(read("DecoStorePreview"), {{"$icon", icon}}));
    }
    for (auto& [key, common] : _book.at("collection").items())
      write(Replaced(key, "$", to_string(_id)), WithReplaced(read(common), icons));
  }

  void AddWorld(const Json& areas) {
    auto world = WithReplaced(Piece("world"), {{"$land", Key("Land")}});
    for (auto& part : _book.at("scenery")) {
      auto& at = part.at("at");
      NodeIn(world, "Scenery")["children"].push_back(
          SpriteNode(part.at("sprite"), Sprite(part.at("sprite")), InWorld(at), ScaleOf(part), at[1]));
    }
    // Must run before the loop below, while the world has no areas yet.
    if (HasSecondFarm()) AddSecondFarm(world, Json(areas.begin(), areas.end() - 1));  // the last has decorations
    for (auto& area : areas) {
      world["components"][0]["_areas"].push_back(area["name"]);
      world["children"].push_back(area);
    }
    Write(Key("SeasonPrefab"), world);
  }

  void AddIcons(int chapterId, const Json& tasks, const std::shared_ptr<Drawings>& drawings) {
    auto style = StyleOfHour(_content / "art", _season.value("hour", "-"));
    auto icon = [](const std::string& name, const Json& thing, const Json& drawing) {
      return SpriteRow{name, "homestead#" + thing.get<std::string>() + "_icon_" + drawing.dump(), -102, -102, 204, 204};
    };
    for (int taskId = 1; auto& name : tasks) {
      AtlasRow atlas{TaskIcons(chapterId, taskId++), "farm", style};
      atlas.Scale = 1.25;
      for (auto& drawing : SkinsOf(Thing(name)))
        atlas.Sprites.push_back(icon(atlas.Name + "_" + to_string(atlas.Sprites.size() + 1), name, drawing));
      AddAtlas(_builder, atlas, drawings);
    }
    AtlasRow atlas{ChapterIcon(chapterId), "farm", style};
    atlas.Scale = 1.5;
    // The chapter's icon is its first task in the first skin, so a chapter needs at least one
    // task.
    atlas.Sprites = {icon(atlas.Name, tasks[0], SkinsOf(Thing(tasks[0]))[0])};
    AddAtlas(_builder, atlas, drawings);
  }

  /// The fallback popup, with a cell for each task in place of its picture.
  void AddIntro(int chapterId, const Json& tasks) {
    auto popup = Template("FarmIntroPopupFallback");
    auto& cells = NodeIn(popup, "Tasks")["children"] = Json::array();
    for (int taskId = 1; auto& name : tasks) {
      auto icons = TaskIcons(chapterId, taskId++);
      cells.push_back(WithReplaced(Piece("task_cell"), {{"$icon", icons + "[" + icons + "_1]"}, {"$thing", name}}));
    }
    Write(Key("IntroPopup_" + to_string(chapterId)), popup);
  }

  // These are references, so the builder, the path and the parsed book must outlive the maker;
  // AddFarms holds them for the whole loop.
  Builder& _builder;
  const fs::path& _content;
  const Json &_book, &_season;
  const int _id;
};

/// The photo that flies into the book at a chapter's end: plain or gold, and with a rosette for the last chapter.
void AddSnapshotViews(Builder& builder, const fs::path& content) {
  const auto piece = ReadFarmFile(content / "farms/snapshot.json");
  for (bool isReplay : {false, true}) {
    for (bool isLast : {false, true}) {
      auto word = [](bool yes) { return yes ? "true" : "false"; };
      // With its quotes, the string "$plain" turns into a bare true or false rather than a text.
      auto tree = WithReplaced(
          piece, {{"\"$plain\"", word(!isReplay)}, {"\"$gold\"", word(isReplay)}, {"\"$final\"", word(isLast)}});
      auto key = std::string("HallOfFarmsSnapshotFarm") + (isReplay ? "Recompletion" : "Default");
      builder.Add(TextJob(isLast ? key + "FinalChapter" : key, "hall", tree.dump()));
    }
  }
}

}  // namespace

// Jobs are only queued here and run in Builder::Build, when these locals are gone, so a job must
// own or share what it needs; the drawings are in a shared_ptr.
void AddFarms(Builder& builder, const fs::path& content) {
  const auto book = ReadFarmFile(content / "farms/farm.json");
  auto drawings = std::make_shared<Drawings>(content / "art");
  const auto atlases = ReadSpriteTables(content / "art");
  for (auto& season : book.at("seasons")) {
    SeasonMaker maker(builder, content, book, season);
    maker.Add(drawings);
    maker.AddBook(drawings, atlases);
  }
  AddSnapshotViews(builder, content);

  auto& replay = book.at("replay");
  for (std::string key : replay.at("templates")) {
    auto tree = WithReplaced(ReadFarmFile(content / "templates/farm" / (key + ".json")), replay.at("sprites"));
    builder.Add(TextJob(key + "Recompletion", "farm", tree.dump()));
  }
}
