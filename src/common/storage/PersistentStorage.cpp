#include "common/storage/PersistentStorage.h"

namespace Common {

std::string IPersistentStorage::MoveAside(const std::string& key) {
  auto aside = key + ".damaged";
  Write(aside, Read(key).value_or(""));
  RemoveData(key);
  return aside;
}

std::string FilePersistentStorage::FileOf(const std::string& key) const {
  std::string name;
  for (size_t i = 0; i < key.size(); ++i) {
    auto next = std::string_view(key).substr(i + 1, 2);
    if (key[i] == '/') {
      name += "%2F";
    } else if (key[i] == '%' && (next == "2F" || next == "25" || next == "2E")) {
      name += "%25";  // or two keys would share a file
    } else {
      name += key[i];
    }
  }
  if (name == "." || name == "..") name.replace(0, 1, "%2E");
  return _folder + "/" + name;
}

void FilePersistentStorage::Write(const std::string& key, const std::string& text) {
  Files::Replace(FileOf(key), text, _outlives);
}
std::optional<std::string> FilePersistentStorage::Read(const std::string& key) { return Files::Read(FileOf(key)); }
bool FilePersistentStorage::RemoveData(const std::string& key) { return Files::Delete(FileOf(key)); }
std::string FilePersistentStorage::MoveAside(const std::string& key) { return Files::MoveAside(FileOf(key)); }

}  // namespace Common
