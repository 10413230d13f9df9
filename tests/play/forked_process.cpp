#include "tests/play/forked_process.h"

#include <poll.h>
#include <sys/prctl.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <set>

static std::set<int> connections;  // sockets to all forked processes; each new process closes those it inherits

static void SendAll(int connection, std::string_view rest) {
  while (!rest.empty()) {
    ssize_t sent = send(connection, rest.data(), rest.size(), MSG_NOSIGNAL);
    if (sent <= 0) return;  // the other process has ended, which the next read reports
    rest.remove_prefix(size_t(sent));
  }
}
static void SendPacket(int connection, const Packet& packet) {
  Packet length;
  length.Put(uint32_t(packet.bytes.size()));
  SendAll(connection, length.bytes + packet.bytes);
}

static bool ReceiveAll(int connection, char* place, size_t size) {
  while (size > 0) {
    ssize_t got = recv(connection, place, size, 0);
    if (got <= 0) return false;
    place += got;
    size -= size_t(got);
  }
  return true;
}
static bool ReceivePacket(int connection, Packet& packet) {
  uint32_t size = 0;
  if (!ReceiveAll(connection, reinterpret_cast<char*>(&size), sizeof size)) return false;
  packet.bytes.resize(size);
  return ReceiveAll(connection, packet.bytes.data(), size);
}

ForkedProcess::ForkedProcess(void (*start)(const std::vector<std::string>&), const std::vector<std::string>& arguments,
                             void (*quit)()) {
  int ends[2];
  if (socketpair(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0, ends) != 0) throw std::runtime_error("socketpair failed");
  pid = fork();
  if (pid < 0) throw std::runtime_error("fork failed");
  close(ends[pid == 0 ? 0 : 1]);
  connection = ends[pid == 0 ? 1 : 0];
  if (pid == 0) {
    prctl(PR_SET_PDEATHSIG, SIGKILL);
    for (int other : connections) close(other);
    Packet reply;
    reply.Put(std::string());
    try {
      start(arguments);
    } catch (const std::exception& error) {
      reply = {};
      reply.Put(std::string(error.what()));
    }
    SendPacket(connection, reply);
    Serve(quit);
  }
  connections.insert(connection);
  Packet ready;
  if (!ReceivePacket(connection, ready)) ThrowExitReason();
  if (auto error = ready.Take<std::string>(); !error.empty()) throw std::runtime_error(error);
}

void ForkedProcess::Serve(void (*quit)()) {
  Packet request;
  while (ReceivePacket(connection, request)) {
    Packet reply;
    try {
      auto function = reinterpret_cast<Function>(request.Take<uintptr_t>());
      Packet result = function(request);
      reply.Put(std::string());
      reply.bytes += result.bytes;
    } catch (const std::exception& error) {
      reply = {};
      reply.Put(std::string(error.what()));
    }
    SendPacket(connection, reply);
    request = {};
  }
  quit();
  std::fflush(nullptr);
  _exit(0);  // skips the test program's own exit handlers
}

Packet ForkedProcess::Call(Function function, Packet arguments) {
  Packet request;
  request.Put(reinterpret_cast<uintptr_t>(function));
  request.bytes += arguments.bytes;
  SendPacket(connection, request);
  Packet reply;
  if (!ReceivePacket(connection, reply)) ThrowExitReason();
  if (auto error = reply.Take<std::string>(); !error.empty()) throw std::runtime_error(error);
  return reply;
}

void ForkedProcess::ThrowExitReason() {
  if (pid < 0) throw std::runtime_error("the game has ended");
  int status = 0;
  waitpid(std::exchange(pid, -1), &status, 0);
  throw std::runtime_error(WIFSIGNALED(status) ? std::string("the game crashed: ") + strsignal(WTERMSIG(status))
                                               : "the game ended with " + std::to_string(WEXITSTATUS(status)));
}

ForkedProcess::~ForkedProcess() {
  connections.erase(connection);
  close(connection);
  if (pid > 0) waitpid(pid, nullptr, 0);
}
