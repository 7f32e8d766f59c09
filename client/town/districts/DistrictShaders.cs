using Corvane.Story;

namespace Corvane.Town;

/// <summary>The shaders that draw a locked district.</summary>
static class DistrictShaders
{
    /// <summary>Half the thickness of the rope, in world units.</summary>
    const float RopeRadius = .03f;

    /// <summary>The lengths of the flags and their distance from each other, in world units. A flag is a triangle that points down.</summary>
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
    public static readonly Shader Rope = new("District rope", FormattableString.Invariant($$"""
        #pragma light on
        #pragma blend alpha
        #pragma depth read
        #pragma cull off
        #pragma keyword FLAGS

        vec4 Paint(Point p)
        {
            float side = (p.uv0.y * 2.0 - 1.0) * {{CityDistrictArea.BORDER_SIZE}};
            // The shadow of the rope.
            vec4 color = vec4(0.0, 0.0, 0.0, 0.22 * (1.0 - smoothstep({{RopeRadius}}, 0.11, abs(side))));
            float pixel = fwidth(side);
        #ifdef FLAGS
            // The flags hang down on the screen, whatever the direction of the rope.
            float down = -side * sign(dFdy(side));
            // The position along the rope, counted in flags.
            float along = (p.uv0.x - side * dFdy(p.uv0.x) / dFdy(side)) / {{FlagDistance}};
            // The distance to the flag's edge. It is negative outside the flag.
            float halfWidth = {{FlagHalfWidth}} * (1.0 - down / {{FlagLength}});
            float inside = halfWidth - {{FlagDistance}} * abs(fract(along) - 0.5);
            int kind = int(mod(along, 3.0));
            vec3 cloth = kind == 0 ? vec3(0.90, 0.30, 0.25) : kind == 1 ? vec3(1.0, 0.95, 0.82) : vec3(0.98, 0.74, 0.28);
            color = mix(color, vec4(cloth, 1.0), step(0.0, down) * clamp(0.5 + inside / pixel, 0.0, 1.0));
        #endif
            float twist = smoothstep(-0.5, 0.5, sin(p.uv0.x * 60.0 + side * 50.0));
            vec3 rope = mix(vec3(0.74, 0.58, 0.38), vec3(0.93, 0.82, 0.62), twist);
            return mix(color, vec4(rope, 1.0), clamp(0.5 + ({{RopeRadius}} - abs(side)) / pixel, 0.0, 1.0));
        }
        """));
}
