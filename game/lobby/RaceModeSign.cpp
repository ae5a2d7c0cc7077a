#include "RaceModeSign.h"

#include "engine/core/Object.h"
#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "game/content/AssetDataManager.h"
#include "game/records/RaceMode.h"

REGISTER_COMPONENT(RaceModeSign)

namespace {
const char* FaceOf(RACE_MODE mode) {
    switch (mode) {
    case RACE_MODE::eRACING_BRAWL: return "fightTile";
    case RACE_MODE::eRAPTURE_RAMPAGE: return "violetTile";
    case RACE_MODE::eVAULT_RUN: return "goodTile";
    case RACE_MODE::eLAST_MAN_STANDING: return "orangeTile";
    default: return "tealTile";
    }
}
} // namespace

void RaceModeSign::Show(RACE_MODE mode) {
    if (auto* face = GetObject().Get<engine::Shape>()) face->m_look = FaceOf(mode);
    AssetDataManager::GetSprite(engine::ToName(mode), TextureTypes::RaceModes).ShowIn(*m_symbol);
}
