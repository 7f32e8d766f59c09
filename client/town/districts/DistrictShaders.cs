using Corvane.Story;

namespace Corvane.Town;

/// <summary>The shaders that draw a locked district.</summary>
static class DistrictShaders
{
    /// <summary>The translucent cover of the ground, in the colour of the renderer.</summary>
    public static readonly Shader Veil = new("Closed district", $$"""
        #pragma blend alpha
        #pragma depth read
        #pragma cull off

        {{EveningLight.ShaderCode}}

        vec4 Paint(Point p)
        {
            // The opacity is 0.3. Like all colours in shaders, this one is multiplied by it.
            return vec4(InEvening(p.color.rgb), 1.0) * 0.3;
        }
        """);

    /// <summary>The rope along the border, with its shadow. With the keyword <c>FLAGS</c>, flags hang from it.</summary>
    /// <remarks>In <c>uv0</c>, <c>x</c> is the distance from the previous corner in world units, and <c>y</c> goes across the mesh from 0 to 1.</remarks>
    public static readonly Shader Rope = new("District rope", FormattableString.Invariant($$"""
        #pragma light on
        #pragma blend alpha
        #pragma depth read
        #pragma cull off
        #pragma keyword FLAGS

        // Half the thickness of the mesh, of the rope, and of the rope with its shadow, in world units.
        const float MESH_RADIUS = {{CityDistrictArea.BORDER_SIZE:0.0###}}, ROPE_RADIUS = 0.03, SHADOW_RADIUS = 0.11;
        const float SHADOW_OPACITY = 0.22;

        // The size of the flags and their distance from each other, in world units. A flag is a triangle that points down.
        const float FLAG_HALF_WIDTH = 0.11, FLAG_LENGTH = 0.2, FLAG_DISTANCE = 0.42;

        const vec3 RED = vec3(0.90, 0.30, 0.25), CREAM = vec3(1.0, 0.95, 0.82), YELLOW = vec3(0.98, 0.74, 0.28);
        const vec3 DARK_ROPE = vec3(0.74, 0.58, 0.38), LIGHT_ROPE = vec3(0.93, 0.82, 0.62);

        vec4 Paint(Point p)
        {
            // The distance from the rope, which is negative on one side of it.
            float side = (p.uv0.y * 2.0 - 1.0) * MESH_RADIUS;
            float shadow = SHADOW_OPACITY * (1.0 - smoothstep(ROPE_RADIUS, SHADOW_RADIUS, abs(side)));
            vec4 color = vec4(0.0, 0.0, 0.0, shadow);
            float pixel = fwidth(side);
        #ifdef FLAGS
            // The flags hang down on the screen, whatever the direction of the rope. So dFdy, the change from one pixel to the next one above it,
            // tells on which side of the rope this pixel is, and which point of the rope is vertically above it. The change of the distance is never 0,
            // because no border runs straight up the screen.
            float down = -side * sign(dFdy(side));
            float ropeAbove = p.uv0.x - side * dFdy(p.uv0.x) / dFdy(side);
            float flags = ropeAbove / FLAG_DISTANCE;
            // The distance to the flag's edge. It is negative outside the flag.
            float halfWidth = FLAG_HALF_WIDTH * (1.0 - down / FLAG_LENGTH);
            float inside = halfWidth - FLAG_DISTANCE * abs(fract(flags) - 0.5);
            int kind = int(mod(flags, 3.0));
            vec3 cloth = kind == 0 ? RED : kind == 1 ? CREAM : YELLOW;
            color = mix(color, vec4(cloth, 1.0), step(0.0, down) * clamp(0.5 + inside / pixel, 0.0, 1.0));
        #endif
            // The rope is twisted, which gives it diagonal stripes.
            float twist = smoothstep(-0.5, 0.5, sin(p.uv0.x * 60.0 + side * 50.0));
            vec3 rope = mix(DARK_ROPE, LIGHT_ROPE, twist);
            return mix(color, vec4(rope, 1.0), clamp(0.5 + (ROPE_RADIUS - abs(side)) / pixel, 0.0, 1.0));
        }
        """));
}
