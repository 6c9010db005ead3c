/*
 * Grows nodes and components for what the fields of a component refer to, and picks stock pictures
 * by name. GrowFields walks the field table in its order: links get a node and a component, empty
 * sprites a picture, lists and maps some entries, and records are walked in turn. Nodes are
 * remembered by field name, so a field placed in or on another has to come after it in the table.
 * Once the fields are done, animations among the new parts get their listeners, and new views are
 * grown in the same way down to a fixed depth.
 */
#include "engine/templates/GreyTree.h"

#include <cstring>

#include "engine/graphics/Graphic.h"
#include "engine/graphics/Sprite.h"
#include "engine/input/Touch.h"
#include "engine/motion/Moving.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/LayoutGroup.h"
#include "engine/ui/ScrollView.h"

namespace Engine {
namespace {
// Entries of a list that has no enumeration, null entries in a list of data, and the levels of
// views grown below the first. The last also stops views that refer to their own kind.
constexpr int kEntries = 3, kStandIns = 8, kDeepest = 4;

// Interfaces and abstract classes are served by the first registered component that is one.
const ComponentType* MakerOf(const LinkType& link) {
  if (auto* type = link.Makes()) return type;
  static std::unordered_map<const LinkType*, const ComponentType*> known;
  // Null is stored before the search, so a link that nothing serves is searched for only once too.
  // A component registered after that search is not found for it.
  auto [found, isNew] = known.try_emplace(&link);
  if (!isNew) return found->second;
  for (auto* type : ComponentType::All()) {
    // Each type is tried on a fresh node, or a component left from an earlier try could answer for
    // it.
    auto scratch = std::make_shared<Node>();
    scratch->Add(*type);
    AnyLink target;
    if (link.Set(target, *scratch, 0)) return found->second = type;
  }
  return nullptr;
}

bool IsRecord(const TypeInfo& type) { return type.Class && !type.Element; }

// Something that a grey box has to make something for.
bool IsShown(const TypeInfo& type) {
  if (LinkTypeOf(type) || &type == &TypeOf<Sprite>::Info()) return true;
  if (type.Element) return IsShown(type.Element());
  return IsRecord(type) && std::ranges::any_of(type.Class().Fields, [](auto& field) { return IsShown(*field.Type); });
}

class Grower {
 public:
  Grower(Component& part, int depth) : _part(part), _depth(depth) {}

  void Grow() {
    auto& type = _part.Type();
    Fill(type.Whole(_part), type.Fields, {&_part.Owner(), "", {}});
    // An animation's event may be meant for any of them.
    for (auto& made : _parts) {
      auto* moving = dynamic_cast<Moving*>(made);
      if (!moving) continue;
      moving->AddListener(_part);
      for (auto& other : _parts) {
        if (!other->Type().Fields.Operations.empty()) moving->AddListener(*other);
      }
    }
    for (auto& made : _parts) {
      auto& fields = made->Type().Fields.Fields;
      bool isView = std::ranges::any_of(fields, [](auto& field) { return IsShown(*field.Type); });
      // Components named Engine:: are not grown. Others get a Grower of their own, so their In and
      // On hints can't reach the nodes made here. The last one runs at depth 4.
      if (isView && !made->Type().Name.starts_with("Engine::") && _depth < kDeepest) Grower(*made, _depth + 1).Grow();
    }
  }

 private:
  struct Place {
    Node* Under;
    std::string Prefix;  // of the names of entries
    EnumName Row;        // whose entry it is
  };

  void Fill(void* object, const ClassInfo& info, const Place& place) {
    _infos.push_back(&info);
    for (auto& field : info.Fields) FillField(field, *field.Type, field.Of(object), std::string(field.Name), place);
    _infos.pop_back();
  }

  void FillField(const FieldInfo& field, const TypeInfo& type, void* value, const std::string& name,
                 const Place& place) {
    if (auto* link = LinkTypeOf(type)) {
      FillLink(field, *link, *static_cast<AnyLink*>(value), place.Prefix + name, place);
    } else if (&type == &TypeOf<Sprite>::Info()) {
      auto& sprite = *static_cast<Sprite*>(value);
      if (sprite) return;
      if (place.Row.Name.empty()) {
        sprite = PictureNamedLike(field.Hints.Look ? field.Hints.Look : name);
      } else {
        sprite = PictureOfRow(field, place.Row);
      }
    } else if (type.Element && IsShown(type)) {
      FillEntries(field, type, value, name, place);
    } else if (type.List && type.Element().CanBeNull && !type.Element().Element) {
      type.List->Resize(value, kStandIns);  // data that is missing: what plays it does without
    } else if (IsRecord(type)) {
      Fill(value, type.Class(), place);
    } else if (type.Names && !place.Row.Name.empty()) {
      // Copies as many bytes as the enum has, which are the low ones in this byte order. With the
      // rows Coin and Gem, entry 1 gets Gem.
      std::memcpy(value, &place.Row.Value, type.Size);  // little-endian
    }
  }

  // A list of references, or of records: then one for each value of their enumeration.
  void FillEntries(const FieldInfo& field, const TypeInfo& type, void* value, const std::string& name,
                   const Place& place) {
    auto& element = type.Element();
    EnumTable rows;
    if (type.Names) {
      rows = type.Names();
    } else if (IsRecord(element)) {
      // The first field with an enumeration decides the rows; later ones add none.
      for (auto& inner : element.Class().Fields) {
        if (inner.Type->Names && !inner.Type->Element && rows.empty()) rows = inner.Type->Names();
      }
    }
    Place row{place.Under, place.Prefix, {}};
    if (HasLinks(element)) row.Under = &GroupFor(field, place.Prefix + name, place);
    size_t count = rows.empty() ? kEntries : rows.size();
    if (type.List) type.List->Resize(value, count);
    for (size_t i = 0; i < count; ++i) {
      std::string key = type.List ? std::to_string(i) : std::string(rows[i].Name);
      // In a list the key is only the index, but the row still supplies the enum value and the
      // word to find a picture by.
      if (!rows.empty()) row.Row = rows[i];
      void* entry = nullptr;
      if (type.List) {
        entry = type.List->At(value, i);
      } else if (type.Names) {
        entry = static_cast<const FieldTypes::MapAccess*>(type.More)->At(value, key);
      } else {
        return;  // a map by other keys: only its view knows them
      }
      if (LinkTypeOf(element)) {
        // Of the hints only Hidden goes on to an entry. The group has settled the place already,
        // and an On hint would put all entries on one node.
        FillField(FieldInfo{field.Name, 0, &element, Write::Always, {nullptr, nullptr, nullptr, field.Hints.Hidden}},
                  element, entry, name + "_" + key, row);
      } else {
        Place inner = row;
        // The prefix carries the entry's name, so the name passed below is empty. The field
        // "Place" in entry 1 of "_slots" gets a node called "_slots_1Place".
        inner.Prefix = place.Prefix + name + "_" + key;
        if (HasLinks(element)) {
          inner.Under = &row.Under->Add(inner.Prefix);
          inner.Under->SetActive(!field.Hints.Hidden);
        }
        FillField(FieldInfo{field.Name, 0, &element}, element, entry, "", inner);
      }
    }
  }

  Sprite PictureOfRow(const FieldInfo& field, const EnumName& row) const {
    // Without a Look hint, the name of the innermost record decides between pictures that fit the
    // row equally well.
    auto sprite = PictureNamedLike(row.Name, field.Hints.Look ? field.Hints.Look : _infos.back()->Name);
    return sprite ? sprite : AnyPicture(row.Name);
  }

  // Sprites don't count here as they do in IsShown: a record with nothing but pictures and data
  // gets no node.
  static bool HasLinks(const TypeInfo& type) {
    if (LinkTypeOf(type)) return true;
    return IsRecord(type) &&
           std::ranges::any_of(type.Class().Fields, [](auto& field) { return HasLinks(*field.Type); });
  }

  Node* Made(const char* field) const {
    auto found = std::ranges::find(_made, std::string_view(field), &std::pair<std::string_view, Node*>::first);
    // Also reached when the named field got no node because no component serves its link, not only
    // when the order is wrong.
    if (found == _made.end()) {
      throw InvalidOperation(std::string(_part.Type().Name) + ": there is no earlier field \"" + field + "\"");
    }
    return found->second;
  }

  // Entries stand together, in the node that the table names or in one of their own.
  Node& GroupFor(const FieldInfo& field, const std::string& name, const Place& place) {
    return field.Hints.In ? *Made(field.Hints.In) : place.Under->Add(name);
  }

  // Only with nodes inside it does it need one of its own.
  bool IsNamedByOthers(std::string_view name) const {
    auto names = [&](const char* hint) { return hint && name == hint; };
    return std::ranges::any_of(_infos, [&](auto* info) {
      return std::ranges::any_of(info->Fields,
                                 [&](auto& field) { return names(field.Hints.In) || names(field.Hints.On); });
    });
  }

  Node& NodeFor(const FieldInfo& field, const std::string& name, const Place& place, const ComponentType* type) {
    if (field.Hints.On) return *Made(field.Hints.On);
    if (type && !field.Hints.In && !IsNamedByOthers(field.Name)) {
      // What can't be seen works on its node and all below: on that of the view.
      auto made = type->Make();
      // The component made above serves only to ask for its classes. A BoxCollider is a Graphic
      // too, but counts as unseen.
      bool isSeen = (dynamic_cast<Graphic*>(made.get()) && !dynamic_cast<BoxCollider*>(made.get())) ||
                    dynamic_cast<Selectable*>(made.get()) || dynamic_cast<ScrollView*>(made.get()) ||
                    dynamic_cast<LayoutGroup*>(made.get());
      // A second field of the same type needs another node. On the parent's, FillLink would find
      // the first field's component and link both fields to it.
      bool isTaken = std::ranges::any_of(place.Under->Components(), [&](auto& part) { return type->IsA(*part); });
      if (type->Name.starts_with("Engine::") && !isSeen && !isTaken) return *place.Under;
    }
    auto& node = (field.Hints.In ? Made(field.Hints.In) : place.Under)->Add(name);
    node.SetActive(!field.Hints.Hidden);
    return node;
  }

  void FillLink(const FieldInfo& field, const LinkType& link, AnyLink& value, const std::string& name,
                const Place& place) {
    auto* type = link.ToNode ? nullptr : MakerOf(link);
    // Nothing registered fits the link: the field stays empty and no node is made.
    if (!type && !link.ToNode) return;
    auto& node = NodeFor(field, name, place, type);
    // Noted before the return below, so that later fields can name this one even when it adds no
    // component.
    _made.emplace_back(field.Name, &node);
    // Succeeds for a link to a node, and where a fitting component is there already. Two fields
    // can so share one, which is in _parts only once and thus grown once.
    if (link.Set(value, node, 0)) return;
    auto& part = node.Add(*type);
    link.Set(value, node, 0);
    auto* image = dynamic_cast<Image*>(&part);
    if (image && !place.Row.Name.empty()) image->SetPicture(PictureOfRow(field, place.Row));
    _parts.push_back(&part);
  }

  Component& _part;
  int _depth;
  // The records being filled, innermost last.
  std::vector<const ClassInfo*> _infos;
  std::vector<std::pair<std::string_view, Node*>> _made;
  std::vector<Component*> _parts;
};
}  // namespace

void GrowFields(Component& part) { Grower(part, 0).Grow(); }

std::vector<std::string> WordsOf(std::string_view name) {
  std::vector<std::string> words;
  bool isInside = false;
  for (size_t i = 0; i < name.size(); ++i) {
    unsigned char c = name[i];
    if (!std::isalnum(c)) {
      isInside = false;
      continue;
    }
    // "UIButton" gives "ui" and "button": the B begins a word because a small letter follows it.
    // Digits stay with the word before, as in "card2". Looking at i - 1 is valid because isInside
    // is false at the first letter.
    bool begins = !isInside || (std::isupper(c) && !std::isupper(static_cast<unsigned char>(name[i - 1]))) ||
                  (std::isupper(c) && i + 1 < name.size() && std::islower(static_cast<unsigned char>(name[i + 1])));
    if (begins) words.emplace_back();
    words.back() += char(std::tolower(c));
    isInside = true;
  }
  return words;
}

// ---- stock pictures

static constexpr std::string_view kAtlases[] = {"Medium", "Interface"};

// A sprite scores 100 for each of its words that the name has, plus 1 for each that the context
// has, minus 1 for each in neither, or minus 2 if that word is "empty". For "coin" in the context
// "shop", "coin_shop" scores 101, "coin" 100, "coin_big" 99 and "coin_empty" 98.
Sprite PictureNamedLike(std::string_view name, std::string_view context) {
  static const std::vector<std::string> kEmpty{"image", "icon",  "sprite", "picture", "view", "reward",
                                               "root",  "field", "white",  "button",  "bar",  "panel"};
  auto words = WordsOf(name), others = WordsOf(context);
  auto has = [](const std::vector<std::string>& all, const std::string& word) {
    auto same = [&](auto& other) { return other == word || other == word + "s" || other + "s" == word; };
    return std::ranges::any_of(all, same);
  };
  // These words say only what kind of thing it is and would match unrelated sprites. A name made
  // of nothing else, like "_iconImage", finds no picture.
  std::erase_if(words, [&](auto& word) { return std::ranges::find(kEmpty, word) != kEmpty.end(); });
  Sprite best;
  int bestScore = 0;
  for (auto atlas : kAtlases) {
    auto image = Sprites::Atlas(atlas);
    if (!image) continue;
    for (auto& sprite : image->Sprites) {
      int shared = 0, more = 0;
      for (auto& word : WordsOf(sprite.Name)) {
        shared += has(words, word);
        more += has(others, word) ? 1 : has(words, word) ? 0 : word == "empty" ? -2 : -1;
      }
      int score = shared ? shared * 100 + more : 0;
      // A tie keeps the sprite met first, so the order of kAtlases matters. One that shares no
      // word scores 0 and is never taken.
      if (score <= bestScore) continue;
      bestScore = score;
      best = Sprite(image, &sprite);
    }
  }
  return best;
}

Sprite AnyPicture(std::string_view name) {
  auto image = Sprites::Atlas(kAtlases[0]);
  if (!image || image->Sprites.empty()) return {};
  std::uint32_t hash = 7;
  // The hash wraps at 32 bits, and bytes are taken as unsigned so that the result doesn't depend
  // on the sign of char. "a" gives 7 * 31 + 97 = 314, which is index 14 among 100 sprites.
  for (char c : name) hash = hash * 31 + std::uint8_t(c);
  return {image, &image->Sprites[hash % image->Sprites.size()]};
}

}  // namespace Engine
