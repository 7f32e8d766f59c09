using Corvane.Games;
using Corvane.Kit;

namespace Corvane.Gui.Games;

/// <summary>Something that helps in a race for a while. It flies here from the plane, and its ring fills as the time passes.</summary>
public sealed class BoosterView : UIComponent, IUpdate
{
    const float Radius = 62;

    /// <summary>Seconds of a flight.</summary>
    const float boosterFlyDuration = .4f;

    readonly Ring _progressBar = new(Tone.Honey, Radius);
    readonly Image _icon = Icons.Image("doubler", 84);
    readonly UIComponent _effects;
    readonly ViewPool<FlyEffectView> _boosterEffects;
    BoosterCellBehaviour? _booster;
    RaceSounds? _sounds;
    Thump _thump = new(.2f, .3f);

    /// <param name="effects">All of the screen, over which it flies.</param>
    public BoosterView(UIComponent effects)
    {
        _effects = effects;
        _boosterEffects = new(() => effects.Object.AddChild(new FlyEffectView { Arrived = Arrive }));
        Rect.Size = new(2 * Radius);
        _progressBar.Add(_icon.Around(Radius, Radius));
        Children = [_progressBar];
        Object.Active = false;
    }

    /// <summary>Before a race. What is shown for the first time takes memory, so all of it is there for a frame.</summary>
    public async Task Prepare()
    {
        _booster = null;
        Object.Active = true;
        await _boosterEffects.Prepare(1);
        Object.Active = false;
    }

    /// <summary>It was picked up, maybe once more.</summary>
    /// <param name="booster">What helps.</param>
    /// <param name="sounds">Of the race.</param>
    /// <param name="plane">Where it was, in pixels.</param>
    public void SetData(BoosterCellBehaviour booster, RaceSounds sounds, Vector2 plane)
    {
        (_booster, _sounds) = (booster, sounds);
        _icon.Show(booster.Data.BoosterIcon.GetSprite());
        // The ring is empty until it arrives, unless it joins another one.
        _icon.Object.Active = Object.Active;
        Object.Active = true;
        sounds.BoosterStart.Play();
        sounds.BoostInProgress.Stop();
        sounds.BoostInProgress.Play();
        Rect.LayoutNow();
        _effects.Rect.FromScreen(plane, out var from);
        var flight = _boosterEffects.CreateObject();
        flight.Icon = _icon.Sprite;
        flight.Spawn(from, Rect.In(_effects.Rect).Center, boosterFlyDuration);
    }

    public void Update()
    {
        if (_booster is not { } booster)
            return;
        _thump.Update(Object);
        _progressBar.Value = booster.Elapsed / booster.TimeLeft;
        if (!booster.Passed)
            return;
        Object.Active = false;
        _sounds!.BoosterDone.Play();
    }

    protected override void OnDisable() => _sounds?.BoostInProgress.Stop();

    void Arrive(FlyEffectView flight)
    {
        _boosterEffects.RemoveObject(flight);
        _icon.Object.Active = true;
        _thump.Begin();
    }
}
