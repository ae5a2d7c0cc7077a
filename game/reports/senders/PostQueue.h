#pragma once
// Sends posts one after the other: they arrive in order, and many at once cost no frame more than one does. Nothing is
// tried again: what a lost connection holds up is gone, for a line in the log.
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
