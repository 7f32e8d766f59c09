namespace Corvane;

/// <summary>How the design tools name the text key of a field, such as "[type].[name].desc".</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Class)]
public sealed class KeyGenerationAttribute(string template) : Attribute
{
    public string template { get; } = template;

    /// <summary>Words to leave out of the class name.</summary>
    public string[] exclude { get; set; } = ["Data"];

    public string? indexProp { get; set; }
}
