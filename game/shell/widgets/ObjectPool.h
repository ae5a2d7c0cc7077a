#pragma once
// Interface objects that screens borrow by an id and give back when they close.
#include "engine/core/World.h"

template <class T>
class PoolObjectBase : public engine::Component {
public:
    void Init(const T& id) {
        m_id = id;
        m_isAvailable = true;
        m_screenId = -1;
    }

    T m_id{};
    int m_screenId = -1; // of the screen that has it
    bool m_isAvailable = true;
};

template <class T>
class ObjectPoolBase : public engine::Component {
public:
    using PoolObject = PoolObjectBase<T>;
    using Component::GetObject;

    // An active object for the caller to place; null if there is none with this id.
    virtual engine::Object* GetObject(const T& id, int screenId) {
        PoolObject* busy = nullptr;
        PoolObject* found = IsObjectAvailableInPool(id, busy);
        if (!found) {
            found = busy ? CopyOf(*busy, id) : InstantiatePoolObject(id);
            if (!found) return nullptr;
            AddObjectToPool(*found);
        }
        found->GetObject().SetActive(true);
        found->m_isAvailable = false;
        found->m_screenId = screenId;
        return &found->GetObject();
    }

    void SubmitObject(PoolObject& object) {
        object.GetObject().SetActive(false);
        object.m_screenId = -1;
        object.m_isAvailable = true;
    }

    // Takes back all that a screen has. They move back to the pool a frame later: the screen may still be closing.
    void ScanObjectsForSubmission(int screenId) {
        for (const auto& object : m_objectPool)
            if (object && object->m_screenId == screenId) SubmitObject(*object);
        this->Invoke(&ObjectPoolBase::ChangeParentOfAvailableObjects, 0);
    }

    void ChangeParentOfAvailableObjects() {
        for (const auto& object : m_objectPool)
            if (object && object->m_isAvailable) object->GetObject().SetParent(&GetObject(), false);
    }

    // The first free object with this id. If all are lent, null, and `busy` is one of them.
    PoolObject* IsObjectAvailableInPool(const T& id, PoolObject*& busy) const {
        busy = nullptr;
        for (const auto& object : m_objectPool) {
            if (!object || object->m_id != id) continue;
            if (object->m_isAvailable) return busy = nullptr, object.Get();
            busy = object;
        }
        return nullptr;
    }

    void AddObjectToPool(PoolObject& object) { m_objectPool.emplace_back(&object); }

    std::vector<engine::Ref<PoolObject>> m_objectPool;

protected:
    // Makes the first object with an id, already initialised; null if there is no such id.
    virtual PoolObject* InstantiatePoolObject(const T& id) = 0;

private:
    PoolObject* CopyOf(const PoolObject& busy, const T& id) {
        PoolObject* copy = GetWorld().Copy(busy.GetObject(), &GetObject())->template Get<PoolObject>();
        copy->Init(id);
        return copy;
    }
};
