namespace Corvane.Story;

/// <summary>Changes the light in the world from day to dusk and back, for scenarios. Otherwise, it is always day.</summary>
public sealed class EveningLight : Component
{
    /// <summary>Shader code with the function <c>InEvening</c>, which darkens a colour at dusk. Shaders that ignore the sun's light need it.</summary>
    public const string ShaderCode = """
        uniform float _Evening;

        vec3 InEvening(vec3 color)
        {
            return color * mix(vec3(1.0), vec3(0.55, 0.5, 0.74), _Evening);
        }
        """;

    static readonly ShaderValueName Evening = "_Evening";

    static readonly (Color Sun, Color Sky, Color Ground) Dusk = (new(.54f, .34f, .31f), new(.23f, .29f, .63f), new(.29f, .22f, .37f));

    readonly (Color Sun, Color Sky, Color Ground) _day = (App.Graphics.Sun.Color, App.Graphics.Sun.Sky, App.Graphics.Sun.Ground);
    Tween? _motion;

    /// <summary>How dark it is, from 0 (day) to 1 (dusk).</summary>
    public static float Darkness { get; private set; }

    public void FadeToDusk(float seconds) => Move(1, seconds);

    public void FadeToDay(float seconds) => Move(0, seconds);

    /// <summary>Restores the light of the day, so that it doesn't stay dark after a restart of the game.</summary>
    protected override void OnDestroy()
    {
        _motion?.Kill();
        Show(0);
    }

    void Move(float share, float seconds)
    {
        _motion?.Kill();
        _motion = VornSchedule.Instance.Animate(Darkness, share, seconds, Show, Ease.InOutSine).InRealTime();
    }

    void Show(float share)
    {
        Darkness = share;
        App.Graphics.Globals.Set(Evening, share);
        var sun = App.Graphics.Sun;
        sun.Color = Color.Lerp(_day.Sun, Dusk.Sun, share);
        sun.Sky = Color.Lerp(_day.Sky, Dusk.Sky, share);
        sun.Ground = Color.Lerp(_day.Ground, Dusk.Ground, share);
    }
}
