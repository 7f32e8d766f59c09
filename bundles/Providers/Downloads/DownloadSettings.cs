namespace Corvane;

/// <summary>The limits for downloads. All times are in seconds.</summary>
public sealed record DownloadSettings
{
    /// <summary>The maximum duration of one request, in seconds.</summary>
    public float hardTimeout { get; init; } = 600;

    /// <summary>The interval between two checks of all requests, in seconds. A request that has received no data since the last check is aborted.</summary>
    public float progressTimeout { get; init; } = 5;

    /// <summary>The maximum number of simultaneous requests at the start. Each failure can lower it.</summary>
    public int requestLimit { get; init; } = 50;

    /// <summary>How many times a download is tried with each server.</summary>
    public int requestTryCount { get; init; } = 2;
}
