#include "ClassSpecificData.h"

#include "engine/storage/GameFile.h"

const ClassSpecificStaticData& ClassSpecificStaticData::Get() {
    static const auto classes = engine::ReadGameFile<ClassSpecificStaticData>("assets/fights/classes.json");
    return classes;
}

const ClassSpecificData* ClassSpecificStaticData::GetClassData(CHARACTER_CLASS characterClass) const {
    for (const ClassSpecificData* data : {&strikerData, &giantData, &technicianData, &powerhouseData, &highFlyerData})
        if (data->characterClass == characterClass) return data;
    return nullptr;
}
