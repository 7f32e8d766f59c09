namespace Corvane.World;

/// <summary>Tells a material when this object became active, so that its shader can start an animation at that time.</summary>
public sealed class PassActivationTime : Component
{
    static readonly ShaderValueName ActivationTime = "_ActivationTime";

    static readonly Shader Arrival = new("Arrival", """
        #pragma light on
        uniform float _ActivationTime;

        vec4 Paint(Point p)
        {
            // Both times restart from 0 every hour.
            float age = mod(Time.x - _ActivationTime, 3600.0);
            float distance = abs(p.position.y - 1.6 * age);
            return p.color + vec4(vec3(0.9, 0.75, 0.3) * smoothstep(0.35, 0.0, distance), 0.0);
        }
        """);

    public required Material mat { get; init; }

    /// <summary>Creates a material with a light that rises once over all its models at the same time. The caller must dispose it.</summary>
    public static Material CreateArrival() => new(Arrival) { Name = "Arrival" };

    /// <summary>Passes the current time to the material. Like the time in shaders, it restarts from 0 every hour.</summary>
    protected override void OnEnable() => mat.Values.Set(ActivationTime, (float)(App.Clock.Now % 3600));
}
