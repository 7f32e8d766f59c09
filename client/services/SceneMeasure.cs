using Corvane.Network;
using Corvane.Shell;
using static Corvane.AnalyticsEvent;

namespace Corvane.Services;

/// <summary>Measures the frame rate, the memory use and the network traffic while a map is open.</summary>
sealed class SceneMeasure
{
    const int Samples = 60, FirstStep = 10, Step = 60;

    readonly int _frame = App.Clock.Frame;
    readonly ValueTracker _fps, _memory, _unusedMemory, _unusedSystemMemory;
    int _lastFrame = App.Clock.Frame, _step = FirstStep, _time;

    public SceneMeasure()
    {
        var memory = MemoryController.GetMemoryInfo();
        _fps = new(Samples, App.Clock.RealDelta > 0 ? 1 / App.Clock.RealDelta : 0);
        _memory = new(Samples, memory.currentReceivedMemory);
        _unusedMemory = new(Samples, memory.unusedReservedMemory);
        _unusedSystemMemory = new(Samples, memory.unusedSystemMemory);
    }

    /// <summary>Takes a sample. Call this once per second. Sends the results to analytics after the first ten seconds, and then every minute.</summary>
    public void Sample()
    {
        _time++;
        _fps.Track(App.Clock.Frame - _lastFrame);
        _lastFrame = App.Clock.Frame;
        var memory = MemoryController.GetMemoryInfo();
        _memory.Track(memory.currentReceivedMemory);
        _unusedMemory.Track(memory.unusedReservedMemory);
        _unusedSystemMemory.Track(memory.unusedSystemMemory);
        if (_time % _step != 0)
            return;
        TrackPerformance($"{_step}", Session.Id, (App.Clock.Frame - _frame) / _time, SumUp()).ClientTrack();
        _step = Step;
    }

    PerfomanceInfo SumUp()
    {
        int quality = Quality.GetCurrentQuality();
        var info = new PerfomanceInfo
        {
            batery = (int)MathF.Round((App.Platform.Device.Battery ?? -1) * 100),
            time = _time,
            deviceId = Secrets.Mask(Connection.DeviceId),
            deviceModel = App.Platform.Device.Model,
            quality = ((Quality.QualityLevel)quality).ToString(),
        };
        (info.minFps, info.maxFps, info.averageFps, info.medianFps) = _fps.Calculate();
        (info.minMemory, info.maxMemory, info.averageMemory, info.medianMemory) = _memory.Calculate();
        (info.minUnusedMemory, info.maxUnusedMemory, info.averageUnusedMemory, info.medianUnusedMemory) = _unusedMemory.Calculate();
        (info.minUnusedSystemMemory, info.maxUnusedSystemMemory, info.averageUnusedSystemMemory, info.medianUnusedSystemMemory) =
            _unusedSystemMemory.Calculate();
        if (Connection.Current?.NetworkStats is { } network)
        {
            (info.minNSend, info.maxNSend, info.averageNSendBt) = SumUp(network.sendInfo);
            (info.minNRequest, info.maxNRequest, info.averageNRecieveBt) = SumUp(network.requestInfo);
            network.Reset();
        }
        return info;
    }

    static (int Min, int Max, int Average) SumUp(NetworkStat.Track track) => (track.minDt, track.maxDt, (int)MathF.Round(track.averageValue));
}
