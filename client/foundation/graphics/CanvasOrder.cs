namespace Corvane;

/// <summary>The sorting orders of the canvases: higher ones are in front. Screens start at 0. The engine's message boxes are in front of everything.</summary>
static class CanvasOrder
{
    /// <summary>The canvas of the <c>WorldController</c>, which receives all presses that no other canvas does.</summary>
    public const int World = -2;

    /// <summary>Signs and tooltips above entities.</summary>
    public const int WorldUI = -1;

    /// <summary>Rewards that fly to their counters, and tooltips above screens.</summary>
    public const int Overlay = 500;

    /// <summary>The hints of a tutorial, and the shade over everything that the player can't use during a step.</summary>
    public const int Tutorial = 600;

    /// <summary>The tool that the player holds. A tutorial doesn't darken it.</summary>
    public const int InHand = Tutorial + 1;

    /// <summary>A picture of the previous screens that fades out. It also covers tutorials, whose next step may already have begun.</summary>
    public const int LastView = 690;

    /// <summary>Objects that move from the previous screen to the next one.</summary>
    public const int OverLastView = LastView + 1;

    /// <summary>Invisible areas that block clicks on the screens for a moment, for example while a screen opens.</summary>
    public const int Shield = 900;

    /// <summary>The dark cover during a change of scenes.</summary>
    public const int Fade = 990;

    public const int Loading = 1000;

    /// <summary>The popup that tells the player why the game can't continue.</summary>
    public const int Critical = 2000;

    /// <summary>The message boxes of <see cref="MobileNative"/>.</summary>
    public const int Question = int.MaxValue - 3;
}
