namespace Corvane.Gui;

/// <inheritdoc cref="PopupScreen{T}"/>
public abstract class PopupScreen(LString? title, float width, float height) : PopupScreen<bool>(title, width, height);

/// <summary>The base class of screens with a small window. The window has a close button.</summary>
public abstract class PopupScreen<T> : UIScreen<T>
{
    /// <param name="title">The title, or null if the derived class sets it later.</param>
    /// <param name="height">The height of the window. Without it, the content determines the height.</param>
    protected PopupScreen(LString? title, float width, float? height = null)
    {
        Popup = new("", width, height) { Closing = Close };
        Popup.Board.Localized(title);
        Children = [Popup];
    }

    protected Popup Popup { get; }

    protected Panel Content => Popup.Content;
}
