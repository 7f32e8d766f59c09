namespace Corvane.Gui.Shell;

/// <summary>A button on the main screen that is sometimes hidden. The other buttons of its area then close the gap.</summary>
/// <typeparam name="T">The module whose changes update the button.</typeparam>
public abstract class HudButton<T> : ProfileWidget<T> where T : Module<T>
{
    protected HudButton(Vector2 size)
    {
        Body = new() { With = [new TouchArea(), new Button { IgnoresDoubleClicks = true, Clicked = Open }], Rect = { Size = size } };
        With = [new Column { FitsWidth = true, FitsHeight = true }];
        Children = [Body];
        IsShown = false;
    }

    public bool IsShown
    {
        get => Body.Object.Active;
        protected set => (Body.Object.Active, Rect.IgnoresLayout) = (value, !value);
    }

    /// <summary>The object that receives the clicks.</summary>
    public SceneObject Target => Body.Object;

    /// <summary>The visible part of the button, to which derived classes add their contents.</summary>
    protected Panel Body { get; }

    protected abstract void Open();
}
