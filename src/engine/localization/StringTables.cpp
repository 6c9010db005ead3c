/*
 * Keeps the tables of one language and swaps them as a whole when another has been read. Open
 * starts the first selection, Get waits for it, and later selections leave the former texts in use
 * until the new ones are parsed.
 */
#include "engine/localization/StringTables.h"

#include "base/Fields.h"
#include "base/Log.h"
#include "engine/device/Device.h"

namespace Engine {

StringTables& StringTables::Current() {
  static StringTables tables;
  return tables;
}

// The list must not be empty, as its first entry is the fallback.
void StringTables::Open(std::vector<std::string> locales, Reader read) {
  _locales = std::move(locales);
  _read = std::move(read);
  _selected.clear();
  _tables.clear();
  _isReady = {};
  auto& own = Device().Facts.Language;
  bool isThere = std::ranges::find(_locales, own) != _locales.end();
  SelectFirst(isThere ? own : _locales.front()).Forget();
}

Task<> StringTables::SelectFirst(std::string locale) {
  // Taken before the wait, so a failure goes to the source of this Open and not to one set by a
  // later Open.
  auto isReady = _isReady;
  try {
    co_await Select(std::move(locale));
  } catch (...) {
    isReady.TrySetException(std::current_exception());
  }
}

Task<> StringTables::WhenReady() { co_await _isReady; }

Task<> StringTables::Select(std::string locale) {
  int selection = ++_selections;  // first: a choice of the present language takes back one that is under way
  if (locale == _selected) co_return;
  auto text = co_await _read(locale);
  // Parsed into a local first: if this throws, the present texts and language stay.
  auto tables = ParseJson<std::map<std::string, Table, std::less<>>>(text);
  if (selection != _selections) co_return;  // another one was selected meanwhile
  _tables = std::move(tables);
  _selected = std::move(locale);
  // Tables and language are both in place before anyone waiting or listening goes on.
  _isReady.TrySetResult();
  LocaleChanged();
}

Task<std::string> StringTables::Get(std::string table, std::string key, std::vector<TextArgument> arguments) {
  if (!_isReady.IsDone()) co_await _isReady;
  if (auto found = _tables.find(table); found != _tables.end()) {
    if (auto text = found->second.find(key); text != found->second.end()) {
      co_return FormatText(text->second, arguments, _selected);
    }
  }
  GetLogger<StringTables>()->Warning("No text \"" + key + "\" in \"" + table + "\"");
  co_return key;
}

}  // namespace Engine
