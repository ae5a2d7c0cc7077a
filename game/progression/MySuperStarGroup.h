#pragma once
// What all star editions of a superstar share: its abilities with their figures, and the items that upgrade it.
#include <string>
#include <vector>

struct GroupAbilityStats {
    std::string m_stat_name;
    int m_prob = 0;
    int m_percent_inc = 0;
};

struct GroupAbilityLevel {
    int m_level = 0;
    std::vector<GroupAbilityStats> m_stats;
};
