// Darkens the ground below an object, most in the middle and not at all at the edge.
#pragma blend multiply

vec4 Paint(Point p)
{
    vec2 side = abs(p.uv0.xy * 2.0 - 1.0);
    // The shape lies between a circle and a square, like the outline of most objects.
    float edge = pow(dot(side * side * side, vec2(1.0)), 1.0 / 3.0);
    float shade = 1.0 - smoothstep(0.35, 1.0, edge);
    return p.color * shade;
}
