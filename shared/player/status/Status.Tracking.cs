namespace Corvane.Modules;

public sealed partial class Status
{
    /// <summary>Does nothing. The client sends this request to check whether the server responds.</summary>
    public sealed class Ping : Request
    {
        public override bool allowOfflineExecution => false;

        protected override void Process(Status status)
        {
        }
    }

    /// <summary>Passes an analytics event from the client to the server's analytics.</summary>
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

    /// <summary>Sends an error that occurred in the client to the server. The built-in server ignores it.</summary>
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

        /// <summary>The charge of the device's battery, in percent. Negative if there is no battery.</summary>
        public int battery;

        /// <summary>The free storage of the device, in MiB.</summary>
        public int storage;

        public string? session;

        /// <summary>The names of requests for which the server's result differed from the client's prediction.</summary>
        public string? desync;
    }
}
