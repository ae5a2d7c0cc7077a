#pragma once
// Whoever presses again after an answer got lost pays once: the id is the same until the server has answered.
#include <map>
#include <string>

class OpenBuys {
public:
    const std::string& GetId(const std::string& what);
    void Settle(const std::string& what) { m_ids.erase(what); }
    void Reopen(const std::string& what, const std::string& id) { m_ids[what] = id; }
    void Fail(const std::string& what, int code); // settles what the server has refused

private:
    std::map<std::string, std::string> m_ids; // by what is bought
};
