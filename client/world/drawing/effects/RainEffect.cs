namespace Corvane.World;

/// <summary>Rain in a scenario. First, the picture gets streaks and duller colours. A second later, drops on the ground and a sound follow.</summary>
[Template("rain")]
public sealed class RainEffect : Component
{
    readonly Material _rain;

    /// <summary>The effect on the camera's picture. Null while there is no rain, because each effect copies the whole picture in every frame.</summary>
    RainCameraRenderPostprocess? _postprocess;

    Routine _fade;
    bool _active;

    public RainEffect()
    {
        _rain = Own(RainCameraRenderPostprocess.CreateMaterial());
        Children = [rainParticleEffect, rainEmitter];
    }

    /// <summary>The drops that splash on the ground.</summary>
    public Particles rainParticleEffect { get; } = new()
    {
        Emits = false,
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

    /// <summary>The sound of the rain, equally loud everywhere. Its object only becomes active when the rain has started.</summary>
    public SoundEmitterLoop rainEmitter { get; } = new() { sound = new() { asset = { guid = "rain" } }, fadeTime = 1, Object = { Active = false } };

    /// <summary>The camera whose picture shows the rain. Null uses the camera of the world.</summary>
    public Camera? Camera { get; init; }

    /// <summary>Whether it rains. A change takes a second. If the object is disabled, the rain ends at once.</summary>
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

    /// <summary>Ends the rain at once. The sound's object is below this one, so the sound ends by itself.</summary>
    protected override void OnDisable()
    {
        _active = false;
        rainParticleEffect.Emits = false;
        SetStrength(0);
        RemovePostprocess();
    }

    /// <summary>Fades the rain in or out. Doesn't change <see cref="Active"/>, which callers should set instead.</summary>
    public void SetEffectActive(bool on)
    {
        // The fade can't run in an inactive object.
        Object.Active = true;
        if (on && _postprocess.Alive() == null)
            _postprocess = (Camera ?? Cameras.Instance?.TerrainCamera)?.Object.Add(new RainCameraRenderPostprocess(_rain));
        _fade.Stop();
        _fade = StartRoutine(Fade(on));
    }

    /// <summary>Changes the picture within a second, then starts or ends the drops and the sound. Always begins with no rain or full rain.</summary>
    IEnumerator<Wait> Fade(bool on)
    {
        for (float left = 1; left > 0; left -= App.Clock.Delta)
        {
            SetStrength(on ? 1 - left : left);
            yield return Wait.NextFrame;
        }
        SetStrength(on ? 1 : 0);
        rainParticleEffect.Emits = on;
        rainEmitter.Object.Active = on;
        if (on)
            // The sound has stopped while its object was inactive, and doesn't start again by itself.
            rainEmitter.Replay();
        else
            RemovePostprocess();
    }

    void RemovePostprocess()
    {
        _postprocess.Alive()?.DestroyComponent();
        _postprocess = null;
    }

    /// <summary>Sets the strength of the effect on the camera's picture, from 0 to 1.</summary>
    void SetStrength(float strength) => _rain.Values.Set(RainCameraRenderPostprocess.Timing, strength);
}
