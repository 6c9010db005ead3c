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

Json* FindNode(Json& node, const std::string& name) {
  if (node.at("name") == name) return &node;
  if (!node.contains("children")) return nullptr;
  for (auto& child : node["children"]) {
    if (auto* found = FindNode(child, name)) return found;
  }
  return nullptr;
}

Json& NodeIn(Json& top, const std::string& name) {
  if (auto* found = FindNode(top, name)) return *found;
  throw std::runtime_error(top.at("name").get<std::string>() + " has no node " + name);
}

Json WithReplaced(const Json& tree, const std::map<std::string, std::string>& words) {
  auto text = tree.dump();
  for (auto& [what, with] : words) text = Replaced(text, what, with);
  return Json::parse(text);
}

Json InWorld(const Json& at) { return {at[0], kFarmHeight - at[1].get<double>()}; }
Json Scale(double x, double y) { return {x, y, 1}; }
Json ScaleOf(const Json& part) {
  double scale = part.value("scale", 1.);
  return Scale(part.value("mirrored", false) ? -scale : scale, scale);
}

Json SpriteNode(const std::string& name, const std::string& sprite, const Json& position, const Json& scale,
                int order) {
  Json renderer{{"type", "SpriteRenderer"}, {"sprite", sprite}, {"sortingOrder", order}};
  return {{"name", name}, {"position", position}, {"scale", scale}, {"components", Json::array({renderer})}};
}

class SeasonMaker {
 public:
  SeasonMaker(Builder& builder, const fs::path& content, const Json& book, const Json& season)
      : _builder(builder), _content(content), _book(book), _season(season), _id(season.at("id")) {}

  void Add(const std::shared_ptr<Drawings>& drawings) {
    Json areas = Json::array();
    for (auto& chapter : _season.at("chapters")) {
      int chapterId = int(areas.size()) + 1;
      auto& tasks = _book.at("chapters").at(chapter.get<std::string>());
      areas.push_back(AddChapter(chapterId, tasks));
      AddIcons(chapterId, tasks, drawings);
      AddIntro(chapterId, tasks);
    }
    areas.push_back(AddDecorations(int(areas.size()) + 1));
    AddDecoStore(drawings);
    AddWorld(areas);
    for (auto& [key, fallback] : _book.at("seasonal").items()) Write(Key(key), InSeason(Template(fallback)));
  }

 private:
  std::string Key(const std::string& what) const { return "Farm_" + to_string(_id) + "_" + what; }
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
    return WithReplaced(fallback, {{"FarmCommon[emblem]", ChapterIcon(1) + "[" + ChapterIcon(1) + "]"}});
  }
  void Write(const std::string& key, const Json& tree) { _builder.Add(TextJob(key, "farm", tree.dump())); }

  /// Adds the small parts that move, and their tracks to the loop of the built item.
  void AddLife(Json& item, Json& figure, const Json& thing) const {
    auto& loop = figure["animations"][1];
    loop["length"] = kLifeSeconds;
    for (int index = 0; auto& part : thing.value("life", Json::array())) {
      auto name = "Life" + to_string(index++);
      auto& at = part.at("at");
      Json place{{"name", name}, {"position", {at[0], -at[1].get<double>()}}, {"scale", ScaleOf(part)}};
      place["children"].push_back(SpriteNode("Part", Sprite(part.at("sprite")), {0, 0}, Scale(1, 1), index));
      NodeIn(item, "New")["children"].push_back(place);

      auto& motion = _book.at("motions").at(part.at("moves").get<std::string>());
      double seconds = motion.at("seconds");
      for (Json track : motion.at("tracks")) {
        auto once = std::exchange(track["keys"], Json::array());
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
    view["_cameraAimTargetCustomPosition"] = {0, std::min(0.4 * height * scale, 200.), 0};
    if (thing.contains("life")) view["_priorityConfig"]["_priorities"][itemId] = 2;
    NodeIn(item, "Body")["components"][0]["sortingOrder"] = thing.at("at")[1];
    NodeIn(item, "Magic")["scale"] = Scale(std::max(width, height) / 500, std::max(width, height) / 500);
    AddLife(item, item["components"][1]["data"], thing);
    return item;
  }

  Json MakeBuilding(const std::string& name, const std::string& itemId, const Json& origin) const {
    auto& thing = Thing(name);
    auto skins = SkinsOf(thing);
    auto piece = WithReplaced(
        Piece("building"),
        {{"$old", Sprite(name + "_0")}, {"$new", Sprite(name + "_" + skins[0].dump())}, {"$dry", Sprite("dry")}});
    auto item = MakeItem(piece, itemId, thing, origin);

    double scale = thing.value("scale", 1.);
    auto dry = thing.value("dry", Json{0, 0, 0, 0});
    NodeIn(item, "Ground")["position"] = {dry[0].get<double>() / scale, -dry[1].get<double>() / scale};
    NodeIn(item, "Ground")["scale"] = Scale(dry[2].get<double>() / scale, dry[3].get<double>() / scale);
    if (skins.size() == 1) return item;
    Json slot{{"name", "skin_switch"}, {"node", "Body/New/Picture"}};
    for (int skinId = 1; auto& drawing : skins) {
      slot["attachments"].push_back(
          {{"name", "skin_" + to_string(skinId++)}, {"sprite", Sprite(name + "_" + drawing.dump())}});
    }
    item["components"][1]["data"]["slots"].push_back(slot);
    return item;
  }

  /// An area stands in the middle of the box around its things.
  static Json MakeArea(const char* type, int id, const std::vector<const Json*>& things) {
    double left = 1e9, right = -1e9, bottom = 1e9, top = -1e9;
    for (auto* thing : things) {
      auto place = InWorld(thing->at("at"));
      double x = place[0], y = place[1], width = thing->at("size")[0], height = thing->at("size")[1];
      left = std::min(left, x - width / 2), right = std::max(right, x + width / 2);
      bottom = std::min(bottom, y), top = std::max(top, y + height);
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
    stages.push_back({{"Transitions", Json::array()}});
    Json points;
    for (auto& name : tasks) {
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
    config["_points"] = points;
    area["components"][0]["_areaConfig"] = config;
    Write(Key("Area_" + to_string(chapterId)), items);
    return area;
  }

  Json AddDecorations(int areaId) {
    std::vector<const Json*> things;
    for (auto& thing : _book.at("decorations")) things.push_back(&thing);
    auto area = MakeArea("FarmDecoAreaView", areaId, things);
    Json items{{"name", "Items"}};
    for (int decoId = 100 * _id; auto* thing : things) {
      auto piece = WithReplaced(Piece("decoration"), {{"$new", thing->at("sprite")}});
      items["children"].push_back(MakeItem(piece, to_string(++decoId), *thing, area["position"]));
    }
    Write(Key("Area_" + to_string(areaId)), items);
    return area;
  }

  /// The store's collection is that of the season's decorations. All stand in pictures of one size.
  void AddDecoStore(const std::shared_ptr<Drawings>& drawings) {
    auto write = [&](const std::string& key, const Json& tree) { _builder.Add(TextJob(key, "deco", tree.dump())); };
    auto read = [&](const std::string& key) { return Piece("deco/" + key); };
    std::map<std::string, std::string> icons;
    for (int number = 1; auto& thing : _book.at("decorations")) {
      auto decoId = to_string(100 * _id + number);
      auto sprite = thing.at("sprite").get<std::string>();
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

  Builder& _builder;
  const fs::path& _content;
  const Json &_book, &_season;
  const int _id;
};

}  // namespace

void AddFarms(Builder& builder, const fs::path& content) {
  const auto book = ReadFarmFile(content / "farms/farm.json");
  auto drawings = std::make_shared<Drawings>(content / "art");
  for (auto& season : book.at("seasons")) SeasonMaker(builder, content, book, season).Add(drawings);

  auto& replay = book.at("replay");
  for (std::string key : replay.at("templates")) {
    auto tree = WithReplaced(ReadFarmFile(content / "templates/farm" / (key + ".json")), replay.at("sprites"));
    builder.Add(TextJob(key + "Recompletion", "farm", tree.dump()));
  }
}
