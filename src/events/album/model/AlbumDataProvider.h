#pragma once
#include "common/rewards/RewardRecords.h"
#include "common/time/ITimeService.h"
#include "events/album/model/CollectiblesModel.h"

// The current album as its screens show it. Nothing is cached: each question gives what the services told last.

namespace Features::Collectibles::Album {

/// Of these kinds an album pays; others are left out, and so is a unit without its value.
Common::RewardMap GetRewardsDictionary(const Zeb::Collectibles::RewardBundle& bundle);
/// Gives 0 for rewards without credits.
std::int32_t CreditsOf(const Common::RewardMap& rewards);

struct AlbumData {
  std::string Id, Name, ConfigId;
  bool IsCompleted = false, HasNewCards = false;
  Common::RewardMap Rewards;  ///< the grand prize
  bool IsValid() const { return !Id.empty(); }
};
struct AlbumSetData {
  std::string Id, Name, ConfigId;
  int Index = 0;  ///< in the album
  int CollectedCards = 0, TotalCards = 0;
  bool HasNewCards = false;
  Common::RewardMap Rewards;
  bool IsCompleted() const { return CollectedCards == TotalCards; }
  bool IsValid() const { return !Id.empty() && !ConfigId.empty(); }
};
struct AlbumCardData {
  std::string Id, Name, ConfigId;
  int Amount = 0, Rarity = 0;
  bool IsNewCard = false;
  bool IsValid() const { return !Id.empty() && !ConfigId.empty(); }
};

/// The first of the stored albums is the current one.
class AlbumDataProvider : public Object {
 public:
  AlbumDataProvider(Ref<CollectiblesDataContext> store, Ref<Common::ITimeService> time)
      : _store(std::move(store)), _time(std::move(time)) {}

  std::optional<std::string> AlbumId() const;
  bool IsAlbumActive() const;
  double GetAlbumTimeLeft() const;  ///< seconds; negative once it has ended
  std::optional<AlbumData> GetAlbumData() const;

  std::vector<AlbumSetData> GetSetsData() const;
  std::optional<AlbumSetData> GetSetData(const std::string& setId) const;
  /// None beyond the first and the last.
  std::optional<std::string> GetNeighbourSetId(const std::string& currentSetId, bool isPrevious) const;
  bool HaveSetsNewCards() const;

  std::vector<AlbumCardData> GetCardsData(const std::string& setId) const;
  std::vector<std::string> GetNewCardsIds(const std::string& setId) const;

  /// Whether the stored album is complete enough to be shown. What is wrong is logged.
  bool IsAlbumCacheValid() const;

 private:
  std::optional<Collectibles::AlbumData> Current() const;
  std::vector<ItemData> ItemsOf(const SetData& set) const { return _store->GetAllByIds<ItemData>(set.ItemIds); }
  AlbumSetData DataOf(const SetData& set, const std::vector<std::string>& order) const;

  Ref<CollectiblesDataContext> _store;
  Ref<Common::ITimeService> _time;
};

}  // namespace Features::Collectibles::Album
