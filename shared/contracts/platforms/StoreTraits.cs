namespace Corvane.Contracts;

/// <summary>The platforms on which a store is available.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class PlatformAttribute(Platform platform) : Attribute
{
    public Platform Platform { get; } = platform;
}

/// <summary>The billing platform that charges for the purchases in a store.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class BillingAttribute(BillingPlatform platform) : Attribute
{
    public BillingPlatform Platform { get; } = platform;
}

/// <summary>The kinds of sign-in tokens that players of a store can use.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class AuthAttribute(params AuthPlatform[] platforms) : Attribute
{
    public IReadOnlyList<AuthPlatform> Platforms { get; } = platforms;
}
