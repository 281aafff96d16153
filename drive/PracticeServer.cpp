#include "drive/PracticeServer.h"

#include "engine/data/Json.h"

#include <curl/curl.h>
#include <fcntl.h>
#include <filesystem>
#include <sys/wait.h>
#include <unistd.h>

namespace {

std::string besideThisProgram(const char* name)
{
    return std::filesystem::read_symlink("/proc/self/exe").parent_path() / name;
}

std::string firstLine(int pipe)
{
    std::string line;
    for (char c; read(pipe, &c, 1) == 1 && c != '\n';)
        line += c;
    return line;
}

std::size_t collect(char* bytes, std::size_t, std::size_t count, void* text)
{
    static_cast<std::string*>(text)->append(bytes, count);
    return count;
}

} // namespace

PracticeServer::PracticeServer(const std::string& player, bool isInReview, const std::string& newVersion)
{
    int input[2], output[2];
    if (pipe(input) != 0 || pipe(output) != 0)
        return;
    _process = fork();
    if (_process == 0) {
        dup2(input[0], STDIN_FILENO);
        dup2(output[1], STDOUT_FILENO);
        for (const int end : {input[0], input[1], output[0], output[1]})
            close(end);
        const std::string program = besideThisProgram("practice_server"), who = "player=" + player,
                          version = "version=" + newVersion;
        const char* review = isInReview ? "review=1" : "review=";
        execl(program.c_str(), program.c_str(), who.c_str(), review, version.c_str(), nullptr);
        _exit(127);
    }
    close(input[0]);
    close(output[1]);
    _input = input[1];
    _address = firstLine(output[0]);
    close(output[0]);
}

std::unique_ptr<PracticeServer> PracticeServer::takeOver(const Value& left)
{
    std::unique_ptr<PracticeServer> server(new PracticeServer);
    server->_address = left["address"].text();
    server->_process = left["process"].toInt();
    server->_input = left["input"].toInt();
    return server;
}

Value PracticeServer::handOver() const
{
    fcntl(_input, F_SETFD, 0);
    return Value::object({{"address", _address}, {"process", _process}, {"input", _input}});
}

PracticeServer::~PracticeServer()
{
    close(_input);
    if (_process > 0)
        waitpid(_process, nullptr, 0);
}

Value PracticeServer::ask(const std::string& what, const Value& fields) const
{
    const std::string url = _address + "/practice/" + what, body = toJson(fields);
    std::string reply;
    CURL* request = curl_easy_init();
    curl_easy_setopt(request, CURLOPT_URL, url.c_str());
    curl_easy_setopt(request, CURLOPT_POSTFIELDS, body.c_str());
    curl_easy_setopt(request, CURLOPT_WRITEFUNCTION, collect);
    curl_easy_setopt(request, CURLOPT_WRITEDATA, &reply);
    curl_easy_setopt(request, CURLOPT_TIMEOUT, 20L);
    curl_easy_setopt(request, CURLOPT_NOPROXY, "*");
    curl_easy_perform(request);
    curl_easy_cleanup(request);
    return parseJson(reply).value_or(Value());
}
