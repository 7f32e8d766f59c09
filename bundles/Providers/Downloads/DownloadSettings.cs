namespace Corvane;

/// <summary>How patient downloads are. Times are in seconds.</summary>
public sealed record DownloadSettings
{
    /// <summary>For one request.</summary>
    public float hardTimeout { get; init; } = 600;

    /// <summary>A request that gets no byte for so long is given up.</summary>
    public float progressTimeout { get; init; } = 5;

    /// <summary>Requests at the same time, at first.</summary>
    public int requestLimit { get; init; } = 50;

    /// <summary>How often each address is asked.</summary>
    public int requestTryCount { get; init; } = 2;
}
