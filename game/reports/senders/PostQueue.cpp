#include "PostQueue.h"

#include "engine/core/Log.h"

void PostQueue::Add(engine::HttpRequest post) {
    m_waiting.push_back(std::move(post));
    if (m_waiting.size() == 1) SendNext();
}

void PostQueue::SendNext() {
    engine::Http::Get().Send(m_waiting.front(), [this](const engine::HttpReply& reply) { Finish(reply); });
}

void PostQueue::Finish(const engine::HttpReply& reply) {
    if (!reply.error.empty() && !m_hasTold)
        engine::LogWarning("What players do does not reach the server: " + reply.error);
    m_hasTold = !reply.error.empty();
    const std::string address = m_waiting.front().address;
    m_waiting.pop_front();
    if (reply.status == 0) std::erase_if(m_waiting, [&](const auto& post) { return post.address == address; });
    if (!m_waiting.empty()) SendNext();
}
