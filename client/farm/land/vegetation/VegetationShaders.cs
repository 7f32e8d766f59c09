namespace Corvane.Farm;

/// <summary>The shaders that draw wild plants as upright sprites, and their shadows.</summary>
/// <remarks>
/// <see cref="SpriteMeshBuilder"/> stores in each vertex the corner of the sprite (channel 1), and the plant's district, its land, and whether it moves in the
/// wind (channel 2). Plants that move in the wind count as tall, so they disappear on land that is open or being cleared.
/// </remarks>
static class VegetationShaders
{
    /// <summary>The shader values that describe which farm cells are covered by entities or roads. No plants are drawn there.</summary>
    public static readonly ShaderValueName Cover = "_Cover", CoverPlace = "_CoverPlace";

    static readonly string Common = $$"""
        uniform sampler2D _Cover;
        uniform vec4 _CoverPlace;           // the covered area in the world: xy is its corner, zw its size in cells
        uniform vec4 _ExpansionMask[8];     // x: the bits of ExpansionMasks, set for land that isn't closed

        bool IsSet(vec4 mask[8], float land)
        {
            int bit = int(land + 0.5);
            return (int(mask[bit / {{ExpansionMasks.Bits}}].x + 0.5) >> (bit % {{ExpansionMasks.Bits}}) & 1) != 0;
        }

        bool IsCovered(vec3 root)
        {
            ivec2 cell = ivec2(floor(root.xz - _CoverPlace.xy));
            if (any(lessThan(cell, ivec2(0))) || any(greaterThanEqual(cell, ivec2(_CoverPlace.zw))))
                return false;
            return texelFetch(_Cover, cell, 0).r > 0.5;
        }

        // Returns the corner of a plant's sprite, relative to its root. On land that isn't closed any more, tall plants disappear and low ones are smaller.
        vec2 GetCorner(Point p, vec3 root)
        {
            float land = p.uv2.y;
            bool isTall = p.uv2.z > 0.5, isCleared = land > 0.5 && IsSet(_ExpansionMask, land);
            return p.uv1.xy * (IsCovered(root) ? 0.0 : !isCleared ? 1.0 : isTall ? 0.0 : 0.8);
        }

        // Moves a point on the ground to the right, as seen on the screen.
        vec3 MoveRight(vec3 root, float distance) { return root + normalize(cross(vec3(0.0, 1.0, 0.0), CameraForward.xyz)) * distance; }

        """;

    static readonly Shader Plant = new("Vegetation", $$"""
        #pragma blend alpha
        #pragma cull off
        #pragma light on

        // TerrainSprites gives a higher district than this to plants that locked districts don't darken.
        const float HIGHEST_DISTRICT = 2000000000.0;

        uniform sampler2D _MainTex;
        uniform sampler2D _ColorMask;
        uniform vec4 _ColorMaskPlace;       // the area of the colour mask, as in _CoverPlace
        uniform vec4 _ExpansionColoredMask[8];
        uniform vec4 _LockedColor;
        uniform vec4 _VignetteColor;
        uniform float _LastDistrict;
        {{Common}}
        // Returns the colour that tints a plant. It is darker on closed land and in locked districts.
        vec3 GetTint(vec3 root, float district, float land)
        {
            vec3 tint = vec3(1.0);
            if (land > 0.5)
                tint = mix(tint, _VignetteColor.rgb, IsSet(_ExpansionColoredMask, land) ? 0.3 : 0.0);
            else if (district < HIGHEST_DISTRICT && district > _LastDistrict + 0.5)
                tint = _LockedColor.rgb;
            if (_ColorMaskPlace.z > 0.0)
                tint *= textureLod(_ColorMask, (root.xz - _ColorMaskPlace.xy) / _ColorMaskPlace.zw, 0.0).rgb;
            return tint;
        }

        void Move(inout Point p)
        {
            vec3 root = vec3(p.position.x, 0.0, p.position.z);
            vec2 corner = GetCorner(p, root);
            p.position = MoveRight(root, corner.x) + vec3(0.0, corner.y, 0.0);
            // The wind: long waves that cross the land, and short ones that make neighbouring plants differ.
            float gust = sin(dot(root.xz, vec2(0.9, -0.5)) - Time.x * 1.9) + 0.35 * sin(dot(root.xz, vec2(3.1, 4.3)) + Time.x * 4.1);
            p.position.xz += vec2(0.87, -0.49) * (gust * 0.12 * p.uv2.z * corner.y);
            p.normal = vec3(0.0, 1.0, 0.0);
            p.color = vec4(GetTint(root, p.uv2.x, p.uv2.y), 1.0);
        }

        vec4 Paint(Point p) { return p.color * texture(_MainTex, p.uv0.xy); }
        """);

    static readonly Shader Shadow = new("Vegetation shadow", $$"""
        #pragma blend multiply
        #pragma depth read
        #pragma cull off

        uniform sampler2D _MainTex;
        {{Common}}
        // Projects the sprite onto the ground, away from the sun.
        void Move(inout Point p)
        {
            vec3 root = vec3(p.position.x, 0.0, p.position.z);
            vec2 corner = GetCorner(p, root);
            p.position = MoveRight(root, corner.x) - vec3(ToSun.x, 0.0, ToSun.z) / ToSun.y * corner.y * 0.8;
            p.position.y = 0.02;
        }

        vec4 Paint(Point p) { return vec4(mix(vec3(1.0), vec3(0.72, 0.75, 0.8), texture(_MainTex, p.uv0.xy).a), 1.0); }
        """);

    public static readonly Material PlantMaterial = new(Plant) { Name = "Vegetation" }, ShadowMaterial = new(Shadow) { Name = "Vegetation shadow" };
}
