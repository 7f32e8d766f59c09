using Corvane.Gui;

namespace Corvane.Story;

/// <summary>What tutorials consist of.</summary>
public static class TutorialSteps
{
    /// <summary>Lets the player use the top screen until it has closed.</summary>
    public static async Task AllowScreen<T>() where T : UIScreen
    {
        if (ScreenController.Instance.GetTopScreen<T>() is not { } screen)
            throw new InvalidOperationException($"Top screen is not {typeof(T).Name}");
        await screen;
    }

    /// <summary>Lets the player use the screen in the middle of a tutorial. Ends when it has closed.</summary>
    public static async Task AllowInTutorial<TScreen>(this Task<TScreen> opening) where TScreen : UIScreen
    {
        await opening;
        await AllowScreen<TScreen>();
    }
}
