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

    public BoosterView()
    {
        Rect.Size = new(2 * Radius);
        _progressBar.Add(_icon.Around(Radius, Radius));
        Children = [_progressBar];
        Object.Active = false;
    }

    /// <summary>It was picked up, maybe once more.</summary>
    public void SetData(BoosterCellBehaviour booster)
    {
        _booster = booster;
        _icon.Show(booster.Data.BoosterIcon.GetSprite());
        Object.Active = true;
        SoundConfig.C.planeMiniGameBoosterStart.PlayOnceInMiniGame();
        SoundConfig.C.planeMiniGameBoostInProgress.PlayEntityInMiniGame(Object, isSingle: true);
        Object.PunchScale(new(.2f), .3f, 3);
    }

    public void Update()
    {
        if (_booster is not { } booster)
            return;
        _progressBar.Value = booster.Elapsed / booster.TimeLeft;
        if (!booster.Passed)
            return;
        Object.Active = false;
        SoundConfig.C.planeMiniGameBoosterDone.PlayOnceInMiniGame();
    }
}
