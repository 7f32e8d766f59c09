// The second half of a blur. Each pass draws the picture at twice its size.
#pragma depth off
#pragma cull off

#define KEEPS_ALPHA

uniform sampler2D _MainTex;

vec4 Paint(Point p)
{
    vec2 step = ViewSize.zw;
    vec4 sum = texture(_MainTex, p.uv0.xy + vec2(step.x * 2.0, 0.0)) + texture(_MainTex, p.uv0.xy - vec2(step.x * 2.0, 0.0));
    sum += texture(_MainTex, p.uv0.xy + vec2(0.0, step.y * 2.0)) + texture(_MainTex, p.uv0.xy - vec2(0.0, step.y * 2.0));
    sum += 2.0 * (texture(_MainTex, p.uv0.xy + step) + texture(_MainTex, p.uv0.xy - step));
    sum += 2.0 * (texture(_MainTex, p.uv0.xy + vec2(step.x, -step.y)) + texture(_MainTex, p.uv0.xy - vec2(step.x, -step.y)));
    return sum / 12.0;
}
