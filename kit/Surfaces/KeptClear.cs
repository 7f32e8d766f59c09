namespace Corvane.Kit;

/// <summary>Marks a component that must stay visible, such as a title or a reward. Counters that appear for a moment aren't placed over it.</summary>
public sealed class KeptClear : Component;
