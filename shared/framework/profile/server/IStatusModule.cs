namespace Corvane;

/// <summary>The members of the module "Status" that the framework uses.</summary>
public interface IStatusModule
{
    Timestamp lastAuth { get; set; }

    /// <summary>The latest time at which the profile was used. Lies in the future if the clock was ahead at that time.</summary>
    Timestamp latestTime { get; }

    /// <summary>The <see cref="SharedLogicVersion.PipelineId"/> of the build that last ran the profile on a server.</summary>
    int serverVersion { get; set; }

    string? deviceId { get; set; }

    /// <summary>Returns the server's time for this profile.</summary>
    Timestamp GetRealtime();

    /// <summary>Sets the profile's time to the time that a request claims, or to the server's time if the claim isn't plausible.</summary>
    void ValidateTime(ref Timestamp current, Timestamp claimed);

    void OnDisconnected(Timestamp time);
}
