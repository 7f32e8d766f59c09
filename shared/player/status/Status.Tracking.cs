namespace Corvane.Modules;

public sealed partial class Status
{
    /// <summary>Does nothing but keep the connection busy.</summary>
    public sealed class Ping : Request
    {
        public override bool allowOfflineExecution => false;

        protected override void Process(Status status)
        {
        }
    }

    /// <summary>Hands an event of the client to the server's statistics.</summary>
    public sealed class TrackEvent : Request
    {
        public AnalyticsEvent? evt;

        protected override void Process(Status status) => evt?.ServerTrack();
    }

    public sealed class TrackEvents : Request
    {
        public List<AnalyticsEvent>? events;

        protected override void Process(Status status) => events?.ForEach(evt => evt.ServerTrack());
    }

    /// <summary>Carries the report of an error in the client to the server's log.</summary>
    public sealed class LogError : RequestBase
    {
        public LogInfo? info;

        public override bool allowOfflineExecution => false;

        public override Task Perform() => Task.CompletedTask;
    }

    [SharedSerializable(SharedSerializableMode.Public)]
    public sealed class LogInfo
    {
        public string? message;
        public string? stack;
        public string? device;
        public string? version;
        public int memory;
        public int gmemory;

        /// <summary>In percent.</summary>
        public int battery;

        /// <summary>Free, in MiB.</summary>
        public int storage;

        public string? session;

        /// <summary>Where client and server disagreed lately.</summary>
        public string? desync;
    }
}
