#pragma once
#include <initializer_list>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Corvane {

/// Texts by their exact names, in the order in which the names first came. For the few headers of a message.
class OrderedTexts {
 public:
  using Pair = std::pair<std::string, std::string>;
  OrderedTexts() = default;
  OrderedTexts(std::initializer_list<Pair> pairs) : _pairs(pairs) {}

  std::optional<std::string> Get(std::string_view name) const;
  bool ContainsKey(std::string_view name) const;
  /// Replaces a value in its place.
  void Set(std::string name, std::string value);
  /// A name that is there already is an ArgumentError.
  void Add(std::string name, std::string value);
  bool Remove(std::string_view name);
  void Clear() { _pairs.clear(); }

  size_t Count() const { return _pairs.size(); }
  auto begin() const { return _pairs.begin(); }
  auto end() const { return _pairs.end(); }
  bool operator==(const OrderedTexts&) const = default;

 private:
  std::vector<Pair> _pairs;
};

/// The pieces between the separators, also the empty ones; an empty text is one piece.
std::vector<std::string_view> Split(std::string_view text, std::string_view separators);
std::string Join(const std::vector<std::string>& texts, std::string_view separator);
std::string_view Trim(std::string_view text);
bool EqualsIgnoringCase(std::string_view a, std::string_view b);
/// A decimal number, with a sign and white space around it allowed. None where it isn't one, or T can't hold it.
template <class T>
std::optional<T> ParseNumber(std::string_view text);

}  // namespace Corvane
