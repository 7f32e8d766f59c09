namespace Corvane;

/// <summary>The version of the data that this code stores for a module. Raise it together with a migration.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class ModuleVersionAttribute(int version) : ReflectionInitAttribute
{
    public int Version { get; } = version;
}
