// The first half of a blur. Each pass draws the picture at half its size.
#pragma depth off
#pragma cull off

#define KEEPS_ALPHA

uniform sampler2D _MainTex;

vec4 Paint(Point p)
{
    vec2 step = ViewSize.zw * 0.5;
    vec4 sum = texture(_MainTex, p.uv0.xy) * 4.0;
    sum += texture(_MainTex, p.uv0.xy + step) + texture(_MainTex, p.uv0.xy - step);
    sum += texture(_MainTex, p.uv0.xy + vec2(step.x, -step.y)) + texture(_MainTex, p.uv0.xy - vec2(step.x, -step.y));
    return sum / 8.0;
}
