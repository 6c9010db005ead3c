#pragma once
#include "base/Disposables.h"
#include "base/Fields.h"
#include "engine/scene/Node.h"
#include "framework/controllers/ObjectHolder.h"

// A popup that is put together from sections: a structure has named spots, and each section's view is made ahead and
// placed in a spot when the popup opens.

namespace Features::ConstructPopup {

using Engine::Link;

template <class TSpot>
struct ConstructPopupSpot {
  TSpot SpotType{};
  Link<Engine::Node> SpotTransform;
  Link<Engine::Node> ConstructPopupViewGO;  ///< what is placed here; none while the spot is free

  static void Describe(Fields<ConstructPopupSpot>& f) {
    f("SpotType", &ConstructPopupSpot::SpotType);
    f("SpotTransform", &ConstructPopupSpot::SpotTransform);
  }
};

/// Holds the view of one section for as long as the screen lives that made the view. The application has one for each
/// class of view.
template <class T>
class ConstructPopupViewModel : public Object {
 public:
  using BoundTo = ConstructPopupViewModel;

  /// None without a screen that made it.
  const Link<T>& ConstructPopupView() const { return _view; }
  /// The view is forgotten when the result is disposed.
  [[nodiscard]] Ref<IDisposable> SetConstructPopupView(T& view) {
    _view = view;
    return std::make_shared<Disposable>([self = Self(this), set = _view] {
      if (self->_view == set) self->_view = nullptr;
    });
  }

 private:
  Link<T> _view;
};

/// The same for the structure, a TView with a list of Spots, and the placing of sections in it.
template <class TSpot, class TView>
class ConstructPopupStructureViewModel : public ConstructPopupViewModel<TView> {
 public:
  using BoundTo = ConstructPopupStructureViewModel;

  /// Begins a popup with all spots free, above everything else in the parent. The result ends this popup and no later
  /// one: a popup may still be hiding when the next one begins.
  [[nodiscard]] Ref<IDisposable> Initialize(Engine::Node& parent) {
    FreeAllPopupSpots();
    auto& node = this->ConstructPopupView()->Owner();
    node.SetParent(parent, Engine::Keep::LocalPlace);
    node.SetSiblingIndex(int(parent.Children().size()));
    node.SetActive(true);
    return _popups.GetDisposable([self = Self(this)] {
      self->FreeAllPopupSpots();
      if (auto& structure = self->ConstructPopupView()) structure->Owner().SetActive(false);
    });
  }

  /// The first section to ask gets a spot. A section without a view, or a spot that the structure lacks, is skipped.
  template <class T>
  void TakeConstructPopupSpot(TSpot spotType, const ConstructPopupViewModel<T>& section) {
    auto& spots = this->ConstructPopupView()->Spots;
    auto spot = std::ranges::find(spots, spotType, &ConstructPopupSpot<TSpot>::SpotType);
    if (spot == spots.end() || spot->ConstructPopupViewGO || !section.ConstructPopupView()) return;
    auto& node = section.ConstructPopupView()->Owner();
    spot->ConstructPopupViewGO = node;
    node.SetParent(*spot->SpotTransform, Engine::Keep::LocalPlace);
    node.SetActive(true);
  }

 private:
  void FreeAllPopupSpots() {
    if (!this->ConstructPopupView()) return;
    for (auto& spot : this->ConstructPopupView()->Spots) {
      if (auto placed = std::exchange(spot.ConstructPopupViewGO, nullptr)) placed->SetActive(false);
    }
  }

  VersionedDisposing _popups;
};

}  // namespace Features::ConstructPopup
