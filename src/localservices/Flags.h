#pragma once
#include "localservices/Backend.h"

namespace LocalServices {

/// The level from which a flag of flags.json is on, by its name there. Ask while a service is added.
int FlagLevel(const Backend& backend, const std::string& name);

}  // namespace LocalServices
