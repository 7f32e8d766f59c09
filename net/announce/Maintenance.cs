namespace Corvane;

public sealed partial class ClientNetworkTransport<TProperties>
{
    /// <summary>The base class of <see cref="StandInfo"/> and <see cref="PackageInfo"/>, which can both be closed for maintenance.</summary>
    public abstract class Maintenance
    {
        public MaintenanceInfo[]? maintenance { get; init; }

        /// <summary>The id of the current maintenance. Empty or null if there is none.</summary>
        public string? currentMaintenance { get; init; }

        /// <summary>Whether maintenance has begun at the given Unix time. Its planned end is ignored, because maintenance can take longer.</summary>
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
