namespace Corvane.World;

/// <summary>Makes an object rock on the water. Neighbouring objects rise one after the other, as waves reach them.</summary>
public sealed class Afloat : Component
{
    protected override void OnCreate()
    {
        var (position, phase) = (Object.Position, Object.WorldPosition.X);
        this.Animate(0, MathF.Tau, 3.6f, time =>
        {
            float wave = time + phase;
            Object.Position = position with { Y = position.Y + .035f * MathF.Sin(wave) };
            Object.Angles = new(2.5f * MathF.Sin(wave + 1), 0, 2 * MathF.Cos(wave));
        }, Ease.Linear).Repeat();
    }
}
