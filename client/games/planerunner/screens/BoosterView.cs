using Corvane.Games;
using Corvane.Kit;

namespace Corvane.Gui.Games;

/// <summary>Something that helps in a race for a while. Its ring fills as the time passes.</summary>
public sealed class BoosterView : UIComponent, IUpdate
{
    const float Radius = 62, Ring = 12;

    readonly Image _progressBar, _icon = Icons.Image("doubler", 84);
    BoosterCellBehaviour? _booster;

    public BoosterView()
    {
        _progressBar = new() { Sprite = App.Assets.Get<Sprite>("glyph-disc"), Color = Tone.Honey.Face, FillFrom = FillFrom.Clockwise, Style = ImageStyle.Filled, TakesPointers = false };
        Rect.Size = new(2 * Radius);
        With = [new ShapeImage { Shape = new RingShape(Tone.Honey, 0, Radius), TakesPointers = false }];
        this.Add(
            _progressBar.Around(Radius, Radius, 2 * (Radius - 5) * 16 / 14, 2 * (Radius - 5) * 16 / 14),
            new ShapeImage { Shape = new PlateShape(Palette.White, Radius - 5 - Ring), TakesPointers = false }.Around(Radius, Radius, 2 * (Radius - 5 - Ring), 2 * (Radius - 5 - Ring)),
            _icon.Around(Radius, Radius));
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
        // Finer steps aren't seen.
        _progressBar.Fill = MathF.Round(Math.Clamp(booster.Elapsed / booster.TimeLeft, 0, 1) * 120) / 120;
        if (!booster.Passed)
            return;
        Object.Active = false;
        SoundConfig.C.planeMiniGameBoosterDone.PlayOnceInMiniGame();
    }
}
