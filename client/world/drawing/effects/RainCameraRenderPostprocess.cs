/*
 * Hooks into the Effect event of the camera on its object while enabled, and copies each picture
 * through the rain material. The shader blends the untouched picture with a grayer, streaked one
 * by the Timing value. That value lives in the material, so whoever holds the material sets the
 * strength without calling this component.
 */
namespace Corvane.World;

/// <summary>Adds streaks of rain and duller colours to the picture of the camera on the same object.</summary>
public sealed class RainCameraRenderPostprocess(Material rain) : Component
{
    /// <summary>The strength of the rain, from 0 to 1.</summary>
    public static readonly ShaderValueName Timing = "_Timing";

    /// <summary>
    /// Streaks divides the picture into columns of the given size and cells 12.5 times as tall,
    /// because y is scaled by 0.08. Size 14 gives cells 14 by 175 pixels, and step(0.8, drop)
    /// leaves about one in five with a streak.
    /// </summary>
    static readonly Shader Rain = new("Rain", """
        #pragma depth off
        #pragma cull off

        uniform sampler2D _MainTex;
        uniform float _Timing;

        float Random(vec2 cell)
        {
            return fract(sin(dot(cell, vec2(12.99, 78.23))) * 43758.55);
        }

        // Returns thin, slanted streaks. With a larger size, they are fewer and look nearer.
        float Streaks(vec2 pixel, float size, float speed)
        {
            vec2 place = vec2(pixel.x + pixel.y * 0.18, pixel.y) / size;
            float column = floor(place.x);
            place.y = place.y * 0.08 + Time.x * speed + Random(vec2(column, size)) * 17.0;
            float drop = Random(vec2(column, floor(place.y)));
            vec2 inside = vec2(fract(place.x) - 0.5, fract(place.y));
            return step(0.8, drop) * smoothstep(0.14, 0.0, abs(inside.x)) * smoothstep(0.0, 0.1, inside.y) * smoothstep(0.5, 0.1, inside.y);
        }

        vec4 Paint(Point p)
        {
            vec4 color = texture(_MainTex, p.uv0.xy);
            // All sizes are in pixels of a picture that is 900 pixels high.
            vec2 pixel = p.uv0.xy * ViewSize.xy * 900.0 / ViewSize.y;
            float gray = dot(color.rgb, vec3(0.3, 0.59, 0.11));
            vec3 wet = mix(color.rgb, vec3(gray), 0.3) * vec3(0.74, 0.8, 0.9);
            wet += 0.3 * Streaks(pixel, 14.0, 2.6) + 0.18 * Streaks(pixel, 8.0, 2.0);
            return vec4(mix(color.rgb, wet, _Timing), color.a);
        }
        """);

    Camera? _camera;

    /// <summary>Creates the material to pass to the constructor. The caller must dispose it.</summary>
    public static Material CreateMaterial()
    {
        var material = new Material(Rain) { Name = "Rain" };
        // At 0 the shader returns the camera's picture unchanged, so no rain shows until the
        // strength is raised.
        material.Values.Set(Timing, 0);
        return material;
    }

    protected override void OnEnable()
    {
        _camera = Object.Get<Camera>();
        _camera?.Effect += Draw;
    }

    /// <summary>
    /// Uses the camera stored by OnEnable, which may be missing or already destroyed by now.
    /// </summary>
    protected override void OnDisable() => _camera.Alive()?.Effect -= Draw;

    void Draw(RenderTarget source, RenderTarget destination) => App.Graphics.Copy(source, destination, rain);
}
