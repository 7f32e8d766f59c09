namespace Corvane;

/// <summary>Runs the static initialisation of the class at start-up, not at its first use.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public class InitializeTypeAttribute : ReflectionInitAttribute;

/// <summary>Runs the static initialisation of the class and of every class derived from it at start-up.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = true)]
public sealed class InitializeTypeWithChildrenAttribute : InitializeTypeAttribute;
