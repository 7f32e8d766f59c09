namespace Corvane.Gui;

/// <summary>Lets a click on any object open a screen that needs no data: <c>With = [UIButton.Open&lt;StoryScreen&gt;()]</c>.</summary>
/// <remarks>Nothing opens while a normal button or another <see cref="Control"/> of the object is disabled. <see cref="ClickSound"/> plays the sound.</remarks>
public sealed class UIButton : UIComponent, IPointerClick
{
    public OpenScreenVornEvent openScreenEvent { get; init; }

    /// <summary>The screen that a button opens. By default none, so <c>enabled</c> is false.</summary>
    /// <param name="targetScreenType">The full name of the screen's class. Unknown names open nothing.</param>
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
