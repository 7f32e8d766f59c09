namespace Corvane.Gui;

/// <summary>Opens a screen that is named in data, and clicks. It may also stand beside a button.</summary>
public sealed class UIButton : UIComponent, IPointerClick
{
    public OpenScreenVornEvent openScreenEvent { get; init; }

    /// <param name="enabled">Whether it opens one.</param>
    /// <param name="targetScreenType">The full name of a screen that opens without data.</param>
    public readonly record struct OpenScreenVornEvent(bool enabled, string targetScreenType)
    {
        public void OpenScreen()
        {
            if (enabled)
                ScreenController.OpenScreen(targetScreenType);
        }
    }

    /// <summary>One that opens the screen.</summary>
    public static UIButton Open<T>() where T : UIScreen, IScreenSetup => new() { openScreenEvent = new(true, typeof(T).FullName!) };

    public void OnPointerClick(PointerEvent e)
    {
        if (Object.Get<Control>() is not { CanUse: false })
            openScreenEvent.OpenScreen();
    }
}
