namespace Corvane;

/// <summary>The reason why a bundle can't be loaded. Error messages for players can contain the value as a number.</summary>
public enum BundleErrorType
{
    /// <summary>The bundle isn't on the device, and there is no server to download it from.</summary>
    NoBundle = 0,
    InvalidBundle = 1,
    FailedLoadBundle = 2,
    FailedLoadManifest = 3,
    FailedLoadStreaming = 4,
    NotEnoughSpace = 5,
    BundlesNotSpecified = 6,
}

public sealed class BundleIOException(BundleErrorType type, string message) : IOException(message)
{
    public BundleErrorType Type => type;
}
