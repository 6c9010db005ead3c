#include "common/player/storage/DataStores.h"

#include "base/Container.h"
#include "base/Errors.h"
#include "base/Files.h"
#include "base/Workers.h"
#include "engine/app/Lifecycle.h"

namespace Common {

static std::string PreviousOf(const std::string& name) { return name + ".previous"; }

static std::function<std::string()> Giving(std::string text) {
  return [text = std::move(text)]() mutable { return std::move(text); };
}

/// Made by the first thread that asks for the text.
static std::shared_future<std::string> Deferred(std::function<std::string()> make) {
  return std::async(std::launch::deferred, std::move(make));
}

DataStore::DataStore(Ref<IPersistentStorage> device, Ref<IEncoder> encoder, Ref<SaveTroubles> troubles)
    : _device(std::move(device)),
      _encoder(std::move(encoder)),
      _troubles(std::move(troubles)),
      _paused(Engine::Lifecycle::Current().PauseChanged.Subscribe([this](bool isPaused) {
        if (isPaused) WriteLeftovers();
      })) {
  _troubles->AddStore(this, [this] { WriteLeftovers(); });
}

DataStore::Entry& DataStore::EntryOf(const std::string& key) {
  std::lock_guard lock(_lock);
  return _entries[key];  // entries stay where they are
}

void DataStore::SetFailure(Entry& entry, std::exception_ptr failure) {
  std::lock_guard lock(_lock);
  entry.Failure = std::move(failure);
}

std::exception_ptr DataStore::FailureOf(const std::string& key) {
  std::lock_guard lock(_lock);
  return _entries[key].Failure;
}

std::vector<std::string> DataStore::Keys() {
  std::lock_guard lock(_lock);
  std::vector<std::string> keys;
  for (auto& [key, entry] : _entries) keys.push_back(key);
  return keys;
}

void DataStore::RemoveCopies() {
  for (auto& key : Keys()) {
    std::lock_guard disk(EntryOf(key).Disk);
    _device->RemoveData(PreviousOf(NameOf(key)));
    for (auto& name : {NameOf(key), PreviousOf(NameOf(key))}) {
      bool wasThere = _device->RemoveData(name + ".damaged");
      for (int number = 2; wasThere; ++number)
        wasThere = _device->RemoveData(name + ".damaged" + std::to_string(number));
    }
  }
}

void DataStore::RemoveAll() {
  for (auto& key : Keys()) {
    DataStore::SetText(key, "");
    if (FailureOf(key)) _device->RemoveData(NameOf(key));  // setting spares an unreadable file and throws nothing
  }
  RemoveCopies();
}

// ---- reading

std::string DataStore::GetText(const std::string& key) {
  if (key.empty()) return {};
  auto& entry = EntryOf(key);
  auto known = [&] {
    std::lock_guard lock(_lock);
    return entry.Text;
  };
  if (!known().valid()) {
    std::lock_guard disk(entry.Disk);
    LoadOnce(key, entry);
  }
  return known().get();
}

void DataStore::LoadOnce(const std::string& key, Entry& entry) {
  if (std::exchange(entry.IsLoaded, true)) return;
  entry.Sources = {NameOf(key)};
  if (IsPlayers(key)) entry.Sources.push_back(PreviousOf(NameOf(key)));
  ReadFirstUsable(key, entry);
}

std::string DataStore::ReadFirstUsable(const std::string& key, Entry& entry) {
  std::string text;
  entry.LastGood.clear();
  for (; !entry.Sources.empty(); entry.Sources.erase(entry.Sources.begin())) {
    try {
      auto encoded = _device->Read(entry.Sources.front());
      if (!encoded) continue;
      text = Decode(*encoded);
      if (!text.empty()) {
        if (IsPlayers(key)) entry.LastGood = std::move(*encoded);
        break;
      }
      MoveSourceAside(entry, std::make_exception_ptr(Error("The file is empty.")));
    } catch (const std::exception&) {
      // A feature would wait for its record for ever, and the servers know most of what stood there.
      SparesUnreadable() ? LeaveSourceAlone(entry, std::current_exception())
                         : MoveSourceAside(entry, std::current_exception());
    }
  }
  if (IsPlayers(key) && FailureOf(key)) {
    using enum SaveTrouble;
    _troubles->Report(entry.Unread ? Unreadable : text.empty() ? Lost : Restored);
  }
  std::lock_guard lock(_lock);
  if (entry.Newest == 0) entry.Text = Deferred(Giving(text));  // else a caller has set a newer one
  return text;
}

std::string DataStore::SetAside(const std::string& key, const std::exception_ptr& reason) {
  auto& entry = EntryOf(key);
  std::lock_guard disk(entry.Disk);
  auto wasSetInThisRun = [&] {
    std::lock_guard lock(_lock);
    return entry.Newest > 0;
  };
  if (wasSetInThisRun() || entry.Sources.empty()) {  // no file is to blame
    Logger().Error("Cannot read \"" + key + "\"", reason);
    return {};
  }
  MoveSourceAside(entry, reason);
  entry.Sources.erase(entry.Sources.begin());
  return ReadFirstUsable(key, entry);
}

void DataStore::MoveSourceAside(Entry& entry, const std::exception_ptr& reason) {
  auto& name = entry.Sources.front();
  SetFailure(entry, reason);
  try {
    Logger().Error("\"" + name + "\" can't be used and was moved to \"" + _device->MoveAside(name) + "\"", reason);
  } catch (const std::exception& error) {
    LeaveSourceAlone(entry, std::make_exception_ptr(Error(std::string("It is damaged. ") + error.what(), reason)));
  }
}

void DataStore::LeaveSourceAlone(Entry& entry, const std::exception_ptr& reason) {
  Logger().Error("\"" + entry.Sources.front() + "\" stays as it is and won't be saved in this run", reason);
  entry.Unread = reason;
  SetFailure(entry, reason);
}

// ---- writing

DataStore::Entry& DataStore::Change(const std::string& key, std::function<std::string()> make) {
  auto text = Deferred(std::move(make));
  std::lock_guard lock(_lock);
  auto& entry = _entries[key];
  std::swap(entry.Text, text);
  ++entry.Newest;
  return entry;
}

void DataStore::SetText(const std::string& key, std::string text) {
  if (!key.empty()) WriteNewest(key, Change(key, Giving(std::move(text))));
}

Task<> DataStore::SetTextAsync(std::string key, std::string text) {
  return MakeAndSetAsync(std::move(key), Giving(std::move(text)));
}

Task<> DataStore::MakeAndSetAsync(std::string key, std::function<std::string()> make) {
  if (key.empty()) co_return;
  auto& entry = Change(key, std::move(make));  // now, so that a later call is the newer one
  co_await RunOnWorker([&] { WriteNewest(key, entry); });
}

void DataStore::WriteNewest(const std::string& key, Entry& entry) {
  bool isFreed = false;
  {
    std::lock_guard disk(entry.Disk);
    bool isWritten = TryWriteNewest(key, entry);
    if (IsPlayers(key)) isFreed = _troubles->SetPlayerHeldUp(!isWritten);
  }
  if (isFreed) _troubles->WriteHeldBack();
}

bool DataStore::TryWriteNewest(const std::string& key, Entry& entry) {
  LazyText text;
  std::uint64_t newest;
  {
    std::lock_guard lock(_lock);
    newest = entry.Newest;
    if (newest == entry.Written) return true;  // a call before this one wrote it
    text = entry.Text;
  }
  LoadOnce(key, entry);  // no file is replaced unread
  bool isHeldBack = !IsPlayers(key) && _troubles->IsPlayerHeldUp();
  try {
    if (entry.Unread) std::rethrow_exception(entry.Unread);
    if (isHeldBack) throw Error("The player's record has to be written first.");
    Write(key, entry, text.get());
    entry.Written = newest;
    entry.IsFailingToWrite = false;
    SetFailure(entry, nullptr);
    return true;
  } catch (const std::exception&) {
    bool isNews = !isHeldBack && !std::exchange(entry.IsFailingToWrite, true) && !entry.Unread;
    if (isNews) Logger().Error("Cannot save \"" + key + "\"", std::current_exception());
    SetFailure(entry, std::current_exception());
    _troubles->Report(SaveTrouble::NotSaved);
    return false;
  }
}

void DataStore::Write(const std::string& key, Entry& entry, const std::string& text) {
  auto name = NameOf(key);
  bool keepsPrevious = IsPlayers(key);
  if (text.empty()) {
    if (keepsPrevious) _device->RemoveData(PreviousOf(name));
    _device->RemoveData(name);
    entry.LastGood.clear();
    return;
  }
  auto encoded = _encoder->Encode(text);
  _device->Write(name, encoded);
  if (!keepsPrevious) return;
  auto previous = std::exchange(entry.LastGood, std::move(encoded));
  try {
    _device->Write(PreviousOf(name), previous.empty() ? entry.LastGood : previous);
  } catch (const std::exception&) {  // the progress itself is saved
    Logger().Warning("Cannot keep the previous \"" + key + "\"", std::current_exception());
  }
}

void DataStore::WriteLeftovers() {
  std::vector<std::pair<std::string, Entry*>> changed;
  {
    std::lock_guard lock(_lock);
    for (auto& [key, entry] : _entries) {
      if (entry.Newest > 0) changed.emplace_back(key, &entry);
    }
  }
  for (auto& [key, entry] : changed) WriteNewest(key, *entry);
}

// ---- the stores

std::string SaveStore::Decode(const std::string& encoded) const {
  return DataStore::Decode(HtmlEncoder().Decode(encoded));  // older clients stored their JSON escaped
}

FileStore::FileStore(const std::string& folder, std::string extension, Ref<IEncoder> encoder,
                     Ref<SaveTroubles> troubles)
    : DataStore(std::make_shared<FilePersistentStorage>(folder), std::move(encoder), std::move(troubles)),
      _extension(std::move(extension)) {
  try {
    for (auto& name : Files::List(folder, "*" + _extension)) GetText(name.substr(0, name.size() - _extension.size()));
  } catch (const Error&) {  // each file is tried when its key is asked for
    Logger().Error("Cannot look for stored records", std::current_exception());
  }
}

// Keys may come from a server.
static void CheckIsFileName(const std::string& key) {
  if (key.starts_with('.') || key.find_first_of(std::string_view("/\\\0", 3)) != key.npos) {
    throw ArgumentError("\"" + key + "\" is no name for a file.", "key");
  }
}

void FileStore::SetText(const std::string& key, std::string text) {
  CheckIsFileName(key);
  DataStore::SetText(key, std::move(text));
}

Task<> FileStore::MakeAndSetAsync(std::string key, std::function<std::string()> make) {
  CheckIsFileName(key);
  co_await DataStore::MakeAndSetAsync(std::move(key), std::move(make));
}

void InstallDataProviders(Container& container, std::string folder) {
  auto packed = std::make_shared<BrmEncoder>();
  auto troubles = std::make_shared<SaveTroubles>();
  container.Bind<SaveTroubles>(troubles);
  container
      .Bind<SaveStore>([=](InjectContext&) {
        return std::make_shared<SaveStore>(std::make_shared<FilePersistentStorage>(folder + "/Save"), packed, troubles);
      })
      .As<IDataProvider>()
      .Id(DataProviderId::DravPlist)
      .Single();
  auto bindFiles = [&](DataProviderId id, std::string place, std::string extension, Ref<IEncoder> encoder) {
    container
        .Bind<FileStore>(
            [=](InjectContext&) { return std::make_shared<FileStore>(folder + place, extension, encoder, troubles); })
        .As<IDataProvider>()
        .Id(id)
        .Single();
  };
  bindFiles(DataProviderId::SegmentConfig, "/Library/Configs", ".config", std::make_shared<GenericEncoder>());
  bindFiles(DataProviderId::TemporaryFile, "/Library/Temp", ".brmb", packed);
}

}  // namespace Common
