// Lets slow work with a server run beside a window, which shows how far it has come and can stop
// it.
#pragma once

#include "toolkit/progress_panel.h"
#include "updates/downloader.h"

#include <atomic>
#include <future>

/// `work` takes a TransferProgress and runs in a thread of its own: it must not touch any window.
template <class Work>
auto runBeside(QWidget *window, Prompter &prompter, const QString &caption, const Work &work)
{
    using namespace std::chrono_literals;
    constexpr int whole = 1000;
    std::atomic<int> part = 0;
    std::atomic<bool> isStopped = false;
    const TransferProgress progress = [&](qint64 done, qint64 total) {
        part = total > 0 ? int(done * whole / total) : 0;
        return !isStopped;
    };
    _PGB panel(window, caption);
    panel.SetAbortQuestion(prompter);
    panel.SetMax(whole);
    auto result = std::async(std::launch::async, [&] { return work(progress); });
    int shown = 0;
    while (result.wait_for(20ms) != std::future_status::ready) {
        const int now = part;
        panel.StepBy(std::max(0, now - shown));
        shown = std::max(shown, now);
        isStopped = panel.aborted();
    }
    return result.get();
}
