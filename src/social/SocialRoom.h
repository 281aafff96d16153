#pragma once

// Makes the screens of this room known under their entry points: friends, mail, chat, guilds and the country war.
void registerSocialRoom();
