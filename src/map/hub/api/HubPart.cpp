/*
 * Ties a hub to its parts: HubParts passes each moment on in list order, and the parts answer
 * through the one result they share. The constructor writes the back pointer into each part and
 * the destructor clears it, so a part that outlives its hub finds null and its answers do nothing.
 */
#include "map/hub/api/HubPart.h"

#include "framework/states/StackController.h"

namespace Features::Hub {

void HubPart::Complete(StackInstruction answer) {
  // Only the first result counts; a later one changes nothing.
  if (_parts) _parts->_answer.TrySetResult(std::move(answer));
}

void HubPart::CheckAutomaticPopups() {
  if (_parts) _parts->CheckAutomaticPopups();
}

bool HubPart::HasFailed(const ClassId& state) const {
  auto* machine = dynamic_cast<IStackController*>(Hub().Parent().get());
  return machine && machine->HasFailed(state);
}

ControllerBase& HubPart::Hub() const {
  // Cancels the caller, as there is no hub left to refer to.
  if (!_parts) throw OperationCanceled();
  return _parts->_hub;
}

Engine::Link<Engine::Node> HubPart::Canvas() const { return _parts ? _parts->_canvas : nullptr; }

HubParts::HubParts(ControllerBase& hub, StateAnswer answer, std::vector<Ref<HubPart>> parts)
    : _hub(hub), _answer(std::move(answer)), _parts(std::move(parts)) {
  for (auto& part : _parts) part->_parts = this;
}

HubParts::~HubParts() {
  for (auto& part : _parts) part->_parts = nullptr;
}

void HubParts::Initialize(Engine::Link<Engine::Node> canvas) {
  _canvas = canvas;
  ForEach(&HubPart::OnInitialize);
}

void HubParts::Run() { ForEach(&HubPart::OnRun); }

void HubParts::Watch() {
  ForEach(&HubPart::Subscribe);
  // Launch still follows when a popup has already answered here.
  CheckAutomaticPopups();
  ForEach(&HubPart::Launch);
}

bool HubParts::HandleEvent(const ControllerEvent& event) {
  auto keep = Self(&_hub);  // an answer ends the hub
  // Stops at the first part that returns true; those after it don't see the event.
  return std::ranges::any_of(_parts, [&](auto& part) { return part->HandleEvent(event); });
}

void HubParts::CheckAutomaticPopups() {
  ForEach([this](HubPart& part) {
    // Of two parts that both offer a popup, the earlier in the list wins.
    if (_answer.IsDone()) return;
    auto popup = part.AutomaticPopup();
    if (popup.Entry && !part.HasFailed(popup.Entry->ControllerType)) _answer.TrySetResult(std::move(popup));
  });
}

void HubParts::ForEach(const std::function<void(HubPart&)>& call) {
  auto keep = Self(&_hub);
  for (auto& part : _parts) {
    try {
      call(*part);
    } catch (...) {
      auto& failed = *part;
      _hub.Logger().Error("The hub's part " + TypeNameOf(typeid(failed)) + " failed", std::current_exception());
    }
  }
}

}  // namespace Features::Hub
