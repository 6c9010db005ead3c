#pragma once
#include <filesystem>
#include <map>
#include <string>

/// All SVG files of a folder, taken apart by id. A picture made through it depends only on the parts that it shows,
/// and a style reaches every one of them.
class Drawings {
 public:
  explicit Drawings(const std::filesystem::path& folder);

  /// A document that needs no file: the body, and a copy of every part that it names ("cards.svg#front"), directly or
  /// not. Fails when a part is missing.
  std::string Document(const std::string& attributes, const std::string& body) const;

 private:
  void Index(const std::string& file, const std::string& text);

  std::map<std::string, std::string> _parts;  // by "cards.svg#front"
};
