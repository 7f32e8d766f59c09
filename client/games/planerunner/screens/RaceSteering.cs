namespace Corvane.Gui.Games;

/// <summary>Reads the player's steering: drags up and down, and the arrow keys.</summary>
public sealed class RaceSteering : UIComponent, IPointerDown, IPointerDrag
{
    /// <summary>How far the player must drag to change lanes, in inches.</summary>
    const float inputSense = .05f;

    bool _isInputActive;

    public RaceSteering()
    {
        Rect.Anchor = Anchor.Fill;
        Rect.Margins = 0;
        With = [new TouchArea()];
    }

    /// <summary>Called when a press begins. Returns whether the player can steer with this press.</summary>
    public Func<bool>? Pressed { get; init; }

    /// <summary>Called when the player steers: -1 is up, 1 is down.</summary>
    public Action<int>? Pulled { get; init; }

    public void OnPointerDown(PointerEvent e) => _isInputActive = Pressed?.Invoke() == true;

    /// <summary>Steers as soon as the drag is long enough, but only once for each press.</summary>
    public void OnPointerDrag(PointerEvent e)
    {
        float pull = e.Position.Y - e.PressPosition.Y;
        if (!_isInputActive || MathF.Abs(pull) <= inputSense * App.Window.DotsPerInch)
            return;
        _isInputActive = false;
        Pulled?.Invoke(pull > 0 ? -1 : 1);
    }

    /// <summary>Reads the arrow keys. Must be called in each frame in which the player can steer.</summary>
    public void ReadKeys()
    {
        if (App.Input.Pressed(Key.Up))
            Pulled?.Invoke(-1);
        if (App.Input.Pressed(Key.Down))
            Pulled?.Invoke(1);
    }
}
