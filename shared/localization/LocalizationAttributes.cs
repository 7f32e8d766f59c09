namespace Corvane;

/// <summary>The keys of this class's texts start with that instead of the class's place in the code.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class LocalizationPrefixAttribute(string? prefix) : Attribute
{
    public readonly string? prefix = prefix;
}

/// <summary>Marks configuration classes whose texts are collected for translation.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class CollectLocaleAttribute : Attribute;
