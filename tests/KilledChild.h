#pragma once
// Simulates a power cut: ends a process right before one of its changes on disk.
#include <fcntl.h>
#include <sys/ptrace.h>
#include <sys/syscall.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <functional>

// Runs `work` in a child process that is killed before its nth change, from 0. False if there were fewer.
inline bool IsKilledBeforeChange(int n, const std::function<void()>& work) {
    const pid_t child = fork();
    if (child == 0) {
        ptrace(PTRACE_TRACEME, 0, nullptr, nullptr);
        raise(SIGSTOP);
        work();
        _exit(0);
    }
    const auto isChange = [child] {
        __ptrace_syscall_info call{};
        ptrace(static_cast<__ptrace_request>(PTRACE_GET_SYSCALL_INFO), child, sizeof call, &call);
        if (call.op != PTRACE_SYSCALL_INFO_ENTRY) return false;
        switch (call.entry.nr) {
        case SYS_openat: return (call.entry.args[2] & (O_CREAT | O_TRUNC)) != 0;
        case SYS_write:
        case SYS_writev: return call.entry.args[0] > 2; // except the standard streams
#ifdef SYS_rename
        case SYS_rename:
        case SYS_unlink:
#endif
        case SYS_renameat:
        case SYS_unlinkat: return true;
        default: return false;
        }
    };
    int status = 0;
    waitpid(child, &status, 0);
    ptrace(PTRACE_SETOPTIONS, child, nullptr, PTRACE_O_TRACESYSGOOD); // tells stops at system calls from others
    while (WIFSTOPPED(status)) {
        if (isChange() && n-- == 0) {
            kill(child, SIGKILL);
            waitpid(child, &status, 0);
            return true;
        }
        ptrace(PTRACE_SYSCALL, child, nullptr, nullptr);
        waitpid(child, &status, 0);
    }
    return false;
}
