namespace Corvane.World;

/// <summary>Draws rivers and lakes. A map of the ground determines where there is water and where only the dry bed is visible.</summary>
public static class WaterShaders
{
    /// <summary>The largest distance to the shore that a map can store, in cells. Must match RiverPainter and ExpeditionPlants, which draw the maps.</summary>
    public const float Reach = 3;

    /// <summary>Returns how far a position is from the water, in cells, according to the map of the ground. Negative in the water.</summary>
    public static float GetShoreDistance(TextureBuffer map, Vector3 position) => (.5f - map.At(position.ToVector2()).R) * 2 * Reach;

    /// <summary>The shader for rivers and lakes. The texture coordinates of a <see cref="WaterRiverArea"/> contain the direction of the current.</summary>
    /// <remarks>Depending on the player's settings, the engine defines MIDDLE_DETAIL, or also HIGH_DETAIL.</remarks>
    public static readonly Shader River = new("River", FormattableString.Invariant($$"""
        #pragma light on

        uniform sampler2D _Control;     // red: the distance to the shore; green: the distance to the edge of the nearest puddle
        uniform vec4 _BaseCoef;         // the area of the world that the map covers: first corner and size
        uniform sampler2D _WaterReflect;
        uniform vec4 _TapPosition;      // xyz: the point that was last pressed; w: the time of the press

        const vec3 SAND = vec3(0.76, 0.63, 0.47), MUD = vec3(0.6, 0.475, 0.34), PUDDLE = vec3(0.38, 0.78, 0.86);
        const vec3 SHALLOW = vec3(0.47, 0.85, 0.86), DEEP = vec3(0.29, 0.73, 0.87);
        const vec3 FOAM = vec3(0.9, 0.98, 0.98), RING = vec3(0.95, 1.0, 1.0), GLINT = vec3(0.62, 0.92, 0.97), PATCH = vec3(0.4, 0.82, 0.93);

        // The current: how far the spots of light drift, how often per second they start again, and how many there are for each cell.
        const float DRIFT = 2.6, DRIFT_RATE = 0.16, SPOTS = 0.62;

        // The time for which the rings around a pressed point are visible, in seconds.
        const float RING_TIME = 1.4;

        float Random(vec2 cell)
        {
            return fract(sin(dot(cell, vec2(12.99, 78.23))) * 43758.55);
        }

        float Noise(vec2 place)
        {
            vec2 cell = floor(place), inside = smoothstep(0.0, 1.0, place - cell);
            vec2 low = vec2(Random(cell), Random(cell + vec2(1.0, 0.0)));
            vec2 high = vec2(Random(cell + vec2(0.0, 1.0)), Random(cell + vec2(1.0, 1.0)));
            vec2 sides = mix(low, high, inside.y);
            return mix(sides.x, sides.y, inside.x);
        }

        // Returns the distances to the shore and to the edge of the nearest puddle, in cells. They are positive in the water.
        vec2 Shores(vec2 place)
        {
            vec2 distances = (texture(_Control, (place - _BaseCoef.xy) / _BaseCoef.zw).rg - 0.5) * {{2 * Reach:0.0}};
            // The river is drawn a little wider than in the map.
            return distances + vec2(0.12, 0.0);
        }

        // Returns the colour of the river's bed where it is dry.
        vec3 Bed(vec2 place, float shore)
        {
            // The mud is darker near the water, where it is wet.
            vec3 sand = mix(MUD, SAND, smoothstep(0.42, 0.5, -shore));
        #ifdef MIDDLE_DETAIL
            sand *= 1.0 - 0.07 * smoothstep(0.56, 0.6, Noise(place * 1.3));
        #endif
            return sand;
        }

        // Returns light spots that drift with the current. Two layers alternate, since the drift distorts each of them over time.
        float Current(vec2 place, vec2 way)
        {
            float time = Time.x * DRIFT_RATE;
            vec2 first = place - way * DRIFT * (fract(time) - 0.5), second = place - way * DRIFT * (fract(time + 0.5) - 0.5);
            float change = abs(2.0 * fract(time) - 1.0);
            return mix(Noise(first * SPOTS), Noise(second * SPOTS + 7.3), change);
        }

        // Returns two rings that spread from the point where the water was pressed.
        float Rings(vec2 place)
        {
            float age = Time.x - _TapPosition.w, away = distance(place, _TapPosition.xz);
            if (age < 0.0 || age > RING_TIME)
                return 0.0;
            vec2 ring = 1.0 - smoothstep(0.0, 0.07, abs(away - vec2(0.1, -0.18) - age * 0.9));
            return max(ring.x, 0.6 * ring.y) * (1.0 - age / RING_TIME);
        }

        // Adds bright spots where the camera is near, and broad patches of a lighter colour everywhere.
        vec3 AddCurrent(vec3 water, vec2 place, vec2 way, float shore, float near)
        {
            float drift = Current(place, way);
            water = mix(water, GLINT, 0.3 * near * smoothstep(0.6, 0.68, drift) * smoothstep(0.3, 1.2, shore));
            return mix(water, PATCH, 0.5 * smoothstep(0.35, 0.6, drift));
        }

        vec3 AddReflection(vec3 water, vec2 place, vec2 mirror)
        {
            vec2 wave = vec2(sin(place.y * 5.0 + Time.x * 1.7), sin(place.x * 4.0 - Time.x * 1.3));
            vec4 mirrored = texture(_WaterReflect, mirror + 0.0016 * wave);
            // If reflections are disabled, the texture is white.
            bool isEnabled = min(mirrored.r, min(mirrored.g, mirrored.b)) < 0.99;
            return mix(water, mirrored.rgb, isEnabled ? 0.32 * mirrored.a : 0.0);
        }

        // Adds foam, which moves up and down the shore.
        vec3 AddFoam(vec3 water, vec2 place, float shore)
        {
            float swell = 0.1 * sin(Time.x * 1.3 + place.y * 0.8) + 0.06 * sin(Time.x * 0.9 - place.y * 2.3);
            return mix(water, FOAM, 0.85 * (1.0 - smoothstep(0.2, 0.29, shore + swell)));
        }

        vec4 Paint(Point p)
        {
            vec2 place = p.position.xz, shores = Shores(place);
            float shore = shores.x, puddle = shores.y;
            // The water gets darker towards the middle of the river.
            vec3 water = mix(SHALLOW, DEEP, smoothstep(0.1, 2.2, shore));
        #ifdef MIDDLE_DETAIL
            // From far away, the spots of light would flicker, so they are left out.
            float near = 1.0 - smoothstep(0.05, 0.14, fwidth(place.x) + fwidth(place.y));
            water = AddCurrent(water, place, p.uv0.zw, shore, near);
        #endif
        #ifdef HIGH_DETAIL
            vec2 mirror = vec2(gl_FragCoord.x * ViewSize.z, 1.0 - gl_FragCoord.y * ViewSize.w);
            water = AddReflection(water, place, mirror);
        #endif
            water = AddFoam(water, place, shore);
            water = mix(water, RING, 0.75 * Rings(place));

            // Smooths the edges of the river and the puddles over about one pixel.
            float edge = max(fwidth(shore), 0.02);
            // The mud around a puddle is half as wide as beside the river.
            vec3 bed = mix(Bed(place, max(shore, puddle * 2.0)), PUDDLE, smoothstep(-edge, edge, puddle));
            return vec4(mix(bed, water, smoothstep(-edge, edge, shore)), 1.0);
        }
        """));
}
