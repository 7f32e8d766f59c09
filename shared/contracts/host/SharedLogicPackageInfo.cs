namespace Corvane;

/// <summary>The shared-logic package that a host runs, as the host describes it.</summary>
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

/// <summary>What the shared logic adds to its description, as JSON.</summary>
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
