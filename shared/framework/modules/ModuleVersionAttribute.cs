namespace Corvane;

/// <summary>
/// The version of a module's data format. When the format changes, raise it and convert old data in
/// <see cref="Module.MigrateInternal"/>.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class ModuleVersionAttribute(int version) : ReflectionInitAttribute
{
    public int Version { get; } = version;
}
