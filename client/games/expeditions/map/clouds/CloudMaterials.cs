using Corvane.Story;

namespace Corvane.Games;

/// <summary>The materials of the clouds over a map. They sway a little, and turn darker in the evening.</summary>
static class CloudMaterials
{
    public static readonly Material Thick = new(CreateShader("Clouds", look: "", cover: "1.0", white: 0));

    /// <summary>The material of thin clouds, which are paler, and transparent at their edges.</summary>
    public static readonly Material Thin = new(CreateShader(
        "ThinClouds",
        look: "#pragma blend alpha\n#pragma depth read",
        cover: "0.6 * smoothstep(0.1, 0.9, -dot(p.normal, CameraForward.xyz))",
        white: .4f));

    /// <param name="look">The pragmas that determine how the shader draws.</param>
    /// <param name="cover">The expression for the opacity of a point.</param>
    /// <param name="white">How much white is mixed into the colour, from 0 to 1.</param>
    static Shader CreateShader(string name, string look, string cover, float white) => new(name, FormattableString.Invariant($$"""
        {{look}}

        {{EveningLight.ShaderCode}}

        void Move(inout Point p)
        {
            p.position.x += 0.08 * sin(Time.x * 0.85 + dot(p.position.xz, vec2(0.7, 0.45)));
        }

        vec4 Paint(Point p)
        {
            // The cloud as a whole is lit from above. Each of its balls is darker on the side that faces away from the sun.
            float own = 0.5 + 0.5 * dot(p.normal, vec3(-0.35, 0.87, -0.35));
            float light = (0.42 * own + 0.58 * p.color.g) * smoothstep(-1.2, 0.6, p.position.y);
            vec3 color = mix(vec3(0.60, 0.63, 0.87), vec3(0.86, 0.89, 0.985), smoothstep(0.22, 0.66, light));
            color = mix(color, vec3(1.0, 0.985, 0.955), smoothstep(0.62, 1.0, light));
            color = InEvening(mix(color, vec3(1.0), {{white}}));
            float cover = {{cover}};
            return vec4(color * cover, cover);
        }
        """));
}
