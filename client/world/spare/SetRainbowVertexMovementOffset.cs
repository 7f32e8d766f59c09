namespace Corvane.World;

/// <summary>Sets the height and the phase of the waves that run through a mesh.</summary>
public sealed class SetRainbowVertexMovementOffset : Component
{
    static readonly ShaderValueName _ValueA = "_ValueA", _ValueC = "_ValueC";

    static readonly Shader Waving = new("Waving", """
        #pragma cull off
        uniform float _ValueA;  // the height of the waves, in world units
        uniform float _ValueC;  // the phase of the waves, from 0 to 6.28

        // The first texture coordinate runs from 0 to 1 along the waves.
        void Move(inout Point p)
        {
            p.position.y += _ValueA * sin(6.28 * p.uv0.x - 2.5 * Time.x + _ValueC);
        }

        vec4 Paint(Point p)
        {
            return p.color;
        }
        """);

    /// <summary>The material for a waving mesh, such as a rainbow or a flag.</summary>
    public static readonly Material Material = new(Waving) { Name = "Waving" };

    public float ValueA { get; init; }

    public float ValueC { get; init; }

    protected override void OnStart()
    {
        var values = Object.Get<MeshRenderer>()!.Values;
        values.Set(_ValueA, ValueA);
        values.Set(_ValueC, ValueC);
    }
}
