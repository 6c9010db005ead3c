/*
 * Plays a figure's animations in turn, blends from one to the next and changes the sprites on its
 * limbs. Start switches to an animation and moves the one before to _leaving; Advance moves time
 * on, fades out what is leaving, samples the present one, calls its events and takes the next from
 * _queue. SetAttachment and SetSkin look up what a slot shall show, and Show writes it into a
 * component of the slot's node.
 */
#include "engine/motion/Figure.h"

#include "base/FrameLoop.h"

namespace Engine {
constexpr float kStandInAnimationLength = 0.5f;

void FigureData::Attachment::Describe(Fields<Attachment>& f) {
  f("name", &Attachment::Name);
  f("sprite", &Attachment::Sprite);
  f("skin", &Attachment::Skin);
}
void FigureData::Slot::Describe(Fields<Slot>& f) {
  f("name", &Slot::Name);
  f("node", &Slot::Node);
  f("attachments", &Slot::Attachments);
}
void FigureData::Describe(Fields<FigureData>& f) {
  f("animations", &FigureData::Animations);
  f("slots", &FigureData::Slots, Write::NotZero);
}

void Figure::Describe(Fields<Figure>& f) {
  f.Base<Moving>();
  f("data", &Figure::_data);
  f("first", &Figure::_first, Write::NotZero);
  f("mix", &Figure::_mix);
  f("speed", &Figure::Speed);
}

// ---- animations

const Clip* Figure::Find(std::string_view name) const {
  if (!_data) return nullptr;
  auto found = std::ranges::find(_data->Animations, name, &Clip::Name);
  return found == _data->Animations.end() ? nullptr : &*found;
}

float Figure::LengthOf(std::string_view name) const {
  auto* clip = Find(name);
  return clip ? clip->Length : _data ? 0 : kStandInAnimationLength;
}

void Figure::Start(const Next& next) {
  auto* clip = Find(next.Name);
  // Throws before anything has changed, so the present animation goes on.
  if (_data && !clip) {
    throw InvalidOperation("\"" + Owner().Name() + "\" has no animation \"" + next.Name + "\".");
  }
  // All animations are bound at the first start, before one of them has moved a limb. _bound has
  // the order of Animations, so the index of a clip finds its binding.
  if (clip && _bound.empty()) {
    for (auto& each : _data->Animations) {
      _bound.push_back(std::make_shared<BoundClip>(Ref<const Clip>(_data, &each), Owner()));
    }
  }
  auto bound = clip ? _bound[size_t(clip - _data->Animations.data())] : nullptr;
  if (_run.Bound) _leaving.push_back(_run.Bound);
  // An animation that comes back while it still fades must not leave and play at once.
  std::erase(_leaving, bound);
  for (auto& left : _leaving) left->Start();
  _first.clear();
  // When nothing was playing there is nothing to blend from, so the mix counts as finished.
  _mixed = _current.empty() ? _mix : 0;
  _current = next.Name;
  float length = LengthOf(next.Name);
  _run.Start(bound, length, next.Loops, clip ? clip->Events : DeclaredEvents(Listeners(), next.Name, length));
  _begun = FrameLoop::Main().Frame();
}

void Figure::SetAnimation(const std::string& name, bool loops) {
  Start({name, loops});
  // Cleared only after Start, so a name that throws keeps the queue.
  _queue.clear();
}

void Figure::AddAnimation(const std::string& name, bool loops) {
  if (_current.empty()) return Start({name, loops});
  _queue.push_back({name, loops});
}

void Figure::Clear() {
  _first.clear();
  _current.clear();
  _queue.clear();
}

void Figure::Rest() {
  Clear();
  // The present animation joins those that still fade, and all are handed over at once, so no
  // later frame lets them leave again.
  if (_run.Bound) _leaving.push_back(std::exchange(_run.Bound, nullptr));
  Restore(std::exchange(_leaving, {}));
}

void Figure::Advance(double seconds) {
  if (_current.empty()) return;
  auto keep = Self(this);
  auto due = _run.Advance(seconds * Speed);
  _mixed += seconds;
  // _mixed counts seconds without Speed. With _mix at 0.1, 0.05 seconds give 0.5; with _mix at 0
  // the result is 1 and nothing is divided by 0.
  float mix = _mixed < _mix ? float(_mixed / _mix) : 1;
  // At 1 the list is emptied, and each one leaves a last time with the full mix.
  for (auto& left : mix < 1 ? _leaving : std::exchange(_leaving, {})) {
    if (_run.Bound) left->Leave(*_run.Bound, mix);
  }
  _run.Sample(mix);
  auto listeners = due.empty() ? std::vector<Link<Component>>() : Listeners();
  for (auto& name : due) {
    CallOperation(listeners, name);
    Raised(name);
  }
  // The events may have changed what plays, so _current and the run are looked at again. A looping
  // animation gives way too, once it has played through.
  if (!_queue.empty() && !_current.empty() && _run.HasPlayed()) {
    // A copy, because the erase below removes the element that a reference would point to.
    auto next = _queue.front();
    _queue.erase(_queue.begin());
    Start(next);
  }
}

void Figure::OnMove(double seconds) {
  if (!_first.empty()) SetAnimation(std::exchange(_first, ""), true);
  Advance(_begun == FrameLoop::Main().Frame() ? 0 : seconds);
}

// ---- what it wears

std::vector<std::string> Figure::Slots() const {
  std::vector<std::string> names;
  if (_data) std::ranges::transform(_data->Slots, std::back_inserter(names), &FigureData::Slot::Name);
  return names;
}

const FigureData::Slot& Figure::SlotOf(std::string_view name) const {
  if (_data) {
    auto found = std::ranges::find(_data->Slots, name, &FigureData::Slot::Name);
    if (found != _data->Slots.end()) return *found;
  }
  throw InvalidOperation("\"" + Owner().Name() + "\" has no slot \"" + std::string(name) + "\".");
}

std::vector<std::string> Figure::AttachmentsOf(std::string_view slot) const {
  std::vector<std::string> names;
  // Returns before SlotOf, which throws without data.
  if (!_data) return names;
  for (auto& each : SlotOf(slot).Attachments) {
    if (each.Skin == "default") names.push_back(each.Name);
  }
  return names;
}

// The limb's own component shows it, whichever it is: the first with a field for a sprite.
void Figure::Show(const FigureData::Slot& slot, const FigureData::Attachment* attachment) {
  auto* node = Owner().Find(slot.Node);
  if (!node) return;
  for (auto& part : node->Components()) {
    for (auto& field : part->Type().Fields.Fields) {
      // Only the first field of type Sprite is written; the return leaves both loops.
      if (field.Type != &TypeOf<Sprite>::Info()) continue;
      *static_cast<Sprite*>(field.Of(part->Type().Whole(*part))) =
          attachment ? Sprites::Find(attachment->Sprite) : Sprite();
      return part->FieldsApplied();
    }
  }
}

void Figure::SetAttachment(std::string_view slot, std::string_view name) {
  if (!_data) return;
  auto& at = SlotOf(slot);
  if (name.empty()) return Show(at, nullptr);
  auto found = std::ranges::find(at.Attachments, name, &FigureData::Attachment::Name);
  if (found == at.Attachments.end()) {
    throw InvalidOperation("Slot \"" + at.Name + "\" has no attachment \"" + std::string(name) + "\".");
  }
  Show(at, &*found);
}

void Figure::SetSkin(std::string_view skin) {
  if (!_data) return;
  auto find = [](const FigureData::Slot& slot, std::string_view of) {
    auto found = std::ranges::find(slot.Attachments, of, &FigureData::Attachment::Skin);
    return found == slot.Attachments.end() ? nullptr : &*found;
  };
  // Asked before any slot changes, so an unknown skin leaves everything as it is worn. The default
  // one is accepted even when no slot has it.
  bool isKnown = skin == "default" || std::ranges::any_of(_data->Slots, [&](auto& slot) { return find(slot, skin); });
  if (!isKnown) throw InvalidOperation("\"" + Owner().Name() + "\" has no skin \"" + std::string(skin) + "\".");
  for (auto& slot : _data->Slots) {
    auto* worn = find(slot, skin);
    if (!worn) worn = find(slot, "default");
    // A slot with neither this skin nor the default keeps what it shows.
    if (worn) Show(slot, worn);
  }
}

}  // namespace Engine
