using System.Runtime.Intrinsics;

namespace Corvane.Bake.Models;

/// <summary>How a picture is lit.</summary>
enum LightStyle
{
    /// <summary>The light of the game, with shadows.</summary>
    Game,

    /// <summary>The light for people, with softer shadows and brighter edges.</summary>
    Figure,

    /// <summary>Almost the plain colours, without shadows.</summary>
    Plain
}

/// <summary>Lights a model for its picture: with a warm sun from the front left, blue sky above, and warm ground below.</summary>
/// <param name="positions">The corners of the model's triangles, which throw shadows.</param>
/// <param name="forward">The direction in which the viewer looks.</param>
sealed class PictureLight(IReadOnlyList<Vector3> positions, Vector3 forward, LightStyle style)
{
    /// <summary>The exponent that converts colours of the screen to amounts of light.</summary>
    const float Gamma = 2.2f;

    /// <summary>The direction from the model to the sun.</summary>
    static readonly Vector3 Sun = Vector3.Normalize(new(-.42f, 1, -.95f));

    static readonly Vector3 SunColor = new(1.22f, 1.02f, .74f), SkyColor = new(.68f, .75f, .94f), GroundColor = new(.74f, .58f, .50f);

    static readonly EightRays[] NarrowSun = CreateSun(1, .05f), WideSun = CreateSun(3, .34f);

    readonly RayTree _tree = new(positions);

    /// <summary>Returns the lit colour of a point.</summary>
    /// <param name="color">The colour of the surface, as it is stored in the model.</param>
    public Vector3 Shine(Vector3 color, Vector3 normal, Vector3 at)
    {
        if (style == LightStyle.Plain)
            return Vector3.Clamp(color * (.86f + .22f * Vector3.Dot(normal, Sun)), default, Vector3.One);
        float sun = GetSunlight(normal, at);
        var surroundings = Vector3.Lerp(GroundColor, SkyColor, normal.Y * .5f + .5f);
        var surface = new Vector3(MathF.Pow(color.X, Gamma), MathF.Pow(color.Y, Gamma), MathF.Pow(color.Z, Gamma));
        return ToScreen(style == LightStyle.Figure
            ? LightFigure(surface, surroundings, normal, sun)
            : surface * (surroundings * .92f + SunColor * sun));
    }

    /// <summary>Returns rays towards different points of the sun.</summary>
    /// <param name="count">The number of groups of eight rays.</param>
    /// <param name="width">The size of the sun. A larger one makes the edges of shadows softer.</param>
    static EightRays[] CreateSun(int count, float width) => [.. Enumerable.Range(0, count * 8).Select(ray =>
    {
        // The points are on a spiral, which covers a disc evenly.
        var (sin, cos) = MathF.SinCos(ray * 2.4f);
        return Sun + new Vector3(cos, 0, sin) * width * MathF.Sqrt((ray + .5f) / (count * 8));
    }).Chunk(8).Select(rays => new EightRays(rays))];

    /// <summary>Returns how much sunlight reaches a point, from 0 to 1.</summary>
    float GetSunlight(Vector3 normal, Vector3 at)
    {
        float facing = Math.Clamp(Vector3.Dot(normal, Sun) + .05f, 0, 1);
        facing *= facing * (3 - 2 * facing);
        // The rays start a little above the surface, so that it doesn't shade itself.
        return facing > 0 ? facing * GetVisibleSun(at + normal * .02f) : facing;
    }

    /// <summary>Returns the share of the sun that is visible from a point, from 0 to 1.</summary>
    float GetVisibleSun(Vector3 at)
    {
        var farthest = Vector256.Create(20f);
        float visible = 0;
        var suns = style == LightStyle.Figure ? WideSun : NarrowSun;
        foreach (var rays in suns)
        {
            var distances = farthest;
            _tree.Hit(at, rays, ref distances);
            visible += Vector256.Sum(Vector256.ConditionalSelect(Vector256.Equals(distances, farthest), Vector256<float>.One, default));
        }
        return visible / (8 * suns.Length);
    }

    /// <summary>Lights skin and cloth. The edge of a shadow is warmer there, and the sky brightens the edges that face away from the sun.</summary>
    Vector3 LightFigure(Vector3 surface, Vector3 surroundings, Vector3 normal, float sun)
    {
        var sunColor = new Vector3(1.16f, MathF.Pow(sun + .001f, .12f), .8f * MathF.Pow(sun + .001f, .2f));
        var light = surface * (surroundings * .84f + sunColor * sun);
        float edge = MathF.Pow(1 - MathF.Abs(Vector3.Dot(normal, forward)), 2.6f) * Math.Clamp(Vector3.Dot(normal, new(.75f, .5f, .1f)), 0, 1);
        return light + (surface * .6f + new Vector3(.12f)) * new Vector3(.95f, .97f, 1.05f) * edge * 1.5f;
    }

    /// <summary>Converts an amount of light to a colour of the screen. Bright light is dimmed, and colours become slightly stronger.</summary>
    static Vector3 ToScreen(Vector3 light)
    {
        light /= 1 + MathF.Max(light.X, MathF.Max(light.Y, light.Z)) * .18f;
        float brightness = Vector3.Dot(light, new(.3f, .6f, .1f));
        light = Vector3.Lerp(new(brightness), light, 1.08f);
        return new(Convert(light.X), Convert(light.Y), Convert(light.Z));

        static float Convert(float value) => MathF.Pow(Math.Clamp(value, 0, 1), 1 / Gamma);
    }
}
