// Plays the client:
//
//     drive FILE...                              runs plays, each in a process of its own
//     drive --widget                             lists the widgets that can be seen alone
//     drive --widget NAME [size=WxH] [picture=FILE]
//     drive --open                               lists the entry points, which open screens and sheets
//     drive --open NAME [VALUE] [player=NAME] [size=WxH] [picture=FILE]

#include "drive/Play.h"
#include "drive/Showcase.h"
#include "engine/platform/Settings.h"

#include <cstring>
#include <iostream>
#include <sys/wait.h>
#include <unistd.h>
#include <vector>

namespace {

bool playAlone(const std::string& file)
{
    const pid_t process = fork();
    if (process == 0) {
        const bool fine = Play(file).run();
        std::exit(fine ? 0 : 1);
    }
    int status = 0;
    waitpid(process, &status, 0);
    if (WIFSIGNALED(status))
        std::cerr << file << ": the client crashed: " << strsignal(WTERMSIG(status)) << '\n';
    return status == 0;
}

} // namespace

int main(int count, char** arguments)
{
    readSettings(count, arguments);
    std::vector<std::string> files;
    for (int i = 1; i < count; ++i)
        if (!std::strchr(arguments[i], '='))
            files.emplace_back(arguments[i]);
    const auto word = [&](std::size_t place) { return place < files.size() ? files[place] : ""; };
    if (word(0) == "--widget")
        return showWidget(word(1));
    if (word(0) == "--open")
        return showScreen(word(1), word(2));
    if (word(0) == "--go-on")
        return !Play(word(1)).goOn(); // a play that has restarted its client
    int failed = 0;
    for (const std::string& file : files)
        failed += !playAlone(file);
    std::cout << files.size() - failed << " passed, " << failed << " failed\n";
    return failed > 0;
}
