#include "Command.h"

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
    for (const Command& command : commands)
        allCommands().emplace(command.name, command);
}

const Command* Commands::find(const std::string& name)
{
    const auto found = allCommands().find(name);
    return found == allCommands().end() ? nullptr : &found->second;
}
