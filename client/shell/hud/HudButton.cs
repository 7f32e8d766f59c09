namespace Corvane.Gui.Shell;

/// <summary>A part of the main screen that comes and goes. While it isn't there, the others close the gap.</summary>
/// <typeparam name="T">The module that decides it.</typeparam>
public abstract class HudButton<T> : ProfileWidget<T> where T : Module<T>
{
    protected HudButton(Vector2 size)
    {
        Body = new() { With = [new TouchArea(), new Button { Clicked = Open }], Rect = { Size = size } };
        With = [new Column { FitsWidth = true, FitsHeight = true }];
        Children = [Body];
        IsShown = false;
    }

    public bool IsShown
    {
        get => Body.Object.Active;
        protected set => (Body.Object.Active, Rect.IgnoresLayout) = (value, !value);
    }

    /// <summary>All that it shows.</summary>
    protected Panel Body { get; }

    /// <summary>It was clicked.</summary>
    protected abstract void Open();
}
