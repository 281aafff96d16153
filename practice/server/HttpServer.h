#pragma once

#include <functional>
#include <limits>
#include <map>
#include <string>

struct HttpRequest {
    std::string method;
    std::string path; // "/index.php/barrier/start"
    std::string query; // what follows the "?"
    std::string body;
};

struct HttpReply {
    static constexpr double Held = std::numeric_limits<double>::infinity();

    int status = 200;
    std::string type = "text/html; charset=utf-8";
    std::string body;
    double secondsLate = 0; // Held: until release() is called
    bool dropped = false; // the connection closes without a word
};

// A small HTTP/1.1 server on 127.0.0.1: one thread, a few connections, replies that may be late.
class HttpServer {
public:
    using Answer = std::function<HttpReply(const HttpRequest&)>;

    // Port 0 takes any free one. Throws std::system_error when it cannot listen.
    explicit HttpServer(int port);
    ~HttpServer();
    HttpServer(const HttpServer&) = delete;
    HttpServer& operator=(const HttpServer&) = delete;

    int port() const { return _port; }

    // Answers requests until the standard input closes, if that is a pipe: a test that dies takes
    // its server with it.
    void serve(const Answer& answer);

    // Sends all late replies now.
    void release();
    int heldReplies() const; // those that are not due yet

private:
    struct Connection {
        std::string received;
        std::string reply; // what is still to be sent of it
        double due = 0; // when the sending begins
        bool invited = false; // the client has asked whether it may send its body
        bool closing = false; // once the reply is sent
    };

    void welcome();
    int millisecondsToNextReply() const;
    // These answer whether the connection goes on.
    static bool receive(int socket, Connection& connection);
    static bool answerNext(Connection& connection, const Answer& answer);
    static bool send(int socket, Connection& connection);

    int _listening = -1;
    int _port = 0;
    std::map<int, Connection> _connections; // by socket
};
