/*
 * Turns a node tree into JSON text and back. Reading goes over the text twice: the first pass
 * makes the nodes and their components, the second fills the components' fields, so that a field
 * may refer to a node further down. References that the text leaves out are looked up by node
 * name. The writer does the same lookup on a fresh component and leaves out each field that comes
 * out equal, so the two directions have to keep to the same rules.
 */
#include "engine/templates/TreeFile.h"

namespace Engine {

void FindReferences(Component& part, Node& home, std::span<const FieldInfo* const> given) {
  auto& type = part.Type();
  for (auto& field : type.Fields.Fields) {
    // Compared by address: the given pointers have to come from this very type's field list.
    if (std::ranges::find(given, &field) != given.end()) continue;
    void* value = field.Of(type.Whole(part));
    std::string name(field.Name);
    if (auto* link = LinkTypeOf(*field.Type)) {
      auto* node = home.FindBelow(name);
      if (!node && field.Hints.On) node = home.FindBelow(field.Hints.On);
      if (node) link->Set(*static_cast<AnyLink*>(value), *node, 0);
    } else if (auto* element = field.Type->Element ? LinkTypeOf(field.Type->Element()) : nullptr) {
      // The place is asked for only after a node was found, so a missing name adds no entry to the
      // list or map.
      auto set = [&](const std::string& key, auto place) {
        auto* node = home.FindBelow(name + "_" + key);
        if (node) element->Set(*static_cast<AnyLink*>(place()), *node, 0);
        return node != nullptr;
      };
      if (auto* list = field.Type->List) {
        // The search ends at the first missing number: for a field "slot" and the nodes slot_0,
        // slot_1 and slot_3 the list gets two entries.
        size_t count = 0;
        auto add = [&] {
          list->Resize(value, count + 1);
          return list->At(value, count);
        };
        while (set(std::to_string(count), add)) ++count;
      } else if (field.Type->Names) {
        auto& map = *static_cast<const FieldTypes::MapAccess*>(field.Type->More);
        for (auto& each : field.Type->Names()) set(std::string(each.Name), [&] { return map.At(value, each.Name); });
      }
    }
  }
}

namespace {
// ---- reading

class TreeReader {
 public:
  Ref<Node> Read(std::string_view text, std::vector<WantedFile>* wanted) {
    _top = std::make_shared<Node>();
    ReadJson(text, [&](JsonReader& reader) { ReadNode(reader, *_top); });
    FieldContext context{*_top, wanted};
    auto readParts = [&](JsonReader& reader) { ReadParts(reader); };
    try {
      ReadJson(text, readParts, &context);  // after all nodes: fields may refer to later ones
    } catch (const Misread& misread) {
      throw misread.Error;
    }
    return _top;
  }

 private:
  /// Passes through the reader, which would put the place in the text before the place in the tree.
  struct Misread {
    JsonError Error;
  };

  void ReadNode(JsonReader& reader, Node& node) {
    auto& own = ClassOf<Node>();
    reader.Members([&](JsonReader& value, std::string_view name) {
      if (name == "components") {
        value.Elements([&](JsonReader& part) { AddPart(part, node); });
      } else if (name == "children") {
        value.Elements([&](JsonReader& child) { ReadNode(child, node.Add("Node")); });
      } else if (auto* field = own.Find(name)) {
        field->Type->ReadValue(value, field->Of(&node));
      } else {
        throw JsonError("a node has no \"" + std::string(name) + "\"");
      }
    });
  }

  void AddPart(JsonReader& reader, Node& node) {
    std::string type;
    bool enabled = true;
    if (reader.Kind() == JsonKind::Text) {
      type = reader.Text();
    } else {
      reader.Members([&](JsonReader& value, std::string_view name) {
        if (name == "type") type = value.Text();
        if (name == "enabled") enabled = value.Bool();
      });
    }
    auto* found = ComponentType::Find(type);
    if (!found) throw JsonError("there is no component \"" + type + "\"");
    // Fields are left alone in this pass; here only the type and the enabled state count.
    auto& made = node.Add(*found);
    made.SetEnabled(enabled);
    _parts.push_back(&made);
  }

  // Has to meet the components in the same order as ReadNode did, since _partsRead merely counts
  // through _parts. Both follow the order of the text, so it doesn't matter whether "children"
  // stands before "components".
  void ReadParts(JsonReader& node) {
    node.Members([&](JsonReader& value, std::string_view name) {
      if (name == "components") value.Elements([&](JsonReader& part) { ReadPart(part, *_parts[_partsRead++]); });
      if (name == "children") value.Elements([&](JsonReader& child) { ReadParts(child); });
    });
  }

  void ReadPart(JsonReader& reader, Component& made) {
    auto& type = made.Type();
    std::vector<const FieldInfo*> given;
    auto read = [&](JsonReader& value, std::string_view name) {
      if (name == "type" || name == "enabled") return;
      auto* field = type.Fields.Find(name);
      if (!field) throw JsonError("there is no such field");
      field->Type->ReadValue(value, field->Of(type.Whole(made)));
      given.push_back(field);
    };
    try {
      // A component given as a bare name has no fields to read, but its references are still
      // looked up below and it still hears FieldsApplied.
      if (reader.Kind() != JsonKind::Text) reader.Members(read);
    } catch (const JsonError& error) {
      std::string_view what = error.what();
      // A dot is put after the type's name anyway: ".color" behind "Image" becomes "Image.color",
      // not "Image..color".
      if (what.starts_with('.')) what.remove_prefix(1);
      throw Misread{
          JsonError(made.Owner().PathFrom(*_top) + ": " + std::string(ShortName(type.Name)) + "." + std::string(what))};
    }
    // Comes after the fields, because only then is it known which ones the text gave; those keep
    // what was read, even where a node of the same name exists.
    FindReferences(made, made.Owner(), given);
    made.FieldsApplied();
  }

  Ref<Node> _top;
  std::vector<Component*> _parts;  // in the order of the text
  size_t _partsRead = 0;
};

// ---- writing

class TreeWriter {
 public:
  std::string Write(const Node& top) {
    // Has to stand before the first field is written: TextOf hands the same context to its own
    // writers.
    _context.emplace(top);
    _writer.Context = &*_context;
    _writer.NamesEnums = true;
    WriteNode(top);
    return _writer.Take() + "\n";
  }

 private:
  // Values of any field type can be compared this way without a comparison of their own: two are
  // equal when they would be written alike.
  std::string TextOf(const FieldInfo& field, const void* object) {
    JsonWriter writer;
    writer.Context = _writer.Context;
    field.Type->WriteValue(writer, field.Of(object));
    return writer.Take();
  }

  using FieldList = std::vector<const FieldInfo*>;
  FieldList Differing(const ClassInfo& info, const void* object, const void* other) {
    FieldList found;
    for (auto& field : info.Fields) {
      if (field.When != Write::Never && TextOf(field, object) != TextOf(field, other)) found.push_back(&field);
    }
    return found;
  }
  void WriteFields(const FieldList& fields, const void* object) {
    for (auto* field : fields) {
      _writer.Name(field->Name);
      field->Type->WriteValue(_writer, field->Of(object));
    }
  }

  void WriteNode(const Node& node) {
    // A node with all defaults, made once; what equals it is left out of the text.
    static const Node plain;
    _writer.BeginObject();
    WriteFields(Differing(ClassOf<Node>(), &node, &plain), &node);
    if (!node.Components().empty()) {
      _writer.Name("components");
      _writer.BeginList();
      for (auto& part : node.Components()) WritePart(*part);
      _writer.EndList();
    }
    if (!node.Children().empty()) {
      _writer.Name("children");
      _writer.BeginList();
      for (auto& child : node.Children()) WriteNode(*child);
      _writer.EndList();
    }
    _writer.EndObject();
  }

  void WritePart(Component& part) {
    auto& type = part.Type();
    auto name = ShortName(type.Name);
    // The short name will do only if looking it up leads back to this type. When it finds another,
    // the full name is written, so that AddPart doesn't make the wrong component.
    if (ComponentType::Find(name) != &type) name = type.Name;
    auto other = type.Make();
    // Gets the references that reading would find from the same node. A reference is therefore
    // written only when it leads somewhere else than its name suggests.
    FindReferences(*other, part.Owner());
    auto fields = Differing(type.Fields, type.Whole(part), type.Whole(*other));
    // AddPart takes a bare text as an enabled component without given fields, so nothing is lost
    // by the short form.
    if (fields.empty() && part.IsEnabled()) return _writer.Text(name);
    _writer.BeginObject();
    _writer.Name("type");
    _writer.Text(name);
    if (!part.IsEnabled()) {
      _writer.Name("enabled");
      _writer.Bool(false);
    }
    WriteFields(fields, type.Whole(part));
    _writer.EndObject();
  }

  JsonWriter _writer{true};
  std::optional<FieldContext> _context;
};
}  // namespace

std::string WriteTree(const Node& top) { return TreeWriter().Write(top); }
Ref<Node> ReadTree(std::string_view text, std::vector<WantedFile>* wanted) { return TreeReader().Read(text, wanted); }

}  // namespace Engine
