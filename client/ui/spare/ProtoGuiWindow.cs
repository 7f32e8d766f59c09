using Corvane.Kit;

namespace Corvane.Gui;

/// <summary>Animates a group like any other window when its screen opens and closes.</summary>
sealed class ProtoGuiWindow : UIComponent, IWindow
{
    readonly WindowMotion _motion = new();

    public ProtoGuiWindow() => With = [_motion];

    /// <summary>Null, because the <see cref="CloseScreenButton"/> of the group closes the screen.</summary>
    public Action? Closing => null;

    public Tween Open() => _motion.Open();

    public Tween Close() => _motion.Close();
}
