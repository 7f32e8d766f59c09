namespace Corvane;

/// <summary>The host's description of the shared-logic package that it runs.</summary>
public sealed class SharedLogicPackageInfo
{
    public Guid Id { get; set; }
    public string? Name { get; set; }
    public StringVersion? Version { get; set; }
    public IEnumerable<string>? Tags { get; set; }
    public IDictionary<string, string>? Properties { get; set; }
    public string? Hash { get; set; }
    public bool IsHidden { get; set; }
}

/// <summary>Additional information that the shared logic provides about itself, as JSON.</summary>
public sealed class SharedLogicExtraInfo
{
    public string? JsonData { get; set; }
}

public sealed class SharedLogicInfo
{
    public SharedLogicPackageInfo? PackageInfo { get; set; }
    public SharedLogicExtraInfo? ExtraInfo { get; set; }
}

public sealed class StartSessionData
{
    public byte[]? ExtraData { get; set; }
}
