#pragma once
// Sends POST requests one after the other, so that they arrive in order and many at once don't slow a frame down.
// Nothing is repeated: what waits when the connection is lost is dropped and logged.
#include "engine/network/Http.h"

#include <deque>

class PostQueue {
public:
    void Add(engine::HttpRequest post);

private:
    void SendNext();
    void Finish(const engine::HttpReply& reply);

    std::deque<engine::HttpRequest> m_waiting; // the first is under way
    bool m_hasTold = false;
};
