#pragma once
// Judges from how the pictures come whether they should become plainer, or may become richer. It takes its time: one
// busy second decides nothing, and what was tried in vain is tried ever more rarely.
class QualityPace {
public:
    enum class Advice { Stay, Plainer, Richer };
    struct Frame {
        double seconds = 0;      // since the one before
        double processor = 0;    // seconds that it took on all cores
        bool isSoftware = false; // the processor draws, too: it has other things to do
        bool isStarting = false; // what a first start prepares makes the pictures late, not their quality
    };
    Advice Judge(const Frame& frame);
    void Forget(); // something else was shown meanwhile

private:
    Advice EndSecond();

    double m_seconds = 0;
    int m_frames = 0, m_late = 0, m_tight = 0; // of this second
    int m_lateSeconds = 0, m_calmSeconds = 0;  // in a row
    int m_patience = 30;                       // calm seconds until more is tried
    bool m_isTrying = false;
};
