using Corvane.Story;

namespace Corvane.Town;

/// <summary>The shaders that draw a locked district.</summary>
static class DistrictShaders
{
    // The following lengths are in world units. None may be a whole number: the shader would contain it without a decimal point, as an integer.

    /// <summary>Half the thickness of the rope, and of the rope with its shadow.</summary>
    const float RopeRadius = .03f, ShadowRadius = .11f;

    /// <summary>The lengths of the flags and their distance from each other. A flag is a triangle that points down.</summary>
    const float FlagHalfWidth = .11f, FlagLength = .2f, FlagDistance = .42f;

    /// <summary>The translucent cover of the ground.</summary>
    public static readonly Shader Veil = new("Closed district", $$"""
        #pragma blend alpha
        #pragma depth read
        #pragma cull off

        {{EveningLight.ShaderCode}}

        vec4 Paint(Point p)
        {
            return vec4(InEvening(p.color.rgb), 1.0) * 0.3;
        }
        """);

    /// <summary>The rope along the border. With the keyword <c>FLAGS</c>, flags hang from it.</summary>
    /// <remarks>In <c>uv0</c>, <c>x</c> is the distance from the start of the rope in world units, and <c>y</c> goes across the mesh from 0 to 1.</remarks>
    public static readonly Shader Rope = new("District rope", FormattableString.Invariant($$"""
        #pragma light on
        #pragma blend alpha
        #pragma depth read
        #pragma cull off
        #pragma keyword FLAGS

        vec4 Paint(Point p)
        {
            // The distance from the rope, which is negative on one side of it.
            float side = (p.uv0.y * 2.0 - 1.0) * {{CityDistrictArea.BORDER_SIZE}};
            float shadow = 0.22 * (1.0 - smoothstep({{RopeRadius}}, {{ShadowRadius}}, abs(side)));
            vec4 color = vec4(0.0, 0.0, 0.0, shadow);
            float pixel = fwidth(side);
        #ifdef FLAGS
            // The flags hang down on the screen, whatever the direction of the rope. So dFdy, the change from one pixel to the next one above it,
            // tells on which side of the rope this pixel is, and which point of the rope is vertically above it.
            float down = -side * sign(dFdy(side));
            float ropeAbove = p.uv0.x - side * dFdy(p.uv0.x) / dFdy(side);
            float flags = ropeAbove / {{FlagDistance}};
            // The distance to the flag's edge. It is negative outside the flag.
            float halfWidth = {{FlagHalfWidth}} * (1.0 - down / {{FlagLength}});
            float inside = halfWidth - {{FlagDistance}} * abs(fract(flags) - 0.5);
            int kind = int(mod(flags, 3.0));
            vec3 cloth = kind == 0 ? vec3(0.90, 0.30, 0.25) : kind == 1 ? vec3(1.0, 0.95, 0.82) : vec3(0.98, 0.74, 0.28);
            color = mix(color, vec4(cloth, 1.0), step(0.0, down) * clamp(0.5 + inside / pixel, 0.0, 1.0));
        #endif
            float twist = smoothstep(-0.5, 0.5, sin(p.uv0.x * 60.0 + side * 50.0));
            vec3 rope = mix(vec3(0.74, 0.58, 0.38), vec3(0.93, 0.82, 0.62), twist);
            return mix(color, vec4(rope, 1.0), clamp(0.5 + ({{RopeRadius}} - abs(side)) / pixel, 0.0, 1.0));
        }
        """));
}
