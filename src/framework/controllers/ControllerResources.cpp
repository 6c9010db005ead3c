/*
 * Destroys a node at the release through a link that is tested first, so a node that has gone
 * earlier is skipped.
 */
#include "framework/controllers/ControllerResources.h"

#include "engine/scene/Node.h"

void ControllerResources::AttachGameObject(Engine::Node& node) {
  Attach([link = Engine::Link(node)] {
    if (link) link->Destroy();
  });
}
