namespace Corvane.Bake.Models;

/// <summary>Calculates the surface of a person's body, to which the clothes are attached.</summary>
static class FigureBody
{
    /// <summary>The distance around the body, as its surface measures it: the same at all heights and for all people.</summary>
    public const float Circumference = MathF.Tau * CircleRadius;

    const float CircleRadius = .3f;

    /// <summary>The depth of the body, as a share of its width.</summary>
    const float Depth = .86f;

    /// <summary>The radius of an average body at several heights, up to the neck.</summary>
    /// <remarks>Below the second point, the radius doesn't change. The first one only determines the slope of the curve there.</remarks>
    static readonly (float Height, float Radius)[] Profile =
        [(.1f, .29f), (.44f, .275f), (.58f, .3f), (.7f, .305f), (.84f, .285f), (.95f, .25f), (1.03f, .195f), (1.08f, .13f), (1.14f, .1f), (1.3f, .095f)];

    /// <summary>Returns the surface of a person's body.</summary>
    /// <remarks>
    /// Its x axis runs around the body, from 0 at the middle of the front to half the <see cref="Circumference"/> at the back, with the person's left side
    /// positive. Its y axis is the height above the ground.
    /// </remarks>
    /// <param name="flare">How much the surface widens below the hips, as for a skirt or a coat: the increase of the radius per unit of height.</param>
    public static Skin CreateSkin(PersonLook look, float flare = 0) => new(position =>
    {
        float height = position.Y, radius = GetRadius(look, flare, height);
        var (sin, cos) = MathF.SinCos(position.X / CircleRadius);
        var at = new Vector3(radius * sin, height, radius * Depth * cos);

        const float near = .01f;
        float slope = (GetRadius(look, flare, height + near) - GetRadius(look, flare, height - near)) / (2 * near);
        // With this factor, the normals are halfway between those of a round body and those of one with the real depth.
        const float sideways = .93f;
        return (at, Vector3.Normalize(new(sin * sideways, -slope, cos)));
    });

    /// <summary>Returns half the width of a person's body at a height.</summary>
    static float GetRadius(PersonLook look, float flare, float height)
    {
        // Girth changes the belly most, and everything else by at least this share.
        const float bellyMiddle = .68f, bellyReach = .24f, elsewhere = .35f;
        float belly = MathF.Exp(-MathF.Pow((height - bellyMiddle) / bellyReach, 2));
        float belowHips = MathF.Max(0, Figures.Hips + .08f - height);
        return GetAverageRadius(height) * (1 + (look.Girth - 1) * (elsewhere + belly)) + belowHips * flare;
    }

    /// <summary>Returns the radius of an average body at a height, on a smooth curve through the points of the <see cref="Profile"/>.</summary>
    static float GetAverageRadius(float height)
    {
        int i = 1;
        while (i < Profile.Length - 2 && Profile[i + 1].Height < height)
            i++;
        var (low, high) = (Profile[i], Profile[i + 1]);
        float distance = high.Height - low.Height, t = Math.Clamp((height - low.Height) / distance, 0, 1);
        // At each point, the curve has the slope of the line between the two neighbours of this point. At the last one, it is vertical.
        float leave = Slope(Profile[i - 1], high) * distance, arrive = i + 2 < Profile.Length ? Slope(low, Profile[i + 2]) * distance : 0;
        return Curves.Hermite(low.Radius, high.Radius, leave, arrive, t);

        static float Slope((float Height, float Radius) from, (float Height, float Radius) to) => (to.Radius - from.Radius) / (to.Height - from.Height);
    }
}
