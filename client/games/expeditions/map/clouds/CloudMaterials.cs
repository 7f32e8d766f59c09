/*
 * Builds two shared materials from one piece of shader code, which sways the vertices and computes
 * a daytime colour. Each material adds its own Paint step, which passes that colour through
 * InEvening and sets the opacity. CloudBuilder assigns these same instances to the parts of its
 * clouds, so a change to one shows on all clouds of that thickness.
 */
using Corvane.Story;

namespace Corvane.Games;

/// <summary>The materials of the clouds over a map. They sway a little, and turn darker in the evening.</summary>
static class CloudMaterials
{
    /// <summary>
    /// The weights .42 and .58 add up to 1, so light stays within about 0 to 1. Up to .22 the
    /// colour is pure shadow, and from .66 on the body colour has fully replaced it, while the
    /// highlight already starts at .62.
    /// </summary>
    const string Common = $$"""
        {{EveningLight.ShaderCode}}

        void Move(inout Point p)
        {
            p.position.x += 0.08 * sin(Time.x * 0.85 + dot(p.position.xz, vec2(0.7, 0.45)));
        }

        vec3 GetDayColor(Point p)
        {
            const vec3 shadow = vec3(0.60, 0.63, 0.87), body = vec3(0.86, 0.89, 0.985), highlight = vec3(1.0, 0.985, 0.955);
            // A cloud consists of balls. Each ball is darker on the side that faces away from the sun.
            float ballLight = 0.5 + 0.5 * dot(p.normal, vec3(-0.35, 0.87, -0.35));
            // The model's grey vertex colours contain the light on the cloud as a whole, which is brightest at the top.
            float light = 0.42 * ballLight + 0.58 * p.color.g;
            // Everything close to the ground is darker.
            light *= smoothstep(-1.2, 0.6, p.position.y);
            vec3 color = mix(shadow, body, smoothstep(0.22, 0.66, light));
            return mix(color, highlight, smoothstep(0.62, 1.0, light));
        }

        """;

    /// <summary>
    /// Alpha is always 1, so the land below can't shine through.
    /// </summary>
    public static readonly Material Thick = new(new Shader("Clouds", $$"""
        {{Common}}
        vec4 Paint(Point p) { return vec4(InEvening(GetDayColor(p)), 1.0); }
        """));

    /// <summary>The material of thin clouds, which are paler, and transparent at their edges.</summary>
    public static readonly Material Thin = new(new Shader("ThinClouds", $$"""
        #pragma blend alpha
        #pragma depth read

        {{Common}}
        vec4 Paint(Point p)
        {
            vec3 color = InEvening(mix(GetDayColor(p), vec3(1.0), 0.4));
            // At the edges, the surface is seen from the side.
            float opacity = 0.6 * smoothstep(0.1, 0.9, -dot(p.normal, CameraForward.xyz));
            return vec4(color * opacity, opacity);
        }
        """));
}
