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

    /// <summary>Rays towards different points of the sun. In pictures of people, the sun is larger, so that shadows have softer edges.</summary>
    readonly EightRays[] _sun = style == LightStyle.Figure ? WideSun : NarrowSun;

    /// <summary>Returns the lit colour of a point.</summary>
    /// <param name="color">The colour of the surface, as it is stored in the model.</param>
    public Vector3 Shine(Vector3 color, Vector3 normal, Vector3 at)
    {
        if (style == LightStyle.Plain)
        {
            float brightness = .86f + .22f * Vector3.Dot(normal, Sun);
            return Vector3.Clamp(color * brightness, default, Vector3.One);
        }
        float sun = GetSunlight(normal, at);
        // The more a surface faces upwards, the more light comes from the sky, and the less from the ground.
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
        // With this addition, surfaces that are turned away from the sun by up to 3° still get a little light.
        const float addition = .05f;
        float light = SmoothStep(Math.Clamp(Vector3.Dot(normal, Sun) + addition, 0, 1));
        // The rays start a little above the surface, so that it doesn't shade itself.
        return light > 0 ? light * GetVisibleSun(at + normal * .02f) : light;
    }

    /// <summary>Returns a value between 0 and 1 that changes slowly near both ends, and faster in the middle.</summary>
    static float SmoothStep(float value) => value * (value * (3 - 2 * value));

    /// <summary>Returns the share of the sun that is visible from a point, from 0 to 1.</summary>
    float GetVisibleSun(Vector3 at)
    {
        var farthest = Vector256.Create(20f);
        float visible = 0;
        foreach (var rays in _sun)
        {
            // The distance of a ray stays unchanged if nothing is in its way.
            var distances = farthest;
            _tree.Hit(at, rays, ref distances);
            var isFree = Vector256.Equals(distances, farthest);
            visible += Vector256.Sum(Vector256.ConditionalSelect(isFree, Vector256<float>.One, default));
        }
        return visible / (8 * _sun.Length);
    }

    /// <summary>Lights skin and cloth. The edge of a shadow is warmer there, and the sky brightens the edges that face away from the sun.</summary>
    /// <param name="sun">How much sunlight reaches the point, from 0 to 1.</param>
    Vector3 LightFigure(Vector3 surface, Vector3 surroundings, Vector3 normal, float sun)
    {
        // Weak sunlight, as at the edge of a shadow, contains less green and even less blue.
        var sunColor = new Vector3(1.16f, MathF.Pow(sun + .001f, .12f), .8f * MathF.Pow(sun + .001f, .2f));
        var light = surface * (surroundings * .84f + sunColor * sun);

        // The second light comes from the upper right. It is visible only near the outline of the figure, where surfaces are seen from the side.
        Vector3 secondLight = new(.75f, .5f, .1f), bluish = new(.95f, .97f, 1.05f);
        const float strength = 1.5f;
        float nearOutline = MathF.Pow(1 - MathF.Abs(Vector3.Dot(normal, forward)), 2.6f), facing = Math.Clamp(Vector3.Dot(normal, secondLight), 0, 1);
        return light + (surface * .6f + new Vector3(.12f)) * bluish * (nearOutline * facing) * strength;
    }

    /// <summary>Converts an amount of light to a colour of the screen. Bright light is dimmed, and colours become slightly stronger.</summary>
    static Vector3 ToScreen(Vector3 light)
    {
        const float dimming = .18f, saturation = 1.08f;
        light /= 1 + MathF.Max(light.X, MathF.Max(light.Y, light.Z)) * dimming;
        float brightness = Vector3.Dot(light, new(.3f, .6f, .1f));
        light = Vector3.Lerp(new(brightness), light, saturation);
        return new(Convert(light.X), Convert(light.Y), Convert(light.Z));

        static float Convert(float value) => MathF.Pow(Math.Clamp(value, 0, 1), 1 / Gamma);
    }
}
