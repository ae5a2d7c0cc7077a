#pragma once
// Judges by the frame times whether the picture should become plainer or may become richer. One busy second decides
// nothing, and after a richer picture was too slow, the next try waits twice as long.
class QualityPace {
public:
    enum class Advice { Stay, Plainer, Richer };
    struct Frame {
        double seconds = 0;      // since the previous frame
        double processor = 0;    // processor time on all cores
        bool isSoftware = false; // the processor draws: its time counts, too
        bool isStarting = false; // late frames are due to the sounds that a first start makes
    };
    Advice Judge(const Frame& frame);
    void Forget(); // restarts the measurement

private:
    Advice EndSecond();

    double m_seconds = 0;
    int m_frames = 0, m_late = 0, m_tight = 0; // frames of this second
    int m_lateSeconds = 0, m_calmSeconds = 0;  // in a row
    int m_patience = 30;                       // calm seconds before a richer picture is tried
    bool m_isTrying = false;
};
