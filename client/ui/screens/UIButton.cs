namespace Corvane.Gui;

/// <summary>Opens a screen without data when its object is clicked: <c>With = [UIButton.Open&lt;StoryScreen&gt;()]</c>.</summary>
/// <remarks>If the object also has a normal button or another <see cref="Control"/>, that must be enabled. <see cref="ClickSound"/> plays the sound.</remarks>
public sealed class UIButton : UIComponent, IPointerClick
{
    public OpenScreenVornEvent openScreenEvent { get; init; }

    /// <summary>The screen that a button opens.</summary>
    /// <param name="enabled">Whether a click opens the screen. False if no screen has been chosen.</param>
    /// <param name="targetScreenType">The full name of the screen's class. If no screen has this name, nothing opens.</param>
    public readonly record struct OpenScreenVornEvent(bool enabled, string targetScreenType)
    {
        public void OpenScreen()
        {
            if (enabled)
                ScreenController.OpenScreen(targetScreenType);
        }
    }

    public static UIButton Open<T>() where T : UIScreen, IScreenSetup => new() { openScreenEvent = new(enabled: true, typeof(T).FullName!) };

    public void OnPointerClick(PointerEvent e)
    {
        if (Object.Get<Control>() is not { CanUse: false })
            openScreenEvent.OpenScreen();
    }
}
