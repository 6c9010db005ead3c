/*
 * Holds texts by key in memory and writes them as one JSON file when Save is called. _lock guards
 * the values and _changed; _saving lets one writer through at a time and is taken first. A damaged
 * file is moved aside and the values start empty, while one that can't be read stays untouched and
 * makes Save fail.
 */
#include "engine/device/Preferences.h"

#include <charconv>

#include "base/Fields.h"
#include "base/Files.h"
#include "base/Log.h"
#include "engine/device/Folders.h"

namespace Engine {

Preferences& Preferences::Current() {
  static std::mutex lock;
  static std::map<std::filesystem::path, Preferences> byFile;  // tests run many games, each in its own folder
  auto file = Folders::Persistent() / "preferences.json";
  std::lock_guard hold(lock);
  // Builds the preferences in place at the first request for a file. Entries of a map don't move,
  // so the reference stays valid when others are added.
  return byFile.try_emplace(file, file).first->second;
}

Preferences::Preferences(std::filesystem::path file) : _file(std::move(file)) {
  try {
    Load();
  } catch (const Error&) {
    _unread = std::current_exception();
    GetLogger<Preferences>()->Error("The preferences stay as they are and won't be saved in this run.", _unread);
  }
}

void Preferences::Load() {
  auto text = Files::Read(_file);
  if (!text) return;
  try {
    _values = ParseJson<decltype(_values)>(*text);
  } catch (const JsonError&) {
    GetLogger<Preferences>()->Error("The preferences are damaged and were moved to \"" + Files::MoveAside(_file) + "\"",
                                    std::current_exception());
  }
}

std::optional<std::string> Preferences::Get(std::string_view key) const {
  std::lock_guard hold(_lock);
  auto found = _values.find(key);
  return found == _values.end() ? std::nullopt : std::optional(found->second);
}

int Preferences::GetInt(std::string_view key, int otherwise) const {
  auto text = Get(key);
  int value = otherwise;
  // Text without a leading number leaves the fallback in place; "12ab" gives 12.
  if (text) std::from_chars(text->data(), text->data() + text->size(), value);
  return value;
}

void Preferences::Set(std::string_view key, std::string value) {
  std::lock_guard hold(_lock);
  _values.insert_or_assign(std::string(key), std::move(value));
  _changed = true;
}

void Preferences::Remove(std::string_view key) {
  std::lock_guard hold(_lock);
  auto found = _values.find(key);
  if (found == _values.end()) return;
  _values.erase(found);
  _changed = true;
}

void Preferences::Clear() {
  std::lock_guard hold(_lock);
  _values.clear();
  _changed = true;
}

void Preferences::Save() {
  std::lock_guard one(_saving);  // so that an older text never replaces a newer one
  std::string text;
  {
    std::lock_guard hold(_lock);
    if (!_changed) return;
    text = ToJson(_values);
    // Cleared together with taking the text, before the slow write: a Set during the write marks a
    // change again, and the next Save picks it up.
    _changed = false;
  }
  try {
    if (_unread) std::rethrow_exception(_unread);
    Files::Replace(_file, text);
  } catch (...) {
    std::lock_guard hold(_lock);
    // Nothing reached the file, so the next Save has to try again.
    _changed = true;
    throw;
  }
}

void Preferences::TrySave() {
  try {
    Save();
  } catch (const Error&) {
    GetLogger<Preferences>()->Warning("The preferences can't be saved", std::current_exception());
  }
}

}  // namespace Engine
