namespace Corvane.Services;

/// <summary>Offers a kind of link to developers.</summary>
/// <param name="description">What it does.</param>
/// <param name="deepLinkData">What it may get.</param>
[AttributeUsage(AttributeTargets.Class)]
public sealed class DeeplinkDescriptionAttribute(string description, params string[] deepLinkData) : Attribute
{
    public string Description => description;

    public IReadOnlyList<string> Data => deepLinkData;
}
