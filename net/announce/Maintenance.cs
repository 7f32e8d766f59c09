namespace Corvane;

public sealed partial class ClientNetworkTransport<TProperties>
{
    /// <summary>What can be closed for a while.</summary>
    public abstract class Maintenance
    {
        public MaintenanceInfo[]? maintenance { get; init; }

        /// <summary>The one in force, until the announcement no longer names it.</summary>
        public string? currentMaintenance { get; init; }

        /// <summary>Whether it is closed. The planned end doesn't matter: it can take longer.</summary>
        public bool IsActiveMaintenanceAt(long unixTime) =>
            !string.IsNullOrEmpty(currentMaintenance)
            && (maintenance?.FirstOrDefault(window => window.id == currentMaintenance) is not { } planned || unixTime >= planned.startUnixTime);
    }

    public sealed class MaintenanceInfo
    {
        public string? id { get; init; }
        public long startUnixTime { get; init; }
        public long endUnixTime { get; init; }
        public string? text { get; init; }
    }
}
