// Draws lines around shapes. The texture contains the shapes, each filled with the colour of its line.
#pragma blend alpha
#pragma depth off
#pragma cull off

uniform sampler2D _MainTex;
uniform float _Width;           // the width of the line in pixels

const int DIRECTIONS = 16;

vec4 Paint(Point p)
{
    vec4 here = texture(_MainTex, p.uv0.xy);
    if (here.a >= 1.0)
        discard;
    vec4 line = vec4(0.0);
    for (int i = 0; i < DIRECTIONS; i++)
    {
        float angle = 6.2831853 * float(i) / float(DIRECTIONS);
        vec2 way = vec2(cos(angle), sin(angle)) * ViewSize.zw * _Width;
        vec4 far = texture(_MainTex, p.uv0.xy + way);
        vec4 near = texture(_MainTex, p.uv0.xy + way * 0.5);
        line = far.a > line.a ? far : line;
        line = near.a > line.a ? near : line;
    }
    return line * (1.0 - here.a);
}
