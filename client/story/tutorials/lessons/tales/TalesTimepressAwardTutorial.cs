namespace Corvane.Tutorials;

/// <summary>What such a task asks for.</summary>
public static class TalesTimepressAwardTutorial
{
    static readonly Lkey text_1 = "There's the request. Be faster than the clock.";
}
