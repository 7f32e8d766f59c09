namespace Corvane;

/// <summary>The members of the module "Status" that the framework uses.</summary>
public interface IStatusModule
{
    Timestamp lastAuth { get; set; }

    /// <summary>The latest time at which the profile was used. In the future if the clock has been set back.</summary>
    Timestamp latestTime { get; }

    /// <summary>The <see cref="SharedLogicVersion.PipelineId"/> of the build that last ran the profile on a server.</summary>
    int serverVersion { get; set; }

    string? deviceId { get; set; }

    /// <summary>Returns the time of this profile's clock: the real time, unless a developer has changed or stopped the clock.</summary>
    Timestamp GetRealtime();

    /// <summary>Sets the profile's time to the time that a request claims, or to the server's time if the claim isn't plausible.</summary>
    void ValidateTime(ref Timestamp current, Timestamp claimed);

    void OnDisconnected(Timestamp time);
}
