namespace Corvane;

/// <summary>Facts about the build of a package. The names are those of the build's variables.</summary>
public sealed class CorvanePackageProperties
{
    public string? COMMIT_SHA { get; init; }

    /// <summary>Hash of the configuration that the package runs.</summary>
    public string? CONFIG { get; init; }

    public string? IOS_BUNDLE { get; init; }

    /// <summary>Hash of the asset bundles that belong to the package.</summary>
    public string? ANDROID_BUNDLE { get; init; }

    public string? BUNDLE_HASH => ANDROID_BUNDLE;
}
