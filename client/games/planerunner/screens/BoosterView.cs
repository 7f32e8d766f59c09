using Corvane.Games;

namespace Corvane.Gui.Games;

/// <summary>Shows an active booster of a race. Its icon flies from the plane to this view, and the ring around it fills as the booster's time passes.</summary>
public sealed class BoosterView : UIComponent, IUpdate
{
    const float Radius = 62;
    const float boosterFlyDuration = .4f;
    readonly Ring _progressBar = new(Tone.Honey, Radius);
    readonly Image _icon = Icons.Image("doubler", 84);
    readonly ViewPool<FlyEffectView> _boosterEffects;
    PulseAnimation _pulse = new(.2f, .3f);

    BoosterCellBehaviour? _booster;

    RaceSounds? _sounds;

    /// <param name="effects">The component over the whole screen in which the icon flies.</param>
    public BoosterView(UIComponent effects)
    {
        _boosterEffects = new(() => effects.Object.AddChild(new FlyEffectView { Arrived = Arrive }));
        Rect.Size = new(2 * Radius);
        _progressBar.Add(_icon.Around(Radius, Radius));
        Children = [_progressBar];
        Object.Active = false;
    }

    /// <summary>Resets the view before a race, and draws it for one frame. The first drawing allocates memory, which must not happen during the race.</summary>
    public async Task Prepare()
    {
        _booster = null;
        Object.Active = true;
        // Waits for a frame, because it creates and draws the flying icon in the same way.
        await _boosterEffects.Prepare(1);
        Object.Active = false;
    }

    /// <summary>Shows a booster that the plane has just picked up, or picked up again.</summary>
    /// <param name="plane">The position of the plane, in screen pixels.</param>
    public void SetData(BoosterCellBehaviour booster, RaceSounds sounds, Vector2 plane)
    {
        _booster = booster;
        _sounds = sounds;
        _icon.Show(booster.Data.BoosterIcon.GetSprite());
        // The icon of a new booster stays hidden until it has flown here from the plane.
        _icon.Object.Active = Object.Active;
        Object.Active = true;
        sounds.BoosterStart.Play();
        sounds.BoostInProgress.Stop();
        sounds.BoostInProgress.Play();
        // The icon flies to the position of this view, which may only now have become visible.
        Rect.LayoutNow();
        var flight = _boosterEffects.CreateObject();
        flight.Icon = _icon.Sprite;
        flight.Spawn(plane, this, boosterFlyDuration);
    }

    public void Update()
    {
        if (_booster is not { } booster)
            return;
        _pulse.Update(Object);
        // Despite its name, TimeLeft is the whole duration.
        _progressBar.Value = booster.Elapsed / booster.TimeLeft;
        if (!booster.Passed)
            return;
        _booster = null;
        Object.Active = false;
        _sounds!.BoosterDone.Play();
    }

    protected override void OnDisable() => _sounds?.BoostInProgress.Stop();

    void Arrive(FlyEffectView flight)
    {
        _boosterEffects.RemoveObject(flight);
        _icon.Object.Active = true;
        _pulse.Begin();
    }
}
