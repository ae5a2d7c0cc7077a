#include "ObjectPool.h"

void ObjectPool::Init() {
    DestroyPool();
    for (int i = 0; i < m_MaxAudioPoolSize; ++i) m_AudioPool.push_back(std::make_unique<AudioPoolObject>());
}

AudioPoolObject& ObjectPool::Get() {
    if (m_AudioPool.empty()) m_AudioPool.push_back(std::make_unique<AudioPoolObject>());
    m_UsedAudioPools.push_back(std::move(m_AudioPool.back()));
    m_AudioPool.pop_back();
    return *m_UsedAudioPools.back();
}

void ObjectPool::Update() {
    for (auto& record : m_UsedAudioPools) {
        if (record->canReclaim) m_AudioPool.push_back(std::move(record));
        else record->Update();
    }
    std::erase(m_UsedAudioPools, nullptr);
}

void ObjectPool::DestroyPool() {
    m_AudioPool.clear();
    m_UsedAudioPools.clear();
}
