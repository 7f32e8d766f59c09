namespace Corvane.Contracts;

/// <summary>The platforms that a store serves.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class PlatformAttribute(Platform platform) : Attribute
{
    public Platform Platform { get; } = platform;
}

/// <summary>Who charges the purchases of a store.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class BillingAttribute(BillingPlatform platform) : Attribute
{
    public BillingPlatform Platform { get; } = platform;
}

/// <summary>How the players of a store can sign in.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class AuthAttribute(params AuthPlatform[] platforms) : Attribute
{
    public IReadOnlyList<AuthPlatform> Platforms { get; } = platforms;
}
