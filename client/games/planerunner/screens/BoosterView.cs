using Corvane.Games;
using Corvane.Kit;

namespace Corvane.Gui.Games;

/// <summary>Something that helps in a race for a while. Its ring fills as the time passes.</summary>
public sealed class BoosterView : UIComponent, IUpdate
{
    const float Radius = 62;

    readonly Ring _progressBar = new(Tone.Honey, Radius);
    readonly Image _icon = Icons.Image("doubler", 84);
    BoosterCellBehaviour? _booster;
    RaceSounds? _sounds;
    Thump _thump = new(.2f, .3f);

    public BoosterView()
    {
        Rect.Size = new(2 * Radius);
        _progressBar.Add(_icon.Around(Radius, Radius));
        Children = [_progressBar];
        Object.Active = false;
    }

    /// <summary>It was picked up, maybe once more.</summary>
    public void SetData(BoosterCellBehaviour booster, RaceSounds sounds)
    {
        (_booster, _sounds) = (booster, sounds);
        _icon.Show(booster.Data.BoosterIcon.GetSprite());
        Object.Active = true;
        sounds.BoosterStart.Play();
        sounds.BoostInProgress.Stop();
        sounds.BoostInProgress.Play();
        _thump.Begin();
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
}
