// Streets and squares. Each picture of the atlas lies beside itself as often as there is room; the last texture coordinate is its number.
#pragma light on
#pragma cull off

uniform sampler2D _AtlasTex;
uniform vec4 _CityBuilderSprites[50];   // left, bottom, width, height

vec4 Paint(Point p)
{
    vec4 picture = _CityBuilderSprites[int(p.uv0.w + 0.5)];
    // Without smaller copies: they would mix neighbours where a picture begins anew.
    vec4 color = p.color * textureLod(_AtlasTex, picture.xy + fract(p.uv0.xy) * picture.zw, 0.0);
    if (color.a < 0.5)
        discard;
    return color;
}
