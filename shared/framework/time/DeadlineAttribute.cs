namespace Corvane;

/// <summary>Marks a stored time until which something is possible, such as the end of an event.</summary>
/// <remarks>
/// Other times that lie impossibly far ahead are replaced when a profile is read, because the clock was wrong.
/// Deadlines stay unchanged.
/// </remarks>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class DeadlineAttribute : Attribute;
