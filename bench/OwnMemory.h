#pragma once

#include <cstddef>

// Bytes that the program's own code holds now, without those of the graphics driver and other libraries in C.
std::size_t ownMemory();
