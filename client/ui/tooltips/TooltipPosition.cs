namespace Corvane.Gui;

/// <summary>Where a tooltip stands, seen from what it explains.</summary>
public enum TooltipPosition
{
    Top = 0,
    Left = 1,
    Right = 2,
    Bottom = 3,

    /// <summary>Where it was designed to stand.</summary>
    Fixed = 4,

    /// <summary>On the side that has more room.</summary>
    LeftOrRight = 5,

    /// <summary>Over it.</summary>
    Center = 6,

    /// <summary>Wherever it is.</summary>
    NoMove = 7,
}
