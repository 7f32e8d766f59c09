namespace Corvane.World;

/// <summary>Rain over the world: drops on the ground, streaks and dull colours in the picture, and a sound.</summary>
[Template("rain")]
public sealed class RainEffect : Component
{
    readonly Material _rain;

    /// <summary>The effect on the camera's picture. Null while there is no rain.</summary>
    RainCameraRenderPostprocess? _postprocess;

    Routine _fade;
    bool _active;

    public RainEffect()
    {
        _rain = Own(RainCameraRenderPostprocess.CreateMaterial());
        Children = [rainParticleEffect, rainEmitter];
    }

    /// <summary>The drops that splash on the ground. They appear only when the rain has faded in.</summary>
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

    /// <summary>The sound of the rain, equally loud everywhere. It plays while its object is active.</summary>
    public SoundEmitterLoop rainEmitter { get; } = new() { sound = new() { asset = { guid = "rain" } }, fadeTime = 1, Object = { Active = false } };

    /// <summary>The camera whose picture shows the rain. Null uses the camera of the world.</summary>
    public Camera? Camera { get; init; }

    /// <summary>Whether it rains. Changes are faded.</summary>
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

    protected override void OnDisable()
    {
        rainParticleEffect.Emits = false;
        SetTiming(0);
        RemovePostprocess();
        _active = false;
    }

    /// <summary>Fades the rain in or out. Doesn't change <see cref="Active"/>, which callers should set instead.</summary>
    public void SetEffectActive(bool on)
    {
        Object.Active = true;
        if (on && _postprocess.Alive() == null)
            _postprocess = (Camera ?? Cameras.Instance?.TerrainCamera)?.Object.Add(new RainCameraRenderPostprocess(_rain));
        _fade.Stop();
        _fade = StartRoutine(Fade(on));
    }

    /// <summary>Changes the picture of the camera within a second. The sound and the drops on the ground start or end after that.</summary>
    /// <remarks>An interrupted change isn't continued: the next one always begins with full rain or none.</remarks>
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
            // A sound doesn't continue automatically after its object was inactive.
            rainEmitter.Replay();
        else
            RemovePostprocess();
    }

    /// <summary>Removes the effect from the camera, which can then draw directly to the screen. That is faster.</summary>
    void RemovePostprocess()
    {
        _postprocess.Alive()?.DestroyComponent();
        _postprocess = null;
    }

    /// <param name="timing">The strength of the effect on the camera's picture, from 0 to 1.</param>
    void SetTiming(float timing) => _rain.Values.Set(RainCameraRenderPostprocess.Timing, timing);
}
