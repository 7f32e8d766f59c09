namespace Corvane.Gui;

/// <summary>Animates its object like a window when the screen opens and closes.</summary>
sealed class ProtoGuiWindow : UIComponent, IWindow
{
    public ProtoGuiWindow() => With = [new WindowMotion()];

    /// <summary>Null, because the object contains its own close button, a <see cref="CloseScreenButton"/>.</summary>
    public Action? Closing => null;
}
