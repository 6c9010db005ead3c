#pragma once
#include "base/Event.h"
#include "engine/graphics/Sprite.h"
#include "engine/motion/Clip.h"
#include "engine/motion/Moving.h"
#include "engine/scene/SharedField.h"

namespace Engine {

/// What a figure can do and wear. Its limbs are nodes.
struct FigureData {
  struct Attachment {
    std::string Name, Sprite;      ///< Sprite: its key, "Friends[frog_hat]"
    std::string Skin = "default";  ///< whose it is
    static void Describe(Fields<Attachment>& f);
  };
  struct Slot {
    std::string Name, Node;  ///< Node: the path of the one that shows what is attached
    std::vector<Attachment> Attachments;
    static void Describe(Fields<Slot>& f);
  };
  std::vector<Clip> Animations;
  std::vector<Slot> Slots;
  static void Describe(Fields<FigureData>& f);
};

/// An animal, a person, a building that moves: plays named animations one after the other. Switched off it stays as it
/// stands. Without data every name is an animation of a real length, because flows wait for their ends.
class Figure : public Moving {
 public:
  static void Describe(Fields<Figure>& f);

  /// Plays it now in place of all others. Fails when the figure can't do it.
  void SetAnimation(const std::string& name, bool loops);
  /// Plays it when those before have played through.
  void AddAnimation(const std::string& name, bool loops);
  void Clear();  ///< plays nothing; it stays as it stands
  void Rest();   ///< plays nothing, in its first pose
  /// Empty when nothing plays.
  const std::string& CurrentAnimation() const { return _current; }
  /// Whether the present one has played through once, also if it goes on; and when nothing plays.
  bool IsComplete() const { return _current.empty() || _run.HasPlayed(); }
  float LengthOf(std::string_view name) const;  ///< 0 when it can't do that
  /// Moves it on by hand and shows it.
  void Advance(double seconds);
  float Speed = 1;
  Event<const std::string&> Raised;  ///< an event of an animation, after the declared operations were called

  std::vector<std::string> Slots() const;
  /// What the default skin has for the slot.
  std::vector<std::string> AttachmentsOf(std::string_view slot) const;
  /// An empty name clears the slot. Fails when there is no such slot or attachment; does nothing without data.
  void SetAttachment(std::string_view slot, std::string_view name);
  /// Puts on everything that this skin has, and the default one where it has nothing.
  void SetSkin(std::string_view skin);

 protected:
  void OnMove(double seconds) override;

 private:
  struct Next {
    std::string Name;
    bool Loops;
  };
  const Clip* Find(std::string_view name) const;
  void Start(const Next& next);
  const FigureData::Slot& SlotOf(std::string_view name) const;
  void Show(const FigureData::Slot& slot, const FigureData::Attachment* attachment);

  Ref<const FigureData> _data;
  std::string _first;                    // played in a loop, unless code asks for something before the first frame
  std::vector<Ref<BoundClip>> _bound;    // all animations, bound in the first pose
  std::vector<Ref<BoundClip>> _leaving;  // played before the present one; their fields go back to the first pose
  std::string _current;
  std::vector<Next> _queue;
  ClipRun _run;
  float _mix = 0.1f;  // seconds in which an animation takes over from the one before
  double _mixed = 0;
  long _begun = -1;  // the frame
};

}  // namespace Engine
