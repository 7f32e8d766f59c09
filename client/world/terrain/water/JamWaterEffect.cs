namespace Corvane.World;

/// <summary>A liquid that takes on another colour, with bursts of steam and sparks. The movements of its model call the bursts.</summary>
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

    /// <summary>Draws a liquid that this component colours.</summary>
    public static readonly Material JamMaterial = new(Jam) { Name = "Jam" };

    Color _currentJamColor;

    /// <summary>The surface of the liquid.</summary>
    public required Renderer jamRender { get; init; }

    /// <summary>How much of the change is done in a second.</summary>
    public float jamEffectSpeed { get; init; } = 1.5f;

    /// <summary>From the colour before to that of now.</summary>
    public float progress { get; private set; } = 1;

    public required Color[] jamColors { get; init; }

    public required Color[] cloudColors { get; init; }

    public required Color[] sparksColors { get; init; }

    public required Particles cloudEffect { get; init; }

    public required Particles sparksEffect { get; init; }

    public required Particles sparks1Effect { get; init; }

    /// <summary>Begins to take on one of the colours.</summary>
    public void PulseJam(int index)
    {
        progress = 0;
        Show(_currentJamColor, jamColors[index]);
        _currentJamColor = jamColors[index];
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
        Show(_currentJamColor, _currentJamColor);
    }

    void Show(Color from, Color to)
    {
        jamRender.Values.Set(JamColorFromProperty, from);
        jamRender.Values.Set(JamColorToProperty, to);
        jamRender.Values.Set(JamProgressProperty, progress);
    }

    /// <param name="effect">Where they come from.</param>
    /// <param name="color">Of all that come now.</param>
    /// <param name="count">How many.</param>
    /// <param name="speed">Beside that of the effect.</param>
    static void Burst(Particles effect, Color color, int count, float speed)
    {
        var look = effect.Look;
        effect.Look = look with { Colors = color, Speed = (look.Speed.From * speed, look.Speed.To * speed) };
        effect.Emit(count);
        effect.Look = look with { Colors = color };
    }
}
