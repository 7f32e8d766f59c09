namespace Corvane;

/// <summary>
/// Sets the beginning of the keys of a class's texts. Without this attribute, the key begins with the names of the
/// namespace and the class.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class LocalizationPrefixAttribute(string? prefix) : Attribute
{
    public readonly string? prefix = prefix;
}

/// <summary>Marks configuration classes whose texts are collected for translation.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class CollectLocaleAttribute : Attribute;
