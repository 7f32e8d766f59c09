namespace Corvane;

// How well the game runs on the device.
public sealed partial class AnalyticsEvent
{
    /// <param name="step">Seconds that the record is about.</param>
    /// <param name="sessionId">Of the run of the game.</param>
    /// <param name="frameRate">On average since the world was loaded.</param>
    /// <param name="info">What was measured.</param>
    public static AnalyticsEvent TrackPerformance(string step, string sessionId, float frameRate, PerfomanceInfo info) => Create(DetailType.TrackPerformance)
        .AddData("source", sessionId)
        .AddData("step", step)
        .AddData("amount", frameRate)
        .AddData("details", Serialization.SerializeToString(info));

    /// <summary>Frames a second, memory in MiB, times in milliseconds, sizes in bytes. The names are those that the statistics service knows.</summary>
    [SharedSerializable(SharedSerializableMode.Public)]
    public sealed class PerfomanceInfo
    {
        public int minFps, maxFps, medianFps, averageFps;

        /// <summary>In percent; -100 without one.</summary>
        public int batery;

        public int minMemory, maxMemory, averageMemory, medianMemory;
        public int minUnusedMemory, maxUnusedMemory, averageUnusedMemory, medianUnusedMemory;
        public int minUnusedSystemMemory, maxUnusedSystemMemory, averageUnusedSystemMemory, medianUnusedSystemMemory;

        /// <summary>Seconds since the world was loaded.</summary>
        public int time;

        public int minNSend, maxNSend, averageNSendBt;
        public int minNRequest, maxNRequest, averageNRecieveBt;

        /// <summary>Masked: whoever knows the id itself can log in with it.</summary>
        public string? deviceId;

        public string? deviceModel, quality;
    }
}
