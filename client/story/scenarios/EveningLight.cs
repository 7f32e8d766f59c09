namespace Corvane.Story;

/// <summary>Lets the sun set over the town, and rise again.</summary>
public sealed class EveningLight : Component
{
    static readonly (Color Sun, Color Sky, Color Ground) Dusk = (new(.42f, .26f, .28f), new(.22f, .28f, .6f), new(.28f, .22f, .36f));

    readonly (Color Sun, Color Sky, Color Ground) _day = (App.Graphics.Sun.Color, App.Graphics.Sun.Sky, App.Graphics.Sun.Ground);
    float _share;
    Tween? _motion;

    public void Fall(float seconds) => Move(1, seconds);

    public void Rise(float seconds) => Move(0, seconds);

    /// <summary>The next start of the game begins by day.</summary>
    protected override void OnDestroy()
    {
        _motion?.Kill();
        Show(0);
    }

    void Move(float share, float seconds)
    {
        _motion?.Kill();
        _motion = VornSchedule.Instance.Animate(_share, share, seconds, Show, Ease.InOutSine).InRealTime();
    }

    void Show(float share)
    {
        _share = share;
        var sun = App.Graphics.Sun;
        sun.Color = Color.Lerp(_day.Sun, Dusk.Sun, share);
        sun.Sky = Color.Lerp(_day.Sky, Dusk.Sky, share);
        sun.Ground = Color.Lerp(_day.Ground, Dusk.Ground, share);
    }
}
