#pragma once
#include <cstdint>
#include <functional>
#include <map>
#include <string>
#include <variant>
#include <vector>

#include "base/CompletionSource.h"
#include "base/Event.h"

namespace Engine {

/// What stands in a place of a text: "{0} of {1}". Whole numbers also choose plural forms.
using TextArgument = std::variant<std::int64_t, double, std::string>;

/// The game's texts in the selected language, by table and key. Main thread only.
///
/// Texts are written as ICU message patterns: "{0, plural, one {# level} other {# levels}}".
class StringTables {
 public:
  /// Gives the texts of a language as JSON: {"Table": {"Key": "Text"}}.
  using Reader = std::function<Task<std::string>(std::string locale)>;

  static StringTables& Current();

  /// The languages that there are, as codes like "en"; the first is the one of players whose own isn't there. Selects
  /// the device's.
  void Open(std::vector<std::string> locales, Reader read);
  /// Ends when the texts of the first language are there, or fails with the reason why they never will be.
  Task<> WhenReady();
  const std::vector<std::string>& Locales() const { return _locales; }

  const std::string& SelectedLocale() const { return _selected; }
  /// Ends when its texts are there. Until then the former ones stay.
  Task<> Select(std::string locale);
  /// Raised when the texts of another language are there.
  Event<> LocaleChanged;

  /// Waits for the first language. A text that is missing is logged and shows its key.
  Task<std::string> Get(std::string table, std::string key, std::vector<TextArgument> arguments = {});

 private:
  Task<> SelectFirst(std::string locale);

  using Table = std::map<std::string, std::string, std::less<>>;

  std::vector<std::string> _locales;
  Reader _read;
  std::string _selected;
  std::map<std::string, Table, std::less<>> _tables;
  CompletionSource<> _isReady;
  int _selections = 0;
};

/// Puts the arguments into a pattern. A pattern that is broken comes back as it is.
std::string FormatText(const std::string& pattern, const std::vector<TextArgument>& arguments,
                       const std::string& locale);

}  // namespace Engine
