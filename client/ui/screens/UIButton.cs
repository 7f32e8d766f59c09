namespace Corvane.Gui;

/// <summary>Opens a screen when its object is clicked, and plays the click sound. The object can have a normal button as well.</summary>
public sealed class UIButton : UIComponent, IPointerClick
{
    public OpenScreenVornEvent openScreenEvent { get; init; }

    /// <summary>The screen that a button opens.</summary>
    /// <param name="targetScreenType">The full name of the class of a screen that opens without data.</param>
    public readonly record struct OpenScreenVornEvent(bool enabled, string targetScreenType)
    {
        public void OpenScreen()
        {
            if (enabled)
                ScreenController.OpenScreen(targetScreenType);
        }
    }

    public static UIButton Open<T>() where T : UIScreen, IScreenSetup => new() { openScreenEvent = new(true, typeof(T).FullName!) };

    public void OnPointerClick(PointerEvent e)
    {
        if (Object.Get<Control>() is not { CanUse: false })
            openScreenEvent.OpenScreen();
    }
}
