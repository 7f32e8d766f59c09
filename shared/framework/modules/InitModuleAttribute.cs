namespace Corvane;

/// <summary>Loads a module whenever a server starts to use a profile, not only when a request asks for it.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class InitModuleAttribute : ReflectionInitAttribute
{
    /// <summary>Modules are loaded from the highest priority down; equal ones in the order of the registry.</summary>
    public int Priority { get; set; }
}
