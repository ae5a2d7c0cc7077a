#pragma once
// Calls that pay or give. Whoever presses again after an answer got lost learns what the first call has done: its id is
// the same until the server has answered.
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
