namespace Corvane.World;

/// <summary>Rain over the world: drops on the ground, streaks and dull colours in the picture, and a sound.</summary>
[Template("rain")]
public sealed class RainEffect : Component
{
    readonly Material _rain;
    RainCameraRenderPostprocess? _postprocess;
    Routine _fade;
    bool _active;

    public RainEffect()
    {
        _rain = Own(RainCameraRenderPostprocess.CreateMaterial());
        // The drops on the ground appear only when the rain has faded in.
        rainParticleEffect.Emits = false;
        Children = [rainParticleEffect, rainEmitter];
    }

    public Particles rainParticleEffect { get; } = new()
    {
        Look = new()
        {
            Sprite = App.Assets.Get<Sprite>("fx-glow"),
            Area = new(40, 0, 40),
            PerSecond = 260,
            Life = (.16f, .26f),
            Speed = (.6f, 1.1f),
            Spread = 30,
            Size = (.05f, .1f),
            Colors = Color.White.Fade(.7f)
        },
    };

    /// <summary>The sound of the rain, equally loud everywhere. It plays while its object is active.</summary>
    public SoundEmitterLoop rainEmitter { get; } = new() { sound = new() { asset = { guid = "rain" } }, fadeTime = 1 };

    /// <summary>The camera whose picture shows the rain. Null uses the camera of the world.</summary>
    public Camera? Camera { get; init; }

    public bool Active
    {
        get => _active;
        set
        {
            if (_active == value)
                return;
            _active = value;
            SetEffectActive(value);
        }
    }

    /// <summary>Starts or ends the rain, with a fade of one second.</summary>
    public void SetEffectActive(bool on)
    {
        Object.Active = true;
        if (on && _postprocess.Alive() == null)
            _postprocess = (Camera ?? Cameras.Instance?.TerrainCamera)?.Object.Add(new RainCameraRenderPostprocess(_rain));
        _fade.Stop();
        _fade = StartRoutine(Fade(on));
    }

    protected override void OnCreate() => rainEmitter.Object.Active = false;

    protected override void OnDisable()
    {
        rainParticleEffect.Emits = false;
        SetTiming(0);
        _postprocess.Alive()?.DestroyComponent();
        _postprocess = null;
        // The rain doesn't continue when the object is enabled again.
        _active = false;
    }

    IEnumerator<Wait> Fade(bool on)
    {
        for (float left = 1; left > 0; left -= App.Clock.Delta)
        {
            SetTiming(on ? 1 - left : left);
            yield return Wait.NextFrame;
        }
        rainEmitter.Object.Active = on;
        rainParticleEffect.Emits = on;
        SetTiming(on ? 1 : 0);
        if (on)
        {
            // A sound doesn't continue automatically after its object was inactive.
            rainEmitter.Replay();
            yield break;
        }
        // Without rain, the camera can draw directly to the screen, which is faster.
        _postprocess.Alive()?.DestroyComponent();
        _postprocess = null;
    }

    void SetTiming(float timing) => _rain.Values.Set(RainCameraRenderPostprocess.Timing, timing);
}
