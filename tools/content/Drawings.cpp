/*
 * Cuts SVG files into their elements with an id and puts together documents that carry just the
 * parts they use. Index fills _parts once, in the constructor; Document starts with the body's
 * references and follows those of each part it copies until none is left.
 */
#include "Drawings.h"

#include <set>
#include <stdexcept>
#include <vector>

#include "Files.h"

namespace {

constexpr std::string_view kId = " id=\"";

// cards.svg#front becomes cards.front, which keeps equal ids of different files apart.
std::string IdInDocument(const std::string& part) { return Replaced(part, ".svg#", "."); }

/// Only the outermost element keeps an id: an inner one that is asked for gets a copy of its own.
std::string WithOnlyId(std::string element, const std::string& id) {
  // The part was indexed by the id of its opening tag, so the first id found is the outermost one.
  std::size_t first = element.find(kId);
  for (auto at = first; at != element.npos; at = element.find(kId, at)) {
    element.erase(at, element.find('"', at + kId.size()) + 1 - at);
  }
  return element.insert(first, std::string(kId) + id + '"');
}

/// Points the references of a piece of this file into the document, and adds their targets to the wanted parts.
std::string Redirected(const std::string& text, const std::string& file, std::vector<std::string>& wanted) {
  std::string out;
  std::size_t done = 0;
  for (auto hash = text.find('#'); hash != text.npos; hash = text.find('#', hash + 1)) {
    std::size_t from = text.find_last_of("\"'( >", hash) + 1;
    std::string_view before(text.data(), from);
    // Other uses of # are left alone, such as the colour in fill="#fff".
    if (!before.ends_with("url(") && !before.ends_with("href=\"") && !before.ends_with("href='")) continue;
    if (from == hash && file.empty()) continue;  // an element of the body itself
    std::size_t to = text.find_first_of("\"')", hash);
    // Within cards.svg, url(#shade) has no file before the hash, so it asks for cards.svg#shade
    // and becomes url(#cards.shade).
    wanted.push_back((from == hash ? file : "") + text.substr(from, to - from));
    out += text.substr(done, from - done) + '#' + IdInDocument(wanted.back());
    done = to;
  }
  return out + text.substr(done);
}

}  // namespace

Drawings::Drawings(const std::filesystem::path& folder) {
  for (auto& file : FilesIn(folder, ".svg")) Index(file.filename(), ReadFile(file));
}

void Drawings::Index(const std::string& file, const std::string& text) {
  struct Open {
    std::size_t From;
    std::string Id;
  };
  std::vector<Open> open;
  for (std::size_t at = text.find('<'), end = 0; at != text.npos; at = text.find('<', end)) {
    end = text.compare(at, 4, "<!--") == 0 ? text.find("-->", at) : text.find('>', at);
    if (end == text.npos) throw std::runtime_error(file + " ends inside a tag");
    std::string_view tag(text.data() + at, end + 1 - at);
    if (tag[1] == '!' || tag[1] == '?') continue;
    if (tag[1] != '/') {
      auto id = tag.find(kId);
      auto rest = id == tag.npos ? "" : tag.substr(id + kId.size());
      open.push_back({at, std::string(rest.substr(0, rest.find('"')))});
      // A tag that closes itself goes on to be popped at once.
      if (!tag.ends_with("/>")) continue;
    }
    if (open.empty()) throw std::runtime_error(file + " closes more tags than it opens");
    auto& [from, id] = open.back();
    // Children close before their parent, so an element is stored whole, with all inside it; if an
    // id comes twice in a file, the first to close is kept.
    if (!id.empty()) _parts.try_emplace(file + '#' + id, text, from, end + 1 - from);
    open.pop_back();
  }
  if (!open.empty()) throw std::runtime_error(file + " leaves a tag open");
}

std::string Drawings::Document(const std::string& attributes, const std::string& body) const {
  std::vector<std::string> wanted;
  std::string shown = Redirected(body, "", wanted), parts;
  std::set<std::string> copied;
  while (!wanted.empty()) {
    std::string name = std::move(wanted.back());
    wanted.pop_back();
    // Takes each part once, which also ends the loop when parts refer to each other in a circle.
    if (!copied.insert(name).second) continue;
    auto part = _parts.find(name);
    if (part == _parts.end()) throw std::runtime_error("there is no drawing " + name);
    parts += Redirected(WithOnlyId(part->second, IdInDocument(name)), name.substr(0, name.find('#')), wanted);
  }
  return "<svg xmlns='http://www.w3.org/2000/svg' " + attributes + "><defs>" + parts + "</defs>" + shown + "</svg>";
}
