using Corvane.Kit;

namespace Corvane.Gui;

/// <summary>Lets a group come up and go like the other windows.</summary>
sealed class ProtoGuiWindow : UIComponent, IWindow
{
    readonly WindowMotion _motion = new();

    public ProtoGuiWindow() => With = [_motion];

    /// <summary>Its cross closes the screen by itself.</summary>
    public Action? Closing => null;

    public Tween Open() => _motion.Open();

    public Tween Close() => _motion.Close();
}
