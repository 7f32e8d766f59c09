namespace Corvane.Gui;

/// <summary>A screen that handles the back key itself.</summary>
public interface IBackButtonCustomHandler
{
    /// <summary>Called when the player presses the back key while this is the top screen.</summary>
    /// <returns>False if the key had no effect. The game then asks whether the player wants to quit.</returns>
    bool HandleBackClick();
}
