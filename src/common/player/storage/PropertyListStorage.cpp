/*
 * Keeps the texts of all keys in one map, which the constructor loads from the file and which
 * alone answers reads. Each write, and each removal that finds its key, puts the whole map back
 * into the file under the same lock. The parser builds no tree but skips from mark to mark, so it
 * doesn't mind spaces or line breaks between a key and its value.
 */
#include "common/player/storage/PropertyListStorage.h"

#include "base/Errors.h"
#include "base/Files.h"
#include "base/Log.h"
#include "base/WallClock.h"
#include "common/encoding/Html.h"

namespace Common {
namespace {
constexpr std::string_view kHead =
    R"(<?xml version="1.0" encoding="UTF-8"?>
<plist version="1.0">
<dict>
)";

/// Walks through the text; fails where what it looks for doesn't come any more.
struct XmlText {
  std::string_view Left;
  // Gives what stands before the mark and moves on behind it. The result is a view into the
  // caller's text and lasts no longer than that.
  std::string_view Until(std::string_view mark) {
    auto end = Left.find(mark);
    if (end == Left.npos) throw ArgumentError("This is no property list.", "xml");
    auto passed = Left.substr(0, end);
    Left.remove_prefix(end + mark.size());
    return passed;
  }
};
}  // namespace

std::string WritePropertyList(const PropertyListFields& fields) {
  std::string xml(kHead);
  for (auto& [key, value] : fields) {
    xml += "\t<key>" + EscapeHtml(key) + "</key>\n\t<string>" + EscapeHtml(value) + "</string>\n";
  }
  return xml + "</dict>\n</plist>\n";
}

PropertyListFields ReadPropertyList(std::string_view xml) {
  PropertyListFields fields;
  XmlText text{xml};
  text.Until("<dict");
  while (text.Left.contains("<key>")) {
    text.Until("<key>");
    auto key = UnescapeHtml(text.Until("</key>"));
    text.Until("<");
    std::string type(text.Until(">"));
    bool isEmpty = type.ends_with('/');  // "true/" is its own value
    if (isEmpty) type.pop_back();
    // A "true/" becomes "true", a "string/" becomes an empty text, and an "integer" gives what
    // stands before its closing tag, such as "7".
    fields[key] = !isEmpty ? UnescapeHtml(text.Until("</" + type + ">")) : type == "string" ? "" : type;
  }
  return fields;
}

PropertyListStorage::PropertyListStorage(std::string path) : _path(std::move(path)) {
  auto xml = Files::Read(_path);
  if (!xml) return;
  try {
    // The map is assigned only when the whole text has been read, so a failure halfway leaves no
    // part of it behind.
    _fields = ReadPropertyList(*xml);
  } catch (const std::exception&) {
    GetLogger<PropertyListStorage>()->Error("Plist reading problem", std::current_exception());
  }
}

// The caller must hold the lock; it can't be taken here again, as the mutex isn't recursive.
void PropertyListStorage::Save() {
  auto now = std::chrono::floor<std::chrono::seconds>(WallClock().UtcNow());
  _fields["SaveTimeStamp"] = std::to_string(now.time_since_epoch().count());
  Files::Replace(_path, WritePropertyList(_fields));
}

void PropertyListStorage::Write(const std::string& key, const std::string& text) {
  std::lock_guard lock(_lock);
  _fields[key] = text;
  Save();
}
std::optional<std::string> PropertyListStorage::Read(const std::string& key) {
  std::lock_guard lock(_lock);
  auto found = _fields.find(key);
  // An empty text counts as no record.
  return found == _fields.end() || found->second.empty() ? std::nullopt : std::optional(found->second);
}
bool PropertyListStorage::RemoveData(const std::string& key) {
  std::lock_guard lock(_lock);
  // An unknown key leaves the file and its time stamp as they are.
  if (!_fields.erase(key)) return false;
  Save();
  return true;
}

}  // namespace Common
