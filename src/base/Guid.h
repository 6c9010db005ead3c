#pragma once
#include <string>

/// A new random identifier: "0f8fad5b-d9cb-469f-a165-70867728950e". Nobody can guess it. Any thread.
std::string NewGuid();
