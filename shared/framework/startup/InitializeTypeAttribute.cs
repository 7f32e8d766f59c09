namespace Corvane;

/// <summary>Runs the static initializers of the class at start-up instead of at its first use.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public class InitializeTypeAttribute : ReflectionInitAttribute;

/// <summary>Runs the static initializers of the class and of all derived classes at start-up.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = true)]
public sealed class InitializeTypeWithChildrenAttribute : InitializeTypeAttribute;
