using Corvane.Games;

namespace Corvane.Gui.Games;

/// <summary>Reads the player's steering: drags up and down, and the arrow keys. Remembers a lane change until the plane can make it.</summary>
/// <remarks>The owner decides what a press and a drag mean, because they can also start the race or belong to a tutorial.</remarks>
public sealed class RaceSteering : UIComponent, IPointerDown, IPointerDrag
{
    /// <summary>How far the player must drag to change lanes, in inches.</summary>
    const float inputSense = .05f;

    /// <summary>How long a lane change that isn't possible yet is remembered, in seconds.</summary>
    const float MemoryTime = .25f;

    /// <summary>Whether a press has begun with which the player can steer, but hasn't yet.</summary>
    bool _isInputActive;

    /// <summary>The lane change that the plane still has to make: -1 is one lane up, 1 is one lane down, 0 is none.</summary>
    int _wanted;

    double _wantedSince;

    public RaceSteering()
    {
        this.In(Anchor.Fill);
        With = [new TouchArea()];
    }

    /// <summary>Called when a press begins. Returns whether the player can steer with this press.</summary>
    public required Func<bool> Pressed { get; init; }

    /// <summary>Called when the player steers: -1 is up, 1 is down. Returns whether the plane should change lanes.</summary>
    public required Func<int, bool> Pulled { get; init; }

    public void OnPointerDown(PointerEvent e) => _isInputActive = Pressed();

    /// <summary>Steers as soon as the drag is long enough, but only once for each press.</summary>
    public void OnPointerDrag(PointerEvent e)
    {
        float pull = e.Position.Y - e.PressPosition.Y;
        if (!_isInputActive || MathF.Abs(pull) <= inputSense * App.Window.DotsPerInch)
            return;
        _isInputActive = false;
        Steer(pull > 0 ? -1 : 1);
    }

    /// <summary>Reads the arrow keys. Must be called in each frame in which the player can steer.</summary>
    public void ReadKeys()
    {
        if (App.Input.Pressed(Key.Up))
            Steer(-1);
        if (App.Input.Pressed(Key.Down))
            Steer(1);
    }

    /// <summary>Makes the remembered lane change. Must be called in each frame of the race, because the previous change may not be finished yet.</summary>
    public void ChangeLane(AirPlaneMiniGame game)
    {
        if (_wanted == 0)
            return;
        bool hasChanged = game.ChangeLine(_wanted);
        if (hasChanged || App.Clock.Now - _wantedSince > MemoryTime)
            Reset();
    }

    /// <summary>Forgets a lane change that the plane hasn't made yet.</summary>
    public void Reset() => _wanted = 0;

    void Steer(int step)
    {
        if (!Pulled(step))
            return;
        _wanted = step;
        _wantedSince = App.Clock.Now;
    }
}
