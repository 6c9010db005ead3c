/*
 * Reads, writes and copies links of different types with the same functions; what differs between
 * them stands in the LinkType behind TypeInfo::More. In texts a link is a path from the root in
 * the FieldContext, so reading and writing throw without that context. Writing looks for the same
 * index that reading counts by, so the text leads back to the same part.
 */
#include "engine/scene/LinkFields.h"

#include "engine/scene/Node.h"

namespace Engine {
namespace {
AnyLink& LinkIn(void* value) { return *static_cast<AnyLink*>(value); }
const AnyLink& LinkIn(const void* value) { return *static_cast<const AnyLink*>(value); }
const LinkType& Of(const TypeInfo& type) { return *static_cast<const LinkType*>(type.More); }

const Node& RootOf(void* context) {
  if (!context) throw InvalidOperation("References are read and written only with a tree of nodes.");
  return static_cast<FieldContext*>(context)->Root;
}

void ReadLink(const TypeInfo& type, JsonReader& reader, void* value) {
  // Cleared first, so that null leaves a link that isn't set, and a failed read leaves no old
  // target.
  LinkIn(value) = Link<Node>();
  if (reader.IsNull()) return;
  std::string text = reader.Text();
  std::string_view path = text;
  int index = 0;
  // "Window/Title:1" becomes the path "Window/Title" and the index 1; without a colon the index is
  // 0. Links to nodes have no index, so there a colon stays part of the name.
  if (auto colon = path.rfind(':'); !Of(type).ToNode && colon != path.npos) {
    index = std::atoi(text.c_str() + colon + 1);
    path = path.substr(0, colon);
  }
  auto* node = RootOf(reader.Context).Find(path);
  if (!node) throw JsonError("there is no node \"" + text + "\"");
  if (!Of(type).Set(LinkIn(value), *node, index)) {
    throw JsonError("there is no " + std::string(Of(type).Wanted) + " at \"" + text + "\"");
  }
}

void WriteLink(const TypeInfo& type, JsonWriter& writer, const void* value) {
  auto& link = LinkIn(value);
  auto* part = Of(type).Part(link);
  auto* node = Of(type).ToNode ? static_cast<const Link<Node>&>(link).Get() : part ? part->OwnerLink().Get() : nullptr;
  auto& root = RootOf(writer.Context);
  // A target that has ended or stands outside the tree has no path from this root and becomes
  // null.
  if (!node || !node->IsBelow(root)) return writer.Null();
  std::string path = node->PathFrom(root);
  if (part) {
    Link<Node> place;  // only the slot counts: which of its kind is it?
    // Tries index 0, 1, 2 until the slots agree. The first part is written without a number, the
    // third with ":2".
    for (int index = 0;; ++index) {
      AnyLink& found = place;
      if (!Of(type).Set(found, *node, index)) break;
      if (found.Slot() != link.Slot()) continue;
      if (index) path += ":" + std::to_string(index);
      break;
    }
  }
  writer.Text(path);
}

void CopyLink(const TypeInfo&, Copier& copier, void* to, const void* from) {
  LinkIn(to) = LinkIn(from);
  if (auto* mover = static_cast<const LinkMover*>(copier.Context)) mover->Move(*mover, LinkIn(to));
}
}  // namespace

namespace Detail {
TypeInfo MakeLinkInfo(const LinkType* type) {
  TypeInfo info;
  info.Read = ReadLink;
  info.Write = WriteLink;
  info.Copy = CopyLink;
  info.IsZero = [](const TypeInfo&, const void* value) { return !LinkIn(value).IsSet(); };
  info.CanBeNull = true;
  info.More = type;
  return info;
}
const ComponentType* NoType() { return nullptr; }
bool SetNode(AnyLink& link, Node& on, int) {
  static_cast<Link<Node>&>(link) = Link<Node>(on);
  return true;
}
std::span<const Ref<Component>> PartsOf(const Node& node) { return node.Components(); }
}  // namespace Detail

// ReadLink is shared by the link types and so marks them; only with it is More known to be a
// LinkType.
const LinkType* LinkTypeOf(const TypeInfo& type) { return type.Read == ReadLink ? &Of(type) : nullptr; }

}  // namespace Engine

const TypeInfo& TypeOf<Engine::Link<Engine::Node>>::Info() {
  using namespace Engine;
  static constexpr LinkType type{"node", &Detail::SetNode, [](const AnyLink&) -> Component* { return nullptr; },
                                 &Detail::NoType, true};
  static const TypeInfo info = Detail::MakeLinkInfo(&type);
  return info;
}
