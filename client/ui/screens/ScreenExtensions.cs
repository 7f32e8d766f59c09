namespace Corvane.Gui;

/// <summary>Extension methods that open screens and wait for them.</summary>
/// <example><c>
/// await ScreenController.Screen&lt;UnlockDistrictScreen&gt;().Show(district).WaitForResult&lt;UnlockDistrictScreen, bool&gt;()
/// </c></example>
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

    public static async Task WaitForClose<TScreen>(this Task<TScreen> opening) where TScreen : UIScreen => await await opening;

    public static async Task<TResult> WaitForResult<TScreen, TResult>(this Task<TScreen> opening) where TScreen : UIScreen<TResult> => await await opening;
}
