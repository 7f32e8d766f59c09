namespace Corvane;

/// <summary>
/// Sets the beginning of the keys of a class's texts. By default, it is a word for the namespace and the name of the class,
/// such as "UI.Shop".
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class LocalizationPrefixAttribute(string? prefix) : Attribute
{
    public readonly string? prefix = prefix;
}

/// <summary>Marks configuration classes whose texts should be collected for translation. Not used yet.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class CollectLocaleAttribute : Attribute;
