// Draws flat pictures, text and effects, without light.
#pragma blend alpha
#pragma cull off

uniform sampler2D _MainTex;

vec4 Paint(Point p)
{
    return p.color * texture(_MainTex, p.uv0.xy);
}
