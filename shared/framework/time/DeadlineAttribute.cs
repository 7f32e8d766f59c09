namespace Corvane;

/// <summary>Marks a stored time until which something is possible, such as the end of an event.</summary>
/// <remarks>
/// When a profile is read, other times that lie impossibly far ahead are replaced by the current time, because they
/// were stored while the clock was wrong. Deadlines stay unchanged.
/// </remarks>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class DeadlineAttribute : Attribute;
