#pragma once
// The packs that the superstar screen offers when upgrade items are missing.
#include "PackageIds.h"
#include "StaticFile.h"

#include <vector>

struct RecommendedPackDataDetails {
    std::string id;
    std::string pack_name; // text key; takes the superstar's or class's name
    std::string pack_desc;
    std::string pack_type;
    std::string item_type; // "SUPERSTAR_ENHANCER", "CLASS_ENHANCER" or "COMMON_ENHANCER"
    int item_units = 0;
    std::string item_cost; // gems
    std::string cost_type; // "MONEY" or "GEMS"
    PackageIds package_ids;
    FIELDS(id, pack_name, pack_desc, pack_type, item_type, item_units, item_cost, cost_type, package_ids)
};

struct RecommendedPackData {
    std::vector<RecommendedPackDataDetails> m_enhancer; // the only ones offered; the others are store products
    std::vector<RecommendedPackDataDetails> m_upgradeMetal;
    std::vector<RecommendedPackDataDetails> m_trainingCard;
    FIELDS(("ENHANCER", m_enhancer), ("UPGRADE_METAL", m_upgradeMetal), ("TRAINING_CARD", m_trainingCard))
};

using RecommendedPackJsonData = StaticFile<RecommendedPackData>;
