namespace Corvane.Gui;

/// <summary>Opens screens and waits for them: <c>await ScreenController.Screen&lt;RateUsScreen&gt;().Show().WaitForClose()</c>.</summary>
/// <remarks>The parameter <c>_</c> is only there so that the compiler knows the type of the screen.</remarks>
public static class ScreenExtensions
{
    /// <inheritdoc cref="ScreenController.Show{T}"/>
    public static Task<TScreen> Show<TScreen>(this ScreenScope<TScreen> _) where TScreen : UIScreen, IScreenSetup =>
        ScreenController.Instance.Show<TScreen>();

    /// <inheritdoc cref="ScreenController.Show{T}"/>
    public static Task<TScreen> Show<TScreen, TData>(this ScreenScope<TScreen> _, TData data) where TScreen : UIScreen, IScreenSetup<TData> =>
        ScreenController.Instance.Show<TScreen, TData>(data);

    /// <summary>Opens a screen and ignores clicks until it is open.</summary>
    public static async Task<TScreen> ShowWithLock<TScreen>(this ScreenScope<TScreen> _) where TScreen : UIScreen, IScreenSetup
    {
        using (ScreenController.LockScreen())
            return await ScreenController.Instance.Show<TScreen>();
    }

    /// <summary>Waits until the screen has opened, and then until it is closed.</summary>
    public static async Task WaitForClose<TScreen>(this Task<TScreen> opening) where TScreen : UIScreen => await await opening;

    /// <summary>Waits like <see cref="WaitForClose"/>. Returns what the player has chosen, or the default value if that was nothing.</summary>
    public static async Task<TResult> WaitForResult<TScreen, TResult>(this Task<TScreen> opening) where TScreen : UIScreen<TResult> => await await opening;
}
