/*
 * Switches the node of each added camera on or off by whether its id is listed, skipping empty
 * links.
 */
#include "presentation/graphics/CameraSwitch.h"

namespace Common {

void CameraSwitchViewModel::SwitchCameraTo(const std::vector<CameraId>& idsToBeActive) {
  for (auto& [id, camera] : _cameras) {
    if (camera) camera->Owner().SetActive(std::ranges::find(idsToBeActive, id) != idsToBeActive.end());
  }
}

}  // namespace Common
