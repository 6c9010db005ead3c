#pragma once
#include "common/storage/PersistentStorageDataContext.h"
#include "events/album/clients/CollectiblesRecords.h"

// What the device knows of the player's albums, sets, cards and packs. Only CollectiblesService writes it, from the
// answers of the services. Times are milliseconds since 1970.

namespace Features::Collectibles {

using Zeb::Collectibles::RewardBundle;

struct AlbumData {
  static constexpr auto kPrefix = "_a_";
  std::string Id, Name, ConfigId;
  std::int64_t Start = 0, End = 0, Response = 0;
  Zeb::Collectibles::RewardBundle Reward;  ///< the grand prize
  std::int32_t AmountOfSets = 0, AmountOfCollectibleItems = 0;
  std::int32_t AmountOfUniqueOwnedCollectibleItems = 0, AmountOfTotalOwnedCollectibleItems = 0;
  std::int32_t AmountOfUnviewedItems = 0;
  Zeb::Collectibles::CustomValues CustomFields;
  std::vector<std::string> SetIds;  ///< none before the first full answer
  static void Describe(Fields<AlbumData>& f);
};
struct SetData {
  static constexpr auto kPrefix = "_s_";
  std::string Id, Name, ConfigId, AlbumId;
  std::int64_t Start = 0, End = 0;
  Zeb::Collectibles::RewardBundle Reward;
  Zeb::Collectibles::CustomTexts CustomFields;
  std::vector<std::string> ItemIds;
  static void Describe(Fields<SetData>& f);
};
/// A card.
struct ItemData {
  static constexpr auto kPrefix = "_c_";
  std::string Id, Name, ConfigId, AlbumId, SetId;
  std::int32_t Amount = 0;             ///< that the player owns
  std::optional<std::int64_t> Viewed;  ///< when the player saw it
  Zeb::Collectibles::CustomTexts CustomFields;
  bool IsOwned() const { return Amount > 0; }
  bool IsNew() const { return IsOwned() && !Viewed; }
  static void Describe(Fields<ItemData>& f);
};

struct Pack {
  static constexpr auto kPrefix = "_p_";
  std::string Id, PackType, Description;
  std::vector<std::string> LootBoxIds;
  std::vector<Zeb::Collectibles::ItemStatistics> StatsByItemType;
  static void Describe(Fields<Pack>& f);
};
struct LootBox {
  static constexpr auto kPrefix = "_lb_";
  std::string Id, Type, Description;
  std::vector<Zeb::Collectibles::RarenessRule> RarenessRules;
  static void Describe(Fields<LootBox>& f);
};

class CollectiblesDataContext
    : public Common::PersistentStorageDataContext<AlbumData, SetData, ItemData, Pack, LootBox> {
 public:
  explicit CollectiblesDataContext(Ref<Common::IPersistentStorage> storage)
      : PersistentStorageDataContext(storage, "collectibles_key", "collectibles"), _storage(std::move(storage)) {}
  /// A first refresh writes some two hundred files, and the server has them all.
  explicit CollectiblesDataContext(const std::string& folder)
      : CollectiblesDataContext(std::make_shared<Common::CacheStorage>(folder)) {}

  /// Forgets everything unless it is this user's already; true when there was another one.
  bool HandOverTo(const std::string& userId);

 private:
  Ref<Common::IPersistentStorage> _storage;
};

}  // namespace Features::Collectibles
