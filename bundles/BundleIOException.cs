namespace Corvane;

/// <summary>Players read the number when the start fails.</summary>
public enum BundleErrorType
{
    /// <summary>It isn't on the device, and there is nowhere to get it from.</summary>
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
