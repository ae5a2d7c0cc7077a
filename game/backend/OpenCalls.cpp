#include "OpenCalls.h"

#include "engine/storage/Cipher.h"
#include "game/backend/ozyx/ResopnseCode.h"

const std::string& OpenCalls::GetId(const std::string& what) {
    return m_ids.try_emplace(what, engine::RandomKey(8)).first->second;
}

void OpenCalls::Fail(const std::string& what, int code) {
    if (OzyX::ResopnseCode::IsRefusal(code)) Settle(what);
}
