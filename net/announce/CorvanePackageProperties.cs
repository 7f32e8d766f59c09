namespace Corvane;

/// <summary>Information about the build of a package. The property names are the keys in the server's announcement.</summary>
public sealed class CorvanePackageProperties
{
    public string? COMMIT_SHA { get; init; }

    /// <summary>The hash of the configuration that the package uses.</summary>
    public string? CONFIG { get; init; }

    public string? IOS_BUNDLE { get; init; }

    /// <summary>The hash of the asset list for clients on all platforms, not only Android.</summary>
    public string? ANDROID_BUNDLE { get; init; }

    public string? BUNDLE_HASH => ANDROID_BUNDLE;
}
