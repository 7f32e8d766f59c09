namespace Corvane.Farm;

/// <summary>The shaders that draw wild plants as upright sprites.</summary>
/// <remarks>
/// Each vertex contains the corner of the sprite (channel 1), and the plant's district, its land, and whether it moves in the wind (channel 2).
/// Plants that move in the wind count as tall, so they disappear on land that is open or being cleared.
/// </remarks>
static class VegetationShaders
{
    /// <summary>The shader values that describe which farm cells are covered by entities or roads. No plants are drawn there.</summary>
    public static readonly ShaderValueName Cover = "_Cover", CoverPlace = "_CoverPlace";

    const string Common = """
        uniform sampler2D _Cover;
        uniform vec4 _CoverPlace;           // the covered area in the world: xy is its corner, zw its size in cells
        uniform vec4 _ExpansionMask[8];     // x: one bit for each of 15 pieces of land, set if the land isn't closed
        uniform float _LastDistrict;

        bool IsSet(vec4 mask[8], float area)
        {
            int number = int(area + 0.5);
            return (int(mask[number / 15].x + 0.5) >> (number % 15) & 1) != 0;
        }

        bool IsCovered(vec3 place)
        {
            ivec2 cell = ivec2(floor(place.xz - _CoverPlace.xy));
            if (any(lessThan(cell, ivec2(0))) || any(greaterThanEqual(cell, ivec2(_CoverPlace.zw))))
                return false;
            return texelFetch(_Cover, cell, 0).r > 0.5;
        }

        // Returns the scale of a plant. On land that isn't closed any more, tall plants disappear and low ones are smaller.
        float GrownSize(vec3 root, float area, bool isHigh)
        {
            return IsCovered(root) ? 0.0 : area < 0.5 || !IsSet(_ExpansionMask, area) ? 1.0 : isHigh ? 0.0 : 0.8;
        }

        """;

    static readonly Shader Plant = new("Vegetation", $$"""
        #pragma blend alpha
        #pragma cull off
        #pragma light on

        uniform sampler2D _MainTex;
        uniform sampler2D _ColorMask;
        uniform vec4 _ColorMaskPlace;       // the area of the colour mask, as in _CoverPlace
        uniform vec4 _ExpansionColoredMask[8];
        uniform vec4 _LockedColor;
        uniform vec4 _VignetteColor;
        {{Common}}
        void Move(inout Point p)
        {
            vec2 corner = p.uv1.xy;
            vec3 root = vec3(p.position.x, 0.0, p.position.z);
            float area = p.uv2.y, district = p.uv2.x;
            corner *= GrownSize(root, area, p.uv2.z > 0.5);
            vec3 shade = vec3(1.0);
            if (area > 0.5)
                shade = mix(shade, _VignetteColor.rgb, IsSet(_ExpansionColoredMask, area) ? 0.3 : 0.0);
            else if (district < 2000000000.0 && district > _LastDistrict + 0.5)
                shade = _LockedColor.rgb;
            if (_ColorMaskPlace.z > 0.0)
                shade *= textureLod(_ColorMask, (root.xz - _ColorMaskPlace.xy) / _ColorMaskPlace.zw, 0.0).rgb;

            vec3 right = normalize(cross(vec3(0.0, 1.0, 0.0), CameraForward.xyz));
            p.position = root + right * corner.x + vec3(0.0, corner.y, 0.0);
            float gust = sin(dot(root.xz, vec2(0.9, -0.5)) - Time.x * 1.9) + 0.35 * sin(dot(root.xz, vec2(3.1, 4.3)) + Time.x * 4.1);
            p.position.xz += vec2(0.87, -0.49) * (gust * 0.12 * p.uv2.z * corner.y);
            p.normal = vec3(0.0, 1.0, 0.0);
            p.color = vec4(shade, 1.0);
        }

        vec4 Paint(Point p)
        {
            return p.color * texture(_MainTex, p.uv0.xy);
        }
        """);

    // Projects the sprite onto the ground, away from the sun.
    static readonly Shader Shadow = new("Vegetation shadow", $$"""
        #pragma blend multiply
        #pragma depth read
        #pragma cull off

        uniform sampler2D _MainTex;
        {{Common}}
        void Move(inout Point p)
        {
            vec2 corner = p.uv1.xy;
            vec3 root = vec3(p.position.x, 0.0, p.position.z);
            corner *= GrownSize(root, p.uv2.y, p.uv2.z > 0.5);
            vec3 right = normalize(cross(vec3(0.0, 1.0, 0.0), CameraForward.xyz));
            p.position = root + right * corner.x - vec3(ToSun.x, 0.0, ToSun.z) / ToSun.y * corner.y * 0.8;
            p.position.y = 0.02;
        }

        vec4 Paint(Point p)
        {
            return vec4(mix(vec3(1.0), vec3(0.72, 0.75, 0.8), texture(_MainTex, p.uv0.xy).a), 1.0);
        }
        """);

    public static readonly Material PlantMaterial = new(Plant) { Name = "Vegetation" }, ShadowMaterial = new(Shadow) { Name = "Vegetation shadow" };
}
