#pragma once
// The catalogue of all currencies.
#include "GameItemId.h"
#include "game/records/CurrencyFile.h"

#include <vector>

class CurrencyDataManager {
public:
    static CurrencyDataManager& Instance();

    void PopulateData(const ApiResponse::CurrencyData& a_data);
    static eCurrencyTypes GetCurrencyType(std::string_view a_id); // by the id's text alone
    std::vector<GameItemId> GetCurrencyList(eCurrencyTypes a_type) const;
    // Random examples of what might be won, possibly with duplicates.
    std::vector<GameItemId> GetRandomCurrencyStructures(int a_maximum,
                                                        const std::vector<eCurrencyTypes>& a_excluded) const;
    const GameItemId* GetCurrencyStructure(std::string_view a_id) const;

private:
    std::vector<GameItemId> m_catalogue; // by kind, each in the file's order
};
