namespace Corvane;

/// <summary>
/// Marks a module whose requests are only for developers. Servers refuse them unless
/// <see cref="SharedLogicCore.AllowsCheats"/> returns true.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class DevelopersOnlyAttribute : Attribute;
