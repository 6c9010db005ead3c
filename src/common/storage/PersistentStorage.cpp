/*
 * Keeps texts by key as files in one folder, with a variant for caches that goes on when the disk
 * fails. The cache tries the file first and notes in memory the changes that failed. Its reads ask
 * those notes before the file, so they see the latest change.
 */
#include "common/storage/PersistentStorage.h"

#include "base/Errors.h"
#include "base/Log.h"

namespace Common {

std::string IPersistentStorage::MoveAside(const std::string& key) {
  auto aside = key + ".damaged";
  // The copy comes before the removal, so a write that throws leaves the value under its key.
  Write(aside, Read(key).value_or(""));
  RemoveData(key);
  return aside;
}

std::string FilePersistentStorage::FileOf(const std::string& key) const {
  std::string name;
  for (size_t i = 0; i < key.size(); ++i) {
    auto next = std::string_view(key).substr(i + 1, 2);
    if (key[i] == '/') {
      // "a/b" becomes "a%2Fb", so the key "a%2Fb" has to become "a%252Fb". Any other "%" stays, as
      // in "100%".
      name += "%2F";
    } else if (key[i] == '%' && (next == "2F" || next == "25" || next == "2E")) {
      name += "%25";  // or two keys would share a file
    } else {
      name += key[i];
    }
  }
  // With slashes escaped, just these two whole names could still lead elsewhere; ".." becomes
  // "%2E.".
  if (name == "." || name == "..") name.replace(0, 1, "%2E");
  return _folder + "/" + name;
}

void FilePersistentStorage::Write(const std::string& key, const std::string& text) {
  Files::Replace(FileOf(key), text);
}
std::optional<std::string> FilePersistentStorage::Read(const std::string& key) { return Files::Read(FileOf(key)); }
bool FilePersistentStorage::RemoveData(const std::string& key) { return Files::Delete(FileOf(key)); }
std::string FilePersistentStorage::MoveAside(const std::string& key) { return Files::MoveAside(FileOf(key)); }

void CacheStorage::Write(const std::string& key, const std::string& text) {
  try {
    Files::Replace(FileOf(key), text, Files::Outlives::Crash);
    // The file is up to date again, and an older note would hide it.
    _unwritten.erase(key);
  } catch (const Error&) {
    Keep(key, text);
  }
}

void CacheStorage::Keep(const std::string& key, std::optional<std::string> text) {
  // Warns once until the notes are empty again. Call it inside a catch block, since it logs the
  // current exception.
  bool isNews = _unwritten.empty();
  _unwritten[key] = std::move(text);
  if (isNews) GetLogger<CacheStorage>()->Warning("Changed for this run only: " + key, std::current_exception());
}

std::optional<std::string> CacheStorage::Read(const std::string& key) {
  if (auto unwritten = _unwritten.find(key); unwritten != _unwritten.end()) return unwritten->second;
  try {
    return FilePersistentStorage::Read(key);
  } catch (const Error&) {
    GetLogger<CacheStorage>()->Warning("Counts as missing: " + key, std::current_exception());
    return std::nullopt;
  }
}

bool CacheStorage::RemoveData(const std::string& key) {
  auto unwritten = _unwritten.extract(key);
  // A note without text records a removal, so it doesn't count as something kept.
  bool wasKept = unwritten && unwritten.mapped();
  try {
    return FilePersistentStorage::RemoveData(key) || wasKept;
  } catch (const Error&) {
    // The old file is still there, and this note hides it from Read.
    Keep(key, std::nullopt);
    return true;
  }
}

}  // namespace Common
