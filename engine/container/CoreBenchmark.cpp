/*
 * Measures a plain virtual call, a signal to one listener to compare with it, and a frame that
 * resumes a thousand waiting tasks.
 */
#include "engine/Frame.h"
#include "engine/container/SignalBus.h"
#include "engine/tasks/Task.h"

#include <benchmark/benchmark.h>

namespace engine {
namespace {

struct Listener {
    virtual ~Listener() = default;
    virtual void Hear(const int& value) { Sum += value; }

    int Sum = 0;
};

void VirtualCall(benchmark::State& state)
{
    Listener listener;
    Listener* called = &listener;
    for (auto _ : state) {
        // Keeps the compiler from working out the object behind the pointer and calling Hear()
        // directly.
        benchmark::DoNotOptimize(called);
        called->Hear(1);
    }
}
BENCHMARK(VirtualCall);

void SignalToOneListener(benchmark::State& state)
{
    Container container;
    Listener listener;
    container.Signals().Declare<int>();
    container.Signals().Subscribe(&listener, &Listener::Hear);
    for (auto _ : state)
        container.Signals().Fire(1);
}
BENCHMARK(SignalToOneListener);

struct Worker {
    Task<> Run()
    {
        // The loop has no end of its own: the task ends with its container.
        while (true) {
            co_await NextFrame();
            ++Steps;
        }
    }

    int Steps = 0;
};

// A frame in which a thousand tasks go on by one step.
void ThousandTaskResumes(benchmark::State& state)
{
    Container container;
    // The container makes the workers, so that their addresses tell whose tasks these are.
    for (int i = 0; i < 1000; ++i)
        Launch(container.Create<Worker>().Run());
    for (auto _ : state)
        Frame::Run(16ms);
}
BENCHMARK(ThousandTaskResumes);

} // namespace
} // namespace engine
