namespace Corvane.World;

/// <summary>A liquid that changes its colour, with three bursts: of sparks, of steam, and of both. The <c>Pulse</c> methods start them.</summary>
public sealed class JamWaterEffect : Component, IUpdate
{
    static readonly ShaderValueName JamProgressProperty = "_LerpValue", JamColorToProperty = "_ColorTo", JamColorFromProperty = "_ColorFrom";

    static readonly Shader Jam = new("Jam", """
        #pragma light on
        uniform float _LerpValue;
        uniform vec4 _ColorTo;
        uniform vec4 _ColorFrom;

        vec4 Paint(Point p)
        {
            return vec4(mix(_ColorFrom.rgb, _ColorTo.rgb, _LerpValue), 1.0);
        }
        """);

    public static readonly Material JamMaterial = new(Jam) { Name = "Jam" };

    /// <summary>The colour of the liquid or, during a change, its next colour.</summary>
    Color _currentJamColor;

    /// <summary>Draws the liquid with the <see cref="JamMaterial"/>.</summary>
    public required Renderer jamRender { get; init; }

    /// <summary>The speed of a colour change: 2 completes it in half a second.</summary>
    public float jamEffectSpeed { get; init; } = 1.5f;

    /// <summary>The state of the colour change, from 0 (the old colour) to 1 (the new one).</summary>
    public float progress { get; private set; } = 1;

    /// <summary>The colours of the liquid, at least one. The liquid begins with the last one.</summary>
    public required Color[] jamColors { get; init; }

    /// <summary>The sparks of the first burst.</summary>
    public required Particles sparks1Effect { get; init; }
    /// <summary>The sparks of the third burst.</summary>
    public required Particles sparksEffect { get; init; }
    /// <summary>The colours of the sparks: one for the first burst, then one for the third.</summary>
    public required Color[] sparksColors { get; init; }

    /// <summary>The steam of the second and the third burst, and its colours in this order.</summary>
    public required Particles cloudEffect { get; init; }
    public required Color[] cloudColors { get; init; }

    /// <summary>Starts to change the colour of the liquid to one of the <see cref="jamColors"/>. If another change is running, it ends at once.</summary>
    public void PulseJam(int index)
    {
        Show(_currentJamColor, jamColors[index], progress: 0);
        _currentJamColor = jamColors[index];
    }

    public void PulseFirstVFX() => sparks1Effect.Emit(50, sparksColors[0]);
    public void PulseSecondVFX() => EmitCloud(30, cloudColors[0], orbit: .1f, pace: new(.7f));

    public void PulseThirdVFX()
    {
        sparksEffect.Emit(50, sparksColors[1]);
        EmitCloud(45, cloudColors[1], orbit: .35f, pace: new(.8f, 1, .8f));
    }

    void IUpdate.Update()
    {
        if (progress >= 1)
            return;
        progress = Math.Clamp(progress + App.Clock.Delta * jamEffectSpeed, 0, 1);
        jamRender.Values.Set(JamProgressProperty, progress);
    }

    protected override void OnCreate()
    {
        _currentJamColor = jamColors[^1];
        Show(_currentJamColor, _currentJamColor, progress: 1);
    }

    void Show(Color from, Color to, float progress)
    {
        this.progress = progress;
        jamRender.Values.Set(JamColorFromProperty, from);
        jamRender.Values.Set(JamColorToProperty, to);
        jamRender.Values.Set(JamProgressProperty, progress);
    }

    /// <summary>Emits steam that whirls at <paramref name="orbit"/> radians per second. Its speed is multiplied by <paramref name="pace"/>.</summary>
    void EmitCloud(int count, Color color, float orbit, Vector3 pace)
    {
        cloudEffect.Look = cloudEffect.Look with { Orbit = orbit, SpeedFactor = pace };
        cloudEffect.Emit(count, color);
    }
}
