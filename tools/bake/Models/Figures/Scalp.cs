namespace Corvane.Bake.Models;

/// <summary>A point on or above a figure's head.</summary>
/// <param name="Turn">The angle around the head, starting at the front. In degrees.</param>
/// <param name="Up">The angle above the ears, in degrees.</param>
/// <param name="Lift">The distance from the head.</param>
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
