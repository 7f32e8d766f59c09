namespace Corvane;

/// <summary>Marks a module that a server always loads with the profile, even if no request uses it.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class InitModuleAttribute : ReflectionInitAttribute
{
    /// <summary>The priority of the module. Higher priorities are loaded first, equal ones in the order of <see cref="Module.Modules"/>.</summary>
    public int Priority { get; set; }
}
