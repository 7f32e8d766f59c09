namespace Corvane;

/// <summary>Marks a module that a server always loads with the profile, even if no request uses it.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class InitModuleAttribute : ReflectionInitAttribute
{
    /// <summary>
    /// The priority of the module. Modules with higher priorities are loaded first; modules with the same priority are
    /// loaded in the order of <see cref="Module.Modules"/>.
    /// </summary>
    public int Priority { get; set; }
}
