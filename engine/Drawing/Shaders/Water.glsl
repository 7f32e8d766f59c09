// Draws flat water with the colours of its vertices. The first texture coordinate is the distance to the shore.
#pragma light on
#pragma keyword FOAM

float Random(vec2 cell)
{
    return fract(sin(dot(cell, vec2(12.99, 78.23))) * 43758.55);
}

// Returns the brightness of short ripples that appear and disappear.
float Ripples(vec2 place)
{
    vec2 field = place * vec2(0.3, 1.1);
    vec2 cell = floor(field), inside = fract(field) - 0.5;
    float chance = Random(cell);
    float life = sin(3.14159 * fract(Time.x * 0.2 + chance * 7.0));
    float along = inside.x / max(0.26 * life, 0.001);
    float shape = step(abs(inside.y), 0.045 * (1.0 - along * along));
    return shape * step(0.8, chance) * life;
}

#ifdef HIGH_DETAIL
float Noise(vec2 place)
{
    vec2 cell = floor(place), inside = smoothstep(0.0, 1.0, place - cell);
    vec2 low = vec2(Random(cell), Random(cell + vec2(1.0, 0.0)));
    vec2 high = vec2(Random(cell + vec2(0.0, 1.0)), Random(cell + vec2(1.0, 1.0)));
    vec2 sides = mix(low, high, inside.y);
    return mix(sides.x, sides.y, inside.x);
}

// Returns the brightness of drifting clouds that are reflected in the water, distorted by waves.
float Sky(vec2 place)
{
    vec2 waves = 0.25 * sin(place.yx * 2.3 + vec2(0.7, 1.1) * Time.x);
    vec2 drift = (place + waves) * vec2(0.16, 0.42) + Time.x * vec2(0.05, 0.02);
    return smoothstep(0.45, 0.85, 0.65 * Noise(drift) + 0.35 * Noise(drift * 2.7));
}
#endif

vec4 Paint(Point p)
{
    vec3 color = p.color.rgb;
#ifdef HIGH_DETAIL
    color = mix(color, vec3(0.78, 0.95, 1.0), 0.5 * Sky(p.position.xz));
#endif
#ifdef MIDDLE_DETAIL
    color = mix(color, vec3(1.0), 0.75 * Ripples(p.position.xz));
#endif
#ifdef FOAM
    float swell = 0.1 * sin(Time.x * 1.3 + p.position.z * 0.8) + 0.06 * sin(Time.x * 0.9 - p.position.z * 2.3);
    color = mix(color, vec3(0.9, 0.98, 0.98), 0.85 * (1.0 - smoothstep(0.22, 0.3, p.uv0.x + swell)));
#endif
    return vec4(color, 1.0);
}
