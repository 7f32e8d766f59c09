namespace Corvane.Kit;

/// <summary>The words at the top of a screen. What only passes by doesn't cover them.</summary>
public interface ITitle;
