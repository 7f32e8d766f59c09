namespace Engine;

/// <summary>The time limits that tell accidental clicks from deliberate ones, in seconds.</summary>
public static class ClickTimes
{
    /// <summary>The time after a click within which another click counts as the second one of a double click.</summary>
    public const float Second = .5f;

    /// <summary>The time after a click within which another click continues a series of quick clicks.</summary>
    public const float Next = .3f;

    /// <summary>The time for which clicks are ignored on something new, because a player needs this long to notice it.</summary>
    public const float Notice = .2f;

    /// <summary>The time for which clicks are ignored on something that appears while the player is busy clicking.</summary>
    public const float WhileClicking = .7f;

    /// <summary>The time for which clicks are ignored where a button has disappeared and the pointer hasn't moved since.</summary>
    public const float AfterButtonDisappears = 3;

    /// <summary>The time for which the world ignores clicks after the player has finished editing a building or a road.</summary>
    public const float AfterEditing = .25f;
}
