using Corvane.Kit;

namespace Corvane.Gui;

/// <summary>Lets a group come up and go like the other windows.</summary>
sealed class ProtoGuiWindow : UIComponent, IWindow
{
    Tween? _motion;

    /// <summary>Its cross closes the screen by itself.</summary>
    public Action? Closing => null;

    public Tween Open()
    {
        _motion?.Kill();
        return _motion = Motions.Open(this, Object.GetOrAdd<CanvasGroup>());
    }

    public Tween Close()
    {
        _motion?.Kill();
        return _motion = Motions.Close(this, Object.GetOrAdd<CanvasGroup>());
    }
}
