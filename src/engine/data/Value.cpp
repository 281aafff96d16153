#include "engine/data/Value.h"
