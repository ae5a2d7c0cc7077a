#include "ClassSpecificData.h"

const ClassSpecificData* ClassSpecificStaticData::GetClassData(CHARACTER_CLASS characterClass) const {
    for (const ClassSpecificData* data : {&strikerData, &giantData, &technicianData, &powerhouseData, &highFlyerData})
        if (data->characterClass == characterClass) return data;
    return nullptr;
}
