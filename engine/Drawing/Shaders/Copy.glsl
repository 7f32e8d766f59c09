// Draws a picture unchanged.
#pragma depth off
#pragma cull off

uniform sampler2D _MainTex;

#define KEEPS_ALPHA

vec4 Paint(Point p)
{
    return texture(_MainTex, p.uv0.xy);
}
