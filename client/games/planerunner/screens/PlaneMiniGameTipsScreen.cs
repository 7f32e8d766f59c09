/*
 * Passes a header and three tips, each a picture name with its text, to the base class.
 */
namespace Corvane.Gui.Games;

/// <summary>Explains the rules of the river race.</summary>
public sealed class PlaneMiniGameTipsScreen() : TipScreen(Header, ("flag", Lanes), ("fuelCan", Crash), ("doubler", Double))
{
    /// <summary>
    /// Static because arguments to a base constructor can't read instance fields.
    /// </summary>
    static readonly Lkey Header = "How to race", Lanes = "Sweep up or down to change lanes. Each flag is a point.",
        Crash = "Fly around gulls and clouds. A crash ends the race.",
        Double = "Reach the finish, and your next race counts twice.";
}
