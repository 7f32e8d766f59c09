using Corvane.Network;
using Corvane.Shell;
using static Corvane.AnalyticsEvent;

namespace Corvane.Services;

/// <summary>Measures the frame rate, the memory use and the network traffic while a map is open, and sends the results to analytics.</summary>
sealed class SceneMeasure
{
    /// <summary>The time of the first report, in seconds since the start. The next ones are due at each multiple of <see cref="Interval"/>.</summary>
    const int FirstInterval = 10, Interval = 60;

    // There is one sample per second, so the trackers keep the samples of one interval.
    readonly ValueTracker _fps = new(Interval, App.Clock.RealDelta > 0 ? 1 / App.Clock.RealDelta : 0);
    readonly ValueTracker _memory = new(Interval, MemoryController.GetMemoryInfo().currentReceivedMemory);
    readonly ValueTracker _unusedMemory = new(Interval, MemoryController.GetMemoryInfo().unusedReservedMemory);
    readonly ValueTracker _unusedSystemMemory = new(Interval, MemoryController.GetMemoryInfo().unusedSystemMemory);
    readonly int _frame = App.Clock.Frame;
    int _lastFrame = App.Clock.Frame, _time;

    /// <summary>Takes a sample, and sends a report if one is due. Must be called once per second.</summary>
    public void Sample()
    {
        _time++;
        _fps.Track(App.Clock.Frame - _lastFrame);
        _lastFrame = App.Clock.Frame;
        var memory = MemoryController.GetMemoryInfo();
        _memory.Track(memory.currentReceivedMemory);
        _unusedMemory.Track(memory.unusedReservedMemory);
        _unusedSystemMemory.Track(memory.unusedSystemMemory);
        int interval = _time == FirstInterval ? FirstInterval : Interval;
        if (_time % interval != 0)
            return;
        int fpsSinceStart = (App.Clock.Frame - _frame) / _time;
        TrackPerformance($"{interval}", Session.Id, fpsSinceStart, CreateReport()).ClientTrack();
    }

    PerfomanceInfo CreateReport()
    {
        var report = new PerfomanceInfo
        {
            batery = (int)MathF.Round((App.Platform.Device.Battery ?? -1) * 100),
            time = _time,
            deviceId = Secrets.Mask(Connection.DeviceId),
            deviceModel = App.Platform.Device.Model,
            quality = ((Quality.QualityLevel)Quality.GetCurrentQuality()).ToString(),
        };
        (report.minFps, report.maxFps, report.averageFps, report.medianFps) = _fps.Calculate();
        (report.minMemory, report.maxMemory, report.averageMemory, report.medianMemory) = _memory.Calculate();
        (report.minUnusedMemory, report.maxUnusedMemory, report.averageUnusedMemory, report.medianUnusedMemory) = _unusedMemory.Calculate();
        (report.minUnusedSystemMemory, report.maxUnusedSystemMemory, report.averageUnusedSystemMemory, report.medianUnusedSystemMemory) =
            _unusedSystemMemory.Calculate();
        if (Connection.Current?.NetworkStats is { } network)
        {
            (report.minNSend, report.maxNSend, report.averageNSendBt) = SumUp(network.sendInfo);
            (report.minNRequest, report.maxNRequest, report.averageNRecieveBt) = SumUp(network.requestInfo);
            network.Reset();
        }
        return report;
    }

    static (int Min, int Max, int Average) SumUp(NetworkStat.Track track) => (track.minDt, track.maxDt, (int)MathF.Round(track.averageValue));
}
