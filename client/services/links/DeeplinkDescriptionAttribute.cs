namespace Corvane.Services;

/// <summary>Lists a <see cref="DeeplinkBehaviour"/> in the developers' console, which can then create links for it.</summary>
/// <param name="deepLinkData">The possible data for the link.</param>
[AttributeUsage(AttributeTargets.Class)]
public sealed class DeeplinkDescriptionAttribute(string description, params string[] deepLinkData) : Attribute
{
    public string Description => description;

    public IReadOnlyList<string> Data => deepLinkData;
}
