// Darkens the ground below a thing: full in the middle, nothing at the edge.
#pragma blend multiply

vec4 Paint(Point p)
{
    vec2 side = abs(p.uv0.xy * 2.0 - 1.0);
    // Between a circle and a square, as most things are.
    float edge = pow(dot(side * side * side, vec2(1.0)), 1.0 / 3.0);
    float shade = 1.0 - smoothstep(0.35, 1.0, edge);
    return p.color * shade;
}
