namespace Corvane.Bake.Models;

/// <summary>Calculates the surface of a person's body, to which the clothes are attached.</summary>
static class FigureBody
{
    /// <summary>The radius of an average body at several heights, up to the neck.</summary>
    /// <remarks>Below the second point, the radius doesn't change. The first one only determines the slope of the curve there.</remarks>
    static readonly (float Height, float Radius)[] Profile =
        [(.1f, .29f), (.44f, .275f), (.58f, .3f), (.7f, .305f), (.84f, .285f), (.95f, .25f), (1.03f, .195f), (1.08f, .13f), (1.14f, .1f), (1.3f, .095f)];

    /// <summary>Returns the surface of a person's body. Its x axis runs around the body from the middle of the front, its y axis upwards.</summary>
    /// <param name="flare">How much the surface widens below the hips, as for a skirt or a coat.</param>
    public static Skin CreateSkin(PersonLook look, float flare = 0)
    {
        return new(position =>
        {
            const float circleRadius = .3f, depth = .86f;
            var (sin, cos) = MathF.SinCos(position.X / circleRadius);
            float height = position.Y, radius = Radius(height), slope = (Radius(height + .01f) - Radius(height - .01f)) / .02f;
            // The body is less deep than wide.
            return (new(radius * sin, height, radius * depth * cos), Vector3.Normalize(new(sin * .93f, -slope, cos)));
        });

        float Radius(float height)
        {
            const float bellyHeight = .68f;
            // A higher girth affects the belly more than the neck.
            float belly = MathF.Exp(-MathF.Pow((height - bellyHeight) / .24f, 2));
            return GetAverageRadius(height) * (1 + (look.Girth - 1) * (.35f + belly)) + MathF.Max(0, Figures.Hips + .08f - height) * flare;
        }
    }

    /// <summary>Returns the radius of an average body at a height, on a smooth curve through the points of the <see cref="Profile"/>.</summary>
    static float GetAverageRadius(float height)
    {
        int i = 1;
        while (i < Profile.Length - 2 && Profile[i + 1].Height < height) i++;
        var (low, high) = (Profile[i], Profile[i + 1]);
        float distance = high.Height - low.Height, t = Math.Clamp((height - low.Height) / distance, 0, 1);
        // At each point, the curve has the slope of the line between the two neighbours of this point.
        float leave = Slope(Profile[i - 1], high) * distance, arrive = i + 2 < Profile.Length ? Slope(low, Profile[i + 2]) * distance : 0;
        return Curves.Hermite(low.Radius, high.Radius, leave, arrive, t);

        static float Slope((float Height, float Radius) from, (float Height, float Radius) to) => (to.Radius - from.Radius) / (to.Height - from.Height);
    }
}
