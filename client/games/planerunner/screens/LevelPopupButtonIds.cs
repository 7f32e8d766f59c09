namespace Corvane.Gui.Games;

/// <summary>The player's answer in a popup that interrupts a race. No answer (null) means Leave after a crash, and Continue otherwise.</summary>
public enum LevelPopupButtonIds
{
    Continue = 0,
    ContinueAfterAds = 1,
    Leave = 2,
}
