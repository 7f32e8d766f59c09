namespace Corvane;

/// <summary>
/// Marks a stored moment until which something can be done, such as the end of an event. A wait that lies too far ahead is
/// over when the profile is read, because the clock was wrong. A deadline stays as it is: what it is for would be lost.
/// </summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class DeadlineAttribute : Attribute;
