namespace Corvane.World;

/// <summary>Tells a material when its object was shown, so that its shader can begin there.</summary>
public sealed class PassActivationTime : Component
{
    static readonly ShaderValueName ActivationTime = "_ActivationTime";

    static readonly Shader Arrival = new("Arrival", """
        #pragma light on
        uniform float _ActivationTime;

        vec4 Paint(Point p)
        {
            // Both clocks begin anew after an hour.
            float age = mod(Time.x - _ActivationTime, 3600.0);
            float distance = abs(p.position.y - 1.6 * age);
            return p.color + vec4(vec3(0.9, 0.75, 0.3) * smoothstep(0.35, 0.0, distance), 0.0);
        }
        """);

    /// <summary>Its shader reads the time.</summary>
    public required Material mat { get; init; }

    /// <summary>Draws a model over which a light rises once, from the ground up. The copy belongs to the caller: all that share it count as shown at once.</summary>
    public static Material CreateArrival() => new(Arrival) { Name = "Arrival" };

    /// <summary>In the seconds that shaders count.</summary>
    protected override void OnEnable() => mat.Values.Set(ActivationTime, (float)(App.Clock.Now % 3600));
}
