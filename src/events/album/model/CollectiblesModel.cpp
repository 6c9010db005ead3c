#include "events/album/model/CollectiblesModel.h"

namespace Features::Collectibles {

void AlbumData::Describe(Fields<AlbumData>& f) {
  f("Id", &AlbumData::Id);
  f("Name", &AlbumData::Name);
  f("ConfigId", &AlbumData::ConfigId);
  f("Start", &AlbumData::Start);
  f("End", &AlbumData::End);
  f("Response", &AlbumData::Response);
  f("Reward", &AlbumData::Reward);
  f("AmountOfSets", &AlbumData::AmountOfSets);
  f("AmountOfCollectibleItems", &AlbumData::AmountOfCollectibleItems);
  f("AmountOfUniqueOwnedCollectibleItems", &AlbumData::AmountOfUniqueOwnedCollectibleItems);
  f("AmountOfTotalOwnedCollectibleItems", &AlbumData::AmountOfTotalOwnedCollectibleItems);
  f("AmountOfUnviewedItems", &AlbumData::AmountOfUnviewedItems);
  f("CustomFields", &AlbumData::CustomFields);
  f("SetIds", &AlbumData::SetIds);
}
void SetData::Describe(Fields<SetData>& f) {
  f("Id", &SetData::Id);
  f("Name", &SetData::Name);
  f("ConfigId", &SetData::ConfigId);
  f("AlbumId", &SetData::AlbumId);
  f("Start", &SetData::Start);
  f("End", &SetData::End);
  f("Reward", &SetData::Reward);
  f("CustomFields", &SetData::CustomFields);
  f("ItemIds", &SetData::ItemIds);
}
void ItemData::Describe(Fields<ItemData>& f) {
  f("Id", &ItemData::Id);
  f("Name", &ItemData::Name);
  f("ConfigId", &ItemData::ConfigId);
  f("AlbumId", &ItemData::AlbumId);
  f("SetId", &ItemData::SetId);
  f("Amount", &ItemData::Amount);
  f("Viewed", &ItemData::Viewed);
  f("CustomFields", &ItemData::CustomFields);
}
void Pack::Describe(Fields<Pack>& f) {
  f("Id", &Pack::Id);
  f("PackType", &Pack::PackType);
  f("Description", &Pack::Description);
  f("LootBoxIds", &Pack::LootBoxIds);
  f("StatsByItemType", &Pack::StatsByItemType);
}
void LootBox::Describe(Fields<LootBox>& f) {
  f("Id", &LootBox::Id);
  f("Type", &LootBox::Type);
  f("Description", &LootBox::Description);
  f("RarenessRules", &LootBox::RarenessRules);
}

bool CollectiblesDataContext::HandOverTo(const std::string& userId) {
  constexpr auto kOwner = "collectibles_owner";
  auto owner = _storage->Read(kOwner);
  if (owner == userId) return false;
  DeleteAll();
  _storage->Write(kOwner, userId);
  return owner.has_value();
}

}  // namespace Features::Collectibles
