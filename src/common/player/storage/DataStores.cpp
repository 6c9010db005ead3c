#include "common/player/storage/DataStores.h"

#include "base/Container.h"
#include "base/Errors.h"
#include "base/Files.h"
#include "base/Log.h"
#include "base/Workers.h"

namespace Common {

void IDataProvider::LogUnreadable(const std::string& key, std::string_view type, const JsonError& error) {
  GetLogger<IDataProvider>()->Error("Cannot read \"" + key + "\" as " + std::string(type) + ": " + error.what());
}

std::string DataStore::GetText(const std::string& key) {
  if (key.empty()) return {};
  {
    std::lock_guard lock(_lock);
    auto found = _entries.find(key);
    if (found != _entries.end()) return found->second.Text;
  }
  Load(key, Read(key));
  std::lock_guard lock(_lock);
  return _entries[key].Text;
}

void DataStore::Load(const std::string& key, const std::string& encoded) {
  auto text = _encoder->Decode(encoded);
  std::lock_guard lock(_lock);
  auto [entry, isNew] = _entries.try_emplace(key);
  if (isNew) entry->second.Text = std::move(text);  // else somebody set it meanwhile
}

DataStore::Entry& DataStore::Change(const std::string& key, std::string text) {
  std::lock_guard lock(_lock);
  auto& entry = _entries[key];
  entry.Text = std::move(text);
  ++entry.Newest;
  return entry;  // entries stay where they are
}

void DataStore::WriteNewest(const std::string& key, Entry& entry) {
  std::lock_guard writing(entry.Writing);
  std::string text;
  std::uint64_t newest;
  {
    std::lock_guard lock(_lock);
    newest = entry.Newest;
    if (newest == entry.Written) return;  // a call before this one wrote it
    text = entry.Text;
  }
  Write(key, text.empty() ? text : _encoder->Encode(text));
  entry.Written = newest;
}

void DataStore::SetText(const std::string& key, std::string text) {
  if (!key.empty()) WriteNewest(key, Change(key, std::move(text)));
}

Task<> DataStore::SetTextAsync(std::string key, std::string text) {
  if (key.empty()) co_return;
  auto& entry = Change(key, std::move(text));  // now, so that a later call is the newer one
  co_await RunOnWorker([&] { WriteNewest(key, entry); });
}

void SaveStore::Write(const std::string& key, const std::string& encoded) { _device->Write(key, encoded); }
std::string SaveStore::Read(const std::string& key) {
  // Older clients stored their JSON escaped.
  return HtmlEncoder().Decode(_device->Read(key).value_or(""));
}

FileStore::FileStore(std::string folder, std::string extension, Ref<IEncoder> encoder)
    : DataStore(std::move(encoder)), _folder(std::move(folder)), _extension(std::move(extension)) {
  for (auto& name : Files::List(_folder, "*" + _extension)) {
    if (auto text = Files::Read(_folder + "/" + name)) Load(name.substr(0, name.size() - _extension.size()), *text);
  }
}

void FileStore::Write(const std::string& key, const std::string& encoded) {
  // Keys may come from a server.
  if (key.starts_with('.') || key.find_first_of(std::string_view("/\\\0", 3)) != key.npos) {
    throw ArgumentError("\"" + key + "\" is no name for a file.", "key");
  }
  auto path = _folder + "/" + key + _extension;
  if (encoded.empty()) {
    Files::Delete(path);
  } else {
    Files::Replace(path, encoded);
  }
}

void InstallDataProviders(Container& container, std::string folder) {
  auto packed = std::make_shared<BrmEncoder>();
  container
      .Bind<SaveStore>([=](InjectContext&) {
        return std::make_shared<SaveStore>(std::make_shared<FilePersistentStorage>(folder + "/Save"), packed);
      })
      .As<IDataProvider>()
      .Id(DataProviderId::DravPlist)
      .Single();
  auto bindFiles = [&](DataProviderId id, std::string place, std::string extension, Ref<IEncoder> encoder) {
    container
        .Bind<FileStore>(
            [=](InjectContext&) { return std::make_shared<FileStore>(folder + place, extension, encoder); })
        .As<IDataProvider>()
        .Id(id)
        .Single();
  };
  bindFiles(DataProviderId::SegmentConfig, "/Library/Configs", ".config", std::make_shared<GenericEncoder>());
  bindFiles(DataProviderId::TemporaryFile, "/Library/Temp", ".brmb", packed);
}

}  // namespace Common
