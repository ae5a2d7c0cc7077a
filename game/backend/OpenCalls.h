#pragma once
// Ids of calls that pay or give. A call keeps its id until it is answered: if the player tries again after a lost
// answer, the server repeats that instead of paying or giving twice.
#include <map>
#include <string>

class OpenCalls {
public:
    const std::string& GetId(const std::string& what);
    void Settle(const std::string& what) { m_ids.erase(what); }
    void Fail(const std::string& what, int code); // settles what the server has refused
    void Reopen(const std::string& what, const std::string& id) { m_ids[what] = id; }

private:
    std::map<std::string, std::string> m_ids; // by what is asked for
};
