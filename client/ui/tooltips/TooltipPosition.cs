namespace Corvane.Gui;

/// <summary>The position of a tooltip relative to its target.</summary>
public enum TooltipPosition
{
    Top = 0,
    Left = 1,
    Right = 2,
    Bottom = 3,

    /// <summary>At the position of the tooltip's <see cref="UIRect"/> plus <see cref="TooltipBase.offset"/>, without a tail.</summary>
    Fixed = 4,

    /// <summary>On the left or on the right, where there is more space.</summary>
    LeftOrRight = 5,

    /// <summary>In front of the target, without a tail.</summary>
    Center = 6,

    /// <summary>Wherever the tooltip already is: it isn't moved to its target, and has no tail.</summary>
    NoMove = 7,
}
