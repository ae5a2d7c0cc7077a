#pragma once
// The time of one lap of one bike; filled at most once.
struct LapCompletionTimerObject {
    bool m_isTimerValueUpdated = false;
    float m_completionTimeValue = 10000;
    int m_lapNumber = -1;

    void UpdateLapCompleteTimerValue(int lapNumber, float timerValue) {
        m_isTimerValueUpdated = true;
        m_lapNumber = lapNumber;
        m_completionTimeValue = timerValue;
    }
};
