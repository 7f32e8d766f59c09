namespace Corvane.Gui;

/// <summary>Animates its object like a window when the screen opens and closes.</summary>
sealed class ProtoGuiWindow : UIComponent, IWindow
{
    readonly WindowMotion _motion = new();

    public ProtoGuiWindow() => With = [_motion];

    /// <summary>Null, because the object contains its own close button, a <see cref="CloseScreenButton"/>.</summary>
    public Action? Closing => null;

    public Tween Open() => _motion.Open();

    public Tween Close() => _motion.Close();
}
