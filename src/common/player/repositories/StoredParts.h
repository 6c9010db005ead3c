#pragma once
#include "common/player/repositories/PlayerRepository.h"

class Container;

namespace Common {

// The other way to keep the player: each part is a record of its own, and a save writes only the parts that changed.
// The game keeps one record and views of it (DataPartRepository); servers know no other.

/// A part with the names and rules that it has in the player's record.
template <class Part>
struct StoredPart : JsonData, Part {
  StoredPart() = default;
  explicit StoredPart(const Part& part) : Part(part) {}
};

/// Describes those members of the whole record that a part has.
ClassInfo DescribePart(std::string_view name, std::ptrdiff_t inPlayer, size_t size, std::ptrdiff_t inPart);

template <class Part>
class StoredPartRepository : public Object, public IRepository<Part>, public IBaseInitialize {
 public:
  StoredPartRepository(Named<IDataProvider, DataProviderId::DravPlist> dataProvider,
                       Ref<IRequestSaveNotifier> saveNotifier)
      : _dataProvider(std::move(dataProvider)),
        _saveRequested(saveNotifier->SaveRequested.Subscribe([this](bool) { Save(); })) {}

  /// The first time it takes over the part of the whole record.
  Task<> Initialize() override {
    if (auto stored = _dataProvider->Get<StoredPart<Part>>(Key())) {
      _data = std::make_shared<StoredPart<Part>>(std::move(*stored));
    } else {
      auto player = _dataProvider->Get<PlayerData>(PlayerRepository::Key).value_or(PlayerData());
      Update(std::make_shared<StoredPart<Part>>(player), {});
    }
    co_return;
  }
  Ref<Part> Get() override { return _data; }
  void Update(Ref<Part> data, RepositoryUpdateReason reason) override {
    auto stored = std::dynamic_pointer_cast<StoredPart<Part>>(data);
    _data = stored ? stored : std::make_shared<StoredPart<Part>>(*data);
    _changes.Add();
    this->OnUpdated(reason);
  }

 private:
  /// "CommonDataPart"
  static std::string Key() { return Name() + "DataPart"; }
  static std::string Name() {
    std::string type(ShortName(TypeName<Part>));
    return type.substr(0, std::min(type.find("PlayerData"), type.find("DataPart")));
  }
  void Save() {
    if (!_changes.HasUnsaved()) return;
    _dataProvider->Set(Key(), *_data);
    auto failure = _dataProvider->FailureOf(Key());
    if (!failure) return _changes.SetSaved(_changes.Made());
    GetLogger<PlayerRepository>()->Error("Exception on write " + Name() + "Data", failure);
  }

  Ref<IDataProvider> _dataProvider;
  Ref<StoredPart<Part>> _data;
  ChangeCounter _changes;
  Subscription _saveRequested;
};

/// Belongs after InstallPlayerData, whose views these replace.
void InstallStoredParts(Container& container);

}  // namespace Common

template <class Part>
struct TypeOf<Common::StoredPart<Part>> {
  static const TypeInfo& Info() {
    static const TypeInfo info = FieldTypes::Record(
        &Class, [](void* part) { *static_cast<Common::StoredPart<Part>*>(part) = Common::StoredPart<Part>(); });
    return info;
  }

 private:
  static const ClassInfo& Class() {
    static const ClassInfo info = [] {
      using Stored = Common::StoredPart<Part>;
      Common::PlayerData player;
      Stored part;
      auto offset = [](auto& whole, Part& inside) {
        return reinterpret_cast<char*>(&inside) - reinterpret_cast<char*>(&whole);
      };
      auto made = Common::DescribePart(TypeName<Part>, offset(player, player), sizeof(Part), offset(part, part));
      made.AdditionalFields = reinterpret_cast<char*>(&part.AdditionalFields) - reinterpret_cast<char*>(&part);
      return made;
    }();
    return info;
  }
};
