namespace Corvane;

// Analytics events about the game's performance on the device.
public sealed partial class AnalyticsEvent
{
    /// <summary>Creates the analytics event with the game's performance during a certain period.</summary>
    /// <param name="step">The length of the period, in seconds.</param>
    /// <param name="sessionId">The id of the client's session.</param>
    /// <param name="frameRate">The average frame rate since the map was loaded.</param>
    /// <param name="info">The measured values.</param>
    public static AnalyticsEvent TrackPerformance(string step, string sessionId, float frameRate, PerfomanceInfo info) => Create(DetailType.TrackPerformance)
        .AddData("source", sessionId)
        .AddData("step", step)
        .AddData("amount", frameRate)
        .AddData("details", Serialization.SerializeToString(info));

    /// <summary>Measured values. Frame rates are per second, memory is in MiB, network times are in milliseconds and sizes in bytes.</summary>
    /// <remarks>The analytics service depends on the names.</remarks>
    [SharedSerializable(SharedSerializableMode.Public)]
    public sealed class PerfomanceInfo
    {
        public int minFps, maxFps, medianFps, averageFps;

        /// <summary>The charge of the battery in percent, or -100 if the device has no battery.</summary>
        public int batery;

        public int minMemory, maxMemory, averageMemory, medianMemory;
        public int minUnusedMemory, maxUnusedMemory, averageUnusedMemory, medianUnusedMemory;
        public int minUnusedSystemMemory, maxUnusedSystemMemory, averageUnusedSystemMemory, medianUnusedSystemMemory;

        /// <summary>The time since the map was loaded, in seconds.</summary>
        public int time;

        public int minNSend, maxNSend, averageNSendBt;
        public int minNRequest, maxNRequest, averageNRecieveBt;

        /// <summary>The masked id of the device. Never send the full id, because anyone who knows it can log in with it.</summary>
        public string? deviceId;

        public string? deviceModel, quality;
    }
}
