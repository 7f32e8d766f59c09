namespace Corvane;

/// <summary>How the design tools name a class or member.</summary>
[AttributeUsage(AttributeTargets.All)]
public sealed class EditorTextAttribute(string? text = null, string? description = null) : Attribute
{
    public string? text { get; } = text;
    public string? description { get; } = description;
}
