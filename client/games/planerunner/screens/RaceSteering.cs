namespace Corvane.Gui.Games;

/// <summary>Takes the player's hands: a press and a pull up or down, or the arrow keys.</summary>
public sealed class RaceSteering : UIComponent, IPointerDown, IPointerDrag
{
    /// <summary>A pull, in inches.</summary>
    const float inputSense = .05f;

    bool _isInputActive;

    public RaceSteering()
    {
        Rect.Anchor = Anchor.Fill;
        Rect.Margins = 0;
        With = [new TouchArea()];
    }

    /// <summary>Somebody presses anywhere. The answer is whether a pull may follow.</summary>
    public Func<bool>? Pressed { get; init; }

    /// <summary>-1 is up.</summary>
    public Action<int>? Pulled { get; init; }

    public void OnPointerDown(PointerEvent e) => _isInputActive = Pressed?.Invoke() == true;

    /// <summary>Each press pulls once, as soon as it has come far enough.</summary>
    public void OnPointerDrag(PointerEvent e)
    {
        float pull = e.Position.Y - e.PressPosition.Y;
        if (!_isInputActive || MathF.Abs(pull) <= inputSense * App.Window.DotsPerInch)
            return;
        _isInputActive = false;
        Pulled?.Invoke(pull > 0 ? -1 : 1);
    }

    /// <summary>To be called in each frame in which they count.</summary>
    public void ReadKeys()
    {
        if (App.Input.Pressed(Key.Up))
            Pulled?.Invoke(-1);
        if (App.Input.Pressed(Key.Down))
            Pulled?.Invoke(1);
    }
}
