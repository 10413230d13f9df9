// The threads that answer web calls. Passwords are slow to check, so they have threads of their own.
#pragma once
#include <boost/asio/thread_pool.hpp>

struct Workers {
  boost::asio::thread_pool quick{2}, slow{2};

  void Finish() {  // what is being answered still is; who waits has lost the connection anyway
    quick.stop();
    slow.stop();
    quick.join();
    slow.join();
  }
};
