#pragma once

#include <string>

// Opens a page in the system's browser. Only http and https; the address never meets a shell.
bool openInBrowser(const std::string& address);
