namespace Corvane.World;

/// <summary>Makes balloons of the same kind bob at different times.</summary>
public sealed class SetBaloonOffset : Component
{
    static readonly ShaderValueName _Offset = "_Offset";

    static readonly Shader Bobbing = new("Bobbing", """
        #pragma light on
        uniform float _Offset;          // the phase of the movement, from 0 to 1
        uniform float _Height = 0.15;   // how far a balloon rises and sinks, in world units

        void Move(inout Point p)
        {
            p.position.y += _Height * sin(2.0 * Time.x + 6.28 * _Offset);
        }

        vec4 Paint(Point p)
        {
            return p.color;
        }
        """);

    /// <summary>The material for balloons. It makes them rise and sink.</summary>
    public static readonly Material Material = new(Bobbing) { Name = "Bobbing" };

    protected override void OnStart() => Object.Get<MeshRenderer>()!.Values.Set(_Offset, MathUtils.Random(1));
}
