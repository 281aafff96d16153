#include "social/SocialRoom.h"

#include "hub/EntryPoints.h"

void registerSocialRoom() { }
