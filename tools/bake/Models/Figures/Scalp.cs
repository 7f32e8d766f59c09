namespace Corvane.Bake.Models;

/// <summary>A place on the head of a figure: degrees from the front and from the height of the ears, and how far off.</summary>
readonly record struct Scalp(float Turn, float Up, float Lift = .03f)
{
    public Vector3 At
    {
        get
        {
            var (turnSin, turnCos) = MathF.SinCos(Turn * MathF.PI / 180);
            var (upSin, upCos) = MathF.SinCos(Up * MathF.PI / 180);
            return new(turnSin * upCos * (.42f + Lift), .03f + upSin * (.395f + Lift), -.015f + turnCos * upCos * (.4f + Lift));
        }
    }
}
