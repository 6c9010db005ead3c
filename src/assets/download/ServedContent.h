#pragma once

#include "engine/content/Catalogue.h"

class Container;

namespace Common {

/// The installed content; the bundles that it lacks come from the services' files, through the container's HTTP chain.
Engine::ContentPlaces ServedContentPlaces(const std::string& baseUrl, Weak<Container> container);

}  // namespace Common
