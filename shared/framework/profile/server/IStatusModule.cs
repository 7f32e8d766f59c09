namespace Corvane;

/// <summary>What the framework needs of the module named "Status".</summary>
public interface IStatusModule
{
    Timestamp lastAuth { get; set; }

    /// <summary>The latest time that the profile is known to have lived through. It lies ahead when the clock was wrong.</summary>
    Timestamp latestTime { get; }

    /// <summary>Pipeline id of the build that last ran the profile on a server.</summary>
    int serverVersion { get; set; }

    string? deviceId { get; set; }

    /// <summary>The server's clock for this profile.</summary>
    Timestamp GetRealtime();

    /// <summary>Sets the profile's time from the time that a request claims, if that can be believed.</summary>
    void ValidateTime(ref Timestamp current, Timestamp claimed);

    void OnDisconnected(Timestamp time);
}
