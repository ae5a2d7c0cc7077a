#include "FightStyle.h"

#include "engine/core/Table.h"
#include "engine/storage/GameFile.h"

const FightStyle& FindFightStyle(const std::string& superstar) {
    static const auto styles = engine::ReadGameFile<engine::Table<FightStyle>>("assets/fights/styles.json");
    const FightStyle* style = styles.Find(superstar);
    return style ? *style : *styles.Find("DEFAULT");
}
