#include "localservices/Bonuses.h"
#include "localservices/Calendar.h"
#include "localservices/Flags.h"
#include "localservices/Messages.h"
#include "localservices/SkuRewards.h"

namespace LocalServices {

namespace {

/// An album of sets of cards. A won level opens packs; the client only shows what came out of them. A full set and the
/// full album are paid as bonuses.
class AlbumService {
 public:
  explicit AlbumService(Backend& backend)
      : _backend(backend),
        _catalogue(backend.Content("album")),
        _firstLevel(FlagLevel(backend, "CollectiblesAlbum")),
        _firstLevelWithPacks(FlagLevel(backend, "CollectiblesAlbumLevelPacks")) {}

  Json Brief(Call& call) const {
    if (_backend.LevelOf(call) < _firstLevel) return {{"collectibles", Json::array()}};
    auto full = Full(call);
    auto brief = full;
    brief.erase("collectibleSets");
    int cards = 0, unique = 0, total = 0, unviewed = 0;
    for (auto& set : full["collectibleSets"]) {
      for (auto& card : set["collectibleItems"]) {
        int amount = card["amount"];
        ++cards;
        total += amount;
        unique += amount > 0;
        unviewed += amount > 0 && card["viewedTs"].is_null();
      }
    }
    brief.update(Json{{"amountOfSets", full["collectibleSets"].size()},
                      {"amountOfCollectibleItems", cards},
                      {"amountOfUniqueOwnedCollectibleItems", unique},
                      {"amountOfTotalOwnedCollectibleItems", total},
                      {"amountOfUnviewedItems", unviewed}});
    return {{"collectibles", Json::array({brief})}};
  }

  Json FullOf(Call& call, const std::string& id) const {
    auto album = Full(call);
    if (album["collectibleId"] != id) throw Refusal::Of("4040", "No such collectible");
    return album;
  }

  Json SetViewed(Call& call) const {
    auto owned = Owned(call);
    for (auto& entry : call.Body().at("postViewCollectibleItems")) {
      if (entry.at("collectibleId") != AlbumId(call)) continue;
      for (auto& id : entry.at("itemIds").get<std::vector<std::string>>()) {
        if (!owned.contains(id)) throw Refusal::Complaint("a card was seen that the player doesn't have");
        owned[id]["viewed"] = call.Now;
      }
    }
    Keep(call, owned);
    return {};
  }

  Json Packs(const std::string& ids) const {
    auto packs = Json::array();
    std::istringstream list(ids);
    for (std::string id; std::getline(list, id, ',');) {
      if (!_catalogue.at("packs").contains(id)) throw Refusal::Of("4105", "No such pack");
      auto boxes = Json::array();
      for (auto& box : _catalogue.at("packs").at(id)) {
        boxes.push_back({{"lootBoxId", id + "_" + std::to_string(boxes.size())},
                         {"lootBoxType", "REGULAR"},
                         {"description", ""},
                         {"rarenessRules", Json::array({{{"rarenessFrom", box.at("from")},
                                                         {"rarenessTo", box.at("to")},
                                                         {"missingPoolPossibility", box.value("missing", false)},
                                                         {"itemsAmount", box.at("cards")},
                                                         {"probabilityNormalized", 1.0}}})}});
      }
      packs.push_back({{"packId", id},
                       {"packType", "REGULAR"},
                       {"description", ""},
                       {"lootBoxes", boxes},
                       {"statsByItemType", Json::array()}});
    }
    return {{"packs", packs}};
  }

  /// Also before the first pack: the game asks once, as it starts, and may reach that level before it is closed.
  std::vector<Variant> Configuration() const { return {{.Value = _catalogue.at("levels")}}; }

  /// Levels of older crops give none, and the client offers none there.
  void OnLevelEnded(Call& call, const Json& event) const {
    if (_backend.LevelOf(call) < _firstLevelWithPacks || event.value("level_end_type", Json()) != "won") return;
    int crop = event.at("crop_idx"), newest = call.Load("album-crop", 0);
    if (crop < newest) return;
    call.Save("album-crop", crop);
    for (auto& mode : _catalogue.at("levels").at("modes")) {
      if (mode.at("type") != event.at("mode")) continue;
      for (double chance : mode.at("chances")) {
        if (Draw(call, 1000) >= chance * 1000) break;
        int weights = 0;
        for (auto& pack : mode.at("packs")) weights += pack.at("weight").get<int>();
        int place = Draw(call, weights);
        for (auto& pack : mode.at("packs")) {
          if ((place -= pack.at("weight").get<int>()) >= 0) continue;
          Open(call, pack.at("packId"));
          break;
        }
      }
    }
    TellOfPrizes(call);
  }

 private:
  Run CurrentAlbum(Call& call) const { return OngoingRun(call, "album", _catalogue.at("days")); }
  std::string AlbumId(Call& call) const { return "album_" + std::to_string(CurrentAlbum(call).Number); }

  /// {"album_1_friends_3": {"amount": 2, "viewed": null}}; a new album begins with a pack.
  Json Owned(Call& call) const {
    auto album = AlbumId(call);
    auto former = call.Load("album", {{"id", ""}});
    if (former["id"] != album) {
      if (former["id"] != "") SendNews(call, "over", {{"{full}", std::to_string(former["cards"].size())}});
      call.Save("album", {{"id", album}, {"cards", Json::object()}, {"paid", Json::array()}});
      Open(call, _catalogue.at("welcome"));
    }
    return call.Load("album").at("cards");
  }
  static void Keep(Call& call, const Json& cards) {
    auto album = call.Load("album");
    album["cards"] = cards;
    call.Save("album", album);
  }

  /// Draws a number from 0 on, below the limit. A test has the same draws in every run.
  static int Draw(Call& call, int limit) {
    auto count = call.Load("album-draws", 0).get<std::uint64_t>() + 1;
    call.Save("album-draws", count);
    std::uint64_t mixed = (count + call.Store.Get("luck", 0).get<std::uint64_t>()) * 0x9E3779B97F4A7C15u;
    for (char digit : call.UserId) mixed = (mixed ^ std::uint64_t(digit)) * 0xBF58476D1CE4E5B9u;
    mixed = (mixed ^ (mixed >> 31)) * 0x94D049BB133111EBu;
    return int((mixed >> 33) % std::uint64_t(limit));
  }

  template <class F>
  void ForEachCard(const std::string& album, F&& use) const {
    for (auto& set : _catalogue.at("sets")) {
      auto setId = album + "_" + set.at("id").get<std::string>();
      for (size_t i = 0; i < set.at("cards").size(); ++i)
        use(setId, setId + "_" + std::to_string(i + 1), _catalogue.at("rarities").at(i).get<int>());
    }
  }

  void Open(Call& call, const std::string& pack) const {
    auto cards = Owned(call);
    auto album = AlbumId(call);
    for (auto& box : _catalogue.at("packs").at(pack)) {
      for (int i = 0; i < box.at("cards"); ++i) {
        std::vector<std::string> all, missing;
        ForEachCard(album, [&](auto&, const std::string& card, int rarity) {
          if (rarity < box.at("from") || rarity > box.at("to")) return;
          all.push_back(card);
          if (!cards.contains(card)) missing.push_back(card);
        });
        auto& pool = box.value("missing", false) && !missing.empty() ? missing : all;
        auto& card = cards[pool[size_t(Draw(call, int(pool.size())))]];
        if (card.is_null()) card = {{"amount", 0}, {"viewed", nullptr}};
        card["amount"] = card["amount"].get<int>() + 1;
      }
    }
    Keep(call, cards);
    PayFullSets(call, album, cards);
  }

  void PayFullSets(Call& call, const std::string& album, const Json& cards) const {
    std::set<std::string> open;
    ForEachCard(album, [&](const std::string& set, const std::string& card, int) {
      if (!cards.contains(card)) open.insert(set);
    });
    for (auto& set : _catalogue.at("sets")) {
      auto id = album + "_" + set.at("id").get<std::string>();
      if (!open.contains(id)) PayOnce(call, id, set);
    }
    if (open.empty()) PayOnce(call, album, _catalogue);
  }

  void PayOnce(Call& call, const std::string& id, const Json& what) const {
    constexpr int kJourney = 91;
    auto album = call.Load("album");
    for (auto& paid : album["paid"]) {
      if (paid == id) return;
    }
    auto units = _backend.InCredits(call, SkuUnits(what.at("rewards")));
    album["paid"].push_back(id);
    auto& news = album["news"];
    news["names"].push_back(what.at("name"));
    news["isAll"] = album["id"].get<std::string>() == id;
    for (auto& unit : units) {
      if (unit["skuId"] == 0) news["credits"] = news.value("credits", 0) + unit["skuData"]["amount"].get<int>();
    }
    call.Save("album", album);
    GiveBonus(call, {{"bonusTypeId", kJourney}, {"skuUnits", units}});
  }

  /// The client takes the prizes without a word, so a letter tells of them.
  void TellOfPrizes(Call& call) const {
    auto album = call.Load("album", Json::object());
    auto news = album.value("news", Json());
    if (news.is_null()) return;
    album.erase("news");
    call.Save("album", album);

    auto& names = news["names"];
    auto credits = std::to_string(news.value("credits", 0));
    for (int place = int(credits.size()) - 3; place > 0; place -= 3) credits.insert(size_t(place), ",");
    SendNews(call,
             news["isAll"]       ? "album"
             : names.size() == 1 ? "set"
                                 : "sets",
             {{"{full}", names.size() == 1 ? names[0].get<std::string>() : std::to_string(names.size())},
              {"{credits}", credits}});
  }

  /// A letter with one of the catalogue's texts, in which the values take the places of their marks.
  void SendNews(Call& call, const char* news, const std::map<std::string, std::string>& values) const {
    auto letter = _catalogue.at("letter");
    auto& assets = letter.at("assets");
    assets.update(_catalogue.at("letterTexts").at(news));
    for (auto& text : assets.at("parameterizedLabel")) {
      auto words = text.get<std::string>();
      for (auto& [mark, value] : values) {
        if (auto at = words.find(mark); at != std::string::npos) words.replace(at, mark.size(), value);
      }
      text = words;
    }
    SendLetter(call, letter);
  }

  Json Bundle(Call& call, const Json& rewards) const {
    auto units = Json::array();
    for (auto& prize : _backend.InCredits(call, SkuUnits(rewards))) {
      units.push_back({{"skuId", prize["skuId"]},
                       {"data", prize["skuData"]},
                       {"multiplier", nullptr},
                       {"multiplierDetails", Json::array()}});
    }
    return {{"name", "prize"}, {"skuUnits", units}};
  }

  Json Full(Call& call) const {
    auto owned = Owned(call);
    auto run = CurrentAlbum(call);
    auto id = AlbumId(call);
    auto sets = Json::array();
    for (auto& set : _catalogue.at("sets")) {
      auto setId = id + "_" + set.at("id").get<std::string>(), picture = set.at("picture").get<std::string>();
      auto cards = Json::array();
      for (auto& name : set.at("cards")) {
        auto number = std::to_string(cards.size() + 1);
        auto card = owned.value(setId + "_" + number, Json{{"amount", 0}, {"viewed", nullptr}});
        int rarity = _catalogue.at("rarities").at(cards.size());
        cards.push_back({{"id", setId + "_" + number},
                         {"configId", picture + "[" + set.at("id").get<std::string>() + "_" + number + "]"},
                         {"name", name},
                         {"description", ""},
                         {"type", "REGULAR"},
                         {"rareness", rarity},
                         {"tradable", false},
                         {"amount", card["amount"]},
                         {"viewedTs", card["viewed"]},
                         {"customFields", {{"Rareness", std::to_string(rarity)}}}});
      }
      sets.push_back({{"id", setId},
                      {"configId", picture},
                      {"name", set.at("name")},
                      {"description", ""},
                      {"type", "REGULAR"},
                      {"startTs", run.Start},
                      {"endTs", run.End},
                      {"rewardBundle", Bundle(call, set.at("rewards"))},
                      {"collectibleItems", cards},
                      {"customFields", Json::object()}});
    }
    return {{"userId", std::stoll(call.UserId)},
            {"collectibleId", id},
            {"configId", _catalogue.at("picture")},
            {"name", _catalogue.at("name")},
            {"description", ""},
            {"type", "ALBUM"},
            {"startTs", run.Start},
            {"endTs", run.End},
            {"rewardBundle", Bundle(call, _catalogue.at("rewards"))},
            {"collectibleSets", sets},
            {"responseTs", call.Now},
            {"customFields", Json::object()}};
  }

  Backend& _backend;
  const Json _catalogue;
  const int _firstLevel, _firstLevelWithPacks;
};

}  // namespace

void AddAlbum(Backend& backend) {
  auto album = std::make_shared<AlbumService>(backend);
  const std::string path = "collectibles-api/public/";
  backend.Get(path + "state/v1/collectibles/brief", [=](Call& call) { return album->Brief(call); });
  backend.Get(path + "state/v1/collectible/{}/full",
              [=](Call& call) { return album->FullOf(call, call.PathValues.at(0)); });
  backend.Post(path + "state/v1/views", [=](Call& call) { return album->SetViewed(call); });
  backend.Get(path + "reward/v1/pack/by-ids/{}", [=](Call& call) { return album->Packs(call.PathValues.at(0)); });
  backend.Configurations["album_level"] = [=](Call&) { return album->Configuration(); };
  backend.OnEvent(Stream::Client, "level_ended",
                  [=](Call& call, const Json& event) { album->OnLevelEnded(call, event); });
}

}  // namespace LocalServices
