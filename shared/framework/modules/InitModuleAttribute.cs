namespace Corvane;

/// <summary>Marks a module that a server always loads with the profile, even if no request uses it.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class InitModuleAttribute : ReflectionInitAttribute
{
    /// <summary>
    /// Modules with higher priorities are loaded first. Those with equal priorities keep the order of
    /// <see cref="Module.Modules"/>.
    /// </summary>
    public int Priority { get; set; }
}
