/*
 * Turns each plant's vertices into an upright sprite that faces the camera, and into a flat shadow
 * on the ground. The vertices give only the root in their position, so each shader's Move function
 * builds the shape from the corner in uv1, and Paint then colours it. Both shaders include the
 * same Common text, so a plant that is hidden or shrunk has a shadow that is hidden or shrunk with
 * it.
 */
namespace Corvane.Farm;

/// <summary>The shaders that draw wild plants as upright sprites, and their shadows.</summary>
/// <remarks>
/// <see cref="SpriteMeshBuilder"/> stores in each vertex the corner of the sprite (uv1.xy), and three facts about the plant: its district in the town (uv2.x),
/// its land on the farm (uv2.y, 0 outside all land), and whether it is tall (uv2.z is 1). Only tall plants move in the wind.
/// </remarks>
static class VegetationShaders
{
    /// <summary>The shader values that describe which farm cells are covered by entities or roads. No plants are drawn there.</summary>
    public static readonly ShaderValueName Cover = "_Cover", CoverPlace = "_CoverPlace";

    /// <summary>
    /// GetCorner collapses a sprite only if its vertices agree on root, land and height class.
    /// IsSet finds a land's bit by division and remainder: with 16 bits per entry, land 35 would be
    /// bit 3 of entry 2. Adding 0.5 before the cast rounds floats that are slightly too small.
    /// IsCovered needs floor, because a cast would turn -0.5 into cell 0 instead of a cell outside
    /// the area.
    /// </summary>
    static readonly string Common = $$"""
        uniform sampler2D _Cover;
        uniform vec4 _CoverPlace;           // the covered area in the world: xy is its corner, zw its size in cells
        uniform vec4 _ExpansionMask[8];     // x: the bits of ExpansionMasks, set for land that is open or being cleared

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

        // Returns the corner of a plant's sprite, relative to its root. If all corners are at the root, the plant is invisible.
        vec2 GetCorner(Point p, vec3 root)
        {
            float land = p.uv2.y;
            bool isTall = p.uv2.z > 0.5, isCleared = land > 0.5 && IsSet(_ExpansionMask, land);
            if (IsCovered(root) || isCleared && isTall)
                return vec2(0.0);
            // Low plants stay on cleared land, but they are smaller there.
            return isCleared ? p.uv1.xy * 0.8 : p.uv1.xy;
        }

        // Moves a point on the ground to the right, as seen on the screen.
        vec3 MoveRight(vec3 root, float distance) { return root + normalize(cross(vec3(0.0, 1.0, 0.0), CameraForward.xyz)) * distance; }

        """;

    /// <summary>
    /// Land takes precedence over the district in GetTint: a plant on any land never gets the
    /// locked colour. A colour mask with zero width is skipped, which also avoids a division by
    /// zero. The sway grows with corner.y, so the root stays in place: a corner 2 units high moves
    /// by at most about 1.35 * 0.12 * 2 = 0.32 units. The upward normal lights the sprite like flat
    /// ground.
    /// </summary>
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
        uniform float _LastDistrict;
        {{Common}}
        // Returns the colour that tints a plant. It is darker on closed land and in locked districts.
        vec3 GetTint(vec3 root, float district, float land)
        {
            vec3 tint = vec3(1.0);
            if (land > 0.5)
                tint = mix(tint, _VignetteColor.rgb, IsSet(_ExpansionColoredMask, land) ? 0.3 : 0.0);
            // TerrainSprites gives a higher district than this limit to plants that locked districts don't darken.
            else if (district > _LastDistrict + 0.5 && district < 2000000000.0)
                tint = _LockedColor.rgb;
            if (_ColorMaskPlace.z > 0.0)
                tint *= textureLod(_ColorMask, (root.xz - _ColorMaskPlace.xy) / _ColorMaskPlace.zw, 0.0).rgb;
            return tint;
        }

        void Move(inout Point p)
        {
            vec3 root = vec3(p.position.x, 0.0, p.position.z);
            vec2 corner = GetCorner(p, root);
            float district = p.uv2.x, land = p.uv2.y, isTall = p.uv2.z;
            p.position = MoveRight(root, corner.x) + vec3(0.0, corner.y, 0.0);
            // The wind moves tall plants. Long waves cross the land, and short ones make neighbouring plants differ.
            float longWave = sin(dot(root.xz, vec2(0.9, -0.5)) - Time.x * 1.9);
            float shortWave = sin(dot(root.xz, vec2(3.1, 4.3)) + Time.x * 4.1);
            p.position.xz += vec2(0.87, -0.49) * ((longWave + 0.35 * shortWave) * 0.12 * isTall * corner.y);
            p.normal = vec3(0.0, 1.0, 0.0);
            p.color = vec4(GetTint(root, district, land), 1.0);
        }

        vec4 Paint(Point p) { return p.color * texture(_MainTex, p.uv0.xy); }
        """);

    /// <summary>
    /// The sun must be above the horizon, because the offset is divided by ToSun.y. With ToSun
    /// (0.6, 0.8, 0), a corner 2 units high lands 0.75 * 2 * 0.8 = 1.2 units from the root. The
    /// height of 0.02 keeps the shadow just above the ground at 0. Transparent texels give white,
    /// which leaves the ground unchanged when multiplied.
    /// </summary>
    static readonly Shader Shadow = new("Vegetation shadow", $$"""
        #pragma blend multiply
        #pragma depth read
        #pragma cull off

        uniform sampler2D _MainTex;
        {{Common}}
        // Projects the sprite onto the ground, away from the sun. The shadow is a little shorter than a real one.
        void Move(inout Point p)
        {
            vec3 root = vec3(p.position.x, 0.0, p.position.z);
            vec2 corner = GetCorner(p, root);
            p.position = MoveRight(root, corner.x) - vec3(ToSun.x, 0.0, ToSun.z) / ToSun.y * corner.y * 0.8;
            p.position.y = 0.02;
        }

        vec4 Paint(Point p) { return vec4(mix(vec3(1.0), vec3(0.72, 0.75, 0.8), texture(_MainTex, p.uv0.xy).a), 1.0); }
        """);

    /// <summary>
    /// Must stay below the shaders, and they below Common: static fields are initialised in the
    /// order of the text, so an earlier use would read null.
    /// </summary>
    public static readonly Material PlantMaterial = new(Plant) { Name = "Vegetation" }, ShadowMaterial = new(Shadow) { Name = "Vegetation shadow" };
}
