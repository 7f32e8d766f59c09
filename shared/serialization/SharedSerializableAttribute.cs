namespace Corvane;

/// <summary>
/// Marks a class or struct that is stored member by member, as one BSON document. Derived classes inherit the
/// attribute.
/// </summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Struct)]
public sealed class SharedSerializableAttribute(SharedSerializableMode mode = SharedSerializableMode.Default) : ReflectionInitAttribute
{
    /// <summary>Whether a class may have public setters and writable public fields. If not, they cause a warning.</summary>
    public readonly bool publicSet = (mode & SharedSerializableMode.Internal) == 0;

    /// <summary>Whether documents may contain fields that the type doesn't have. If not, such fields cause a warning.</summary>
    public readonly bool extraFields = (mode & SharedSerializableMode.CheckExtraFields) == 0;
}

/// <summary>Selects the problems of a serialized type that are logged as warnings.</summary>
[Flags]
public enum SharedSerializableMode
{
    None = 0,

    /// <summary>Warns about public setters and writable public fields of classes, because they let other assemblies change the object.</summary>
    Internal = 1,

    /// <summary>Warns about fields in documents that the type doesn't have.</summary>
    CheckExtraFields = 2,

    Default = Internal | CheckExtraFields,
    Public = CheckExtraFields,
}
