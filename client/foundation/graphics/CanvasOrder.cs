namespace Corvane;

/// <summary>What lies over what. The screens begin at 0; the engine's own questions lie over everything.</summary>
static class CanvasOrder
{
    /// <summary>Takes the presses that nothing else wants.</summary>
    public const int World = -2;

    /// <summary>Signs and tooltips over entities.</summary>
    public const int WorldUI = -1;

    /// <summary>Rewards in the air, and small marks that every screen may have over it.</summary>
    public const int Overlay = 500;

    /// <summary>What a tutorial shows, and what it keeps the player from.</summary>
    public const int Tutorial = 600;

    /// <summary>The tool that the player holds, which stays bright over what a tutorial darkens.</summary>
    public const int InHand = Tutorial + 1;

    /// <summary>What was there before the screens changed, and now fades: also what a tutorial showed, whose next step begins below it.</summary>
    public const int LastView = 690;

    /// <summary>What goes from its place in the old screen to that in the new one.</summary>
    public const int OverLastView = LastView + 1;

    /// <summary>Keeps all presses from the screens.</summary>
    public const int Shield = 900;

    /// <summary>Covers the view while the scene changes.</summary>
    public const int Fade = 990;

    public const int Loading = 1000;

    /// <summary>Tells why the game can't go on.</summary>
    public const int Critical = 2000;

    /// <summary>Questions of the device.</summary>
    public const int Question = int.MaxValue - 3;
}
