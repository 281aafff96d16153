#pragma once

#include <deque>
#include <functional>
#include <limits>
#include <map>
#include <optional>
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

// A small HTTP/1.1 server on 127.0.0.1: one thread, a few connections, replies that may be late. Who connects
// and speaks no HTTP is in the chat.
class HttpServer {
public:
    using Answer = std::function<HttpReply(const HttpRequest&)>;

    std::function<void(const std::string& line)> onChat;
    // To all who are in the chat.
    void tellChat(const std::string& line, double secondsLate = 0);
    // A test says how late it is only now and then. What waits in the chat counts from the next time that it does.
    void countFromNow();
    int chatLinesDue() const; // that are still to leave now
    bool isChatWaiting() const; // a line is to leave later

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
    struct Line {
        std::string text;
        double secondsLate;
        std::optional<double> due;
    };
    struct Connection {
        std::string received;
        std::string reply; // what is still to be sent of it
        double due = 0; // when the sending begins
        bool invited = false; // the client has asked whether it may send its body
        bool closing = false; // once the reply is sent
        bool isChat = false;
        std::deque<Line> lines; // of the chat
    };

    void welcome();
    static double dueOfLine(const Connection& connection);
    static void takeNextLine(Connection& connection);
    int millisecondsToNextReply() const;
    // These answer whether the connection goes on.
    static bool receive(int socket, Connection& connection);
    bool answerNext(Connection& connection, const Answer& answer) const;
    static bool send(int socket, Connection& connection);

    int _listening = -1;
    int _port = 0;
    std::map<int, Connection> _connections; // by socket
};
