#pragma once
// The records of short sounds. The pool grows when more of them sound at once than ever before.
#include "AudioPoolObject.h"

#include <memory>
#include <vector>

class ObjectPool {
public:
    static constexpr int m_MaxAudioPoolSize = 13;

    void Init();
    AudioPoolObject& Get();
    void Update(); // once a frame: an ended sound is noticed in one and its record free in the next
    void DestroyPool();
    std::size_t GetFreeCount() const { return m_AudioPool.size(); }
    std::size_t GetUsedCount() const { return m_UsedAudioPools.size(); }

private:
    using Records = std::vector<std::unique_ptr<AudioPoolObject>>;
    Records m_AudioPool, m_UsedAudioPools;
};
