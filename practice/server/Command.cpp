#include "Command.h"

#include <cassert>
#include <map>

namespace {

std::map<std::string, Command>& allCommands()
{
    static std::map<std::string, Command> commands;
    return commands;
}

}

Commands::Commands(std::initializer_list<Command> commands)
{
    for (const Command& command : commands) {
        const bool isNew = allCommands().emplace(command.name, command).second;
        assert(isNew && "this command has an answer already");
        static_cast<void>(isNew);
    }
}

const Command* Commands::find(const std::string& name)
{
    const auto found = allCommands().find(name);
    return found == allCommands().end() ? nullptr : &found->second;
}
