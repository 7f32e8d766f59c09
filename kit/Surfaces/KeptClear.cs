namespace Corvane.Kit;

/// <summary>The player is to see it now: a title, what somebody says, what was won. What only passes by doesn't cover it.</summary>
public sealed class KeptClear : Component;
