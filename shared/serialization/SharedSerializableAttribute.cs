namespace Corvane;

/// <summary>
/// Marks a class or struct whose values are stored member by member, as one BSON document.
/// Derived classes inherit the mark.
/// </summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Struct)]
public sealed class SharedSerializableAttribute(SharedSerializableMode mode = SharedSerializableMode.Default) : ReflectionInitAttribute
{
    /// <summary>Public setters and writable public fields are fine here.</summary>
    public readonly bool publicSet = (mode & SharedSerializableMode.Internal) == 0;

    /// <summary>A stored document may hold names that are no member of the type.</summary>
    public readonly bool extraFields = (mode & SharedSerializableMode.CheckExtraFields) == 0;
}

/// <summary>What a stored type is warned about.</summary>
[Flags]
public enum SharedSerializableMode
{
    None = 0,

    /// <summary>Warns about public setters and writable public fields.</summary>
    Internal = 1,

    /// <summary>Warns about stored names that are no member.</summary>
    CheckExtraFields = 2,

    Default = Internal | CheckExtraFields,
    Public = CheckExtraFields,
}
